// Which texts a page can need: those whose keys stand in its markup or in any script that it can come to load.
import type { IndexHtmlTransformContext } from 'vite'

type Texts = Record<string, unknown>

/**
 * "list.title" for a key that stands there whole. "list." where a key is put together, or the namespace handed over by its
 * name: any of its texts may be meant.
 */
function keysIn(code: string): Set<string> {
  const keys = code.matchAll(/["'`;\]]([\w-]+)(?:\.([\w-]*)(\$\{|["'`]\s*\+)?|["'`])/g)
  return new Set(
    [...keys].map(([, namespace, key, more]) => `${namespace}.${more ? '' : (key ?? '')}`),
  )
}

/** Most pages share their scripts. */
const keysOfScripts = new Map<string, Set<string>>()

function keysOfScript(code: string): Set<string> {
  const keys = keysOfScripts.get(code) ?? keysIn(code)
  keysOfScripts.set(code, keys)
  return keys
}

function scriptsOf({ bundle = {}, chunk }: IndexHtmlTransformContext): string[] {
  const scripts = new Map<string, string>()
  const follow = (file: string) => {
    const script = bundle[file]
    if (scripts.has(file) || script?.type !== 'chunk') return
    scripts.set(file, script.code)
    for (const next of [...script.imports, ...script.dynamicImports]) follow(next)
  }
  if (chunk) follow(chunk.fileName)
  return [...scripts.values()]
}

/** Of all texts by their namespaces, those of a page. */
export function textsOfPage(all: Texts, markup: string, context: IndexHtmlTransformContext): Texts {
  const keys = [keysIn(markup), ...scriptsOf(context).map(keysOfScript)]
  const isNamed = (key: string) => keys.some((each) => each.has(key))
  const used = Object.entries(all).map(([namespace, texts]) => {
    if (isNamed(`${namespace}.`)) return [namespace, texts]
    const own = Object.entries(texts as Texts).filter(([name]) => isNamed(`${namespace}.${name}`))
    return [namespace, own.length ? Object.fromEntries(own) : undefined]
  })
  return Object.fromEntries(used.filter(([, texts]) => texts))
}
