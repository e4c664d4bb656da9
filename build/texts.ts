// Joins the texts of all namespaces into one file a language, and gives each page those of its own markup's language that
// it can need: a slow phone then reads a few texts and not all of them, and most people wait for no file.
import { readdirSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import type { Plugin } from 'vite'
import { PAGE_LANGUAGE } from '../src/runtime/askTexts.ts'
import { textsOfPage } from './pageTexts.ts'

const folder = join(import.meta.dirname, '../src/locales')

export const languages = (): string[] => readdirSync(folder)

export function translation(language: string): Record<string, Record<string, string>> {
  const files = readdirSync(join(folder, language)).filter((file) => file.endsWith('.json'))
  return Object.fromEntries(
    files.map((file) => [
      file.replace(/\.json$/, ''),
      JSON.parse(readFileSync(join(folder, language, file), 'utf8')),
    ]),
  )
}

/** One namespace a line: a page reads the few that it needs, and needn't go through all others. */
function textFile(texts: Record<string, unknown>): string {
  const lines = Object.entries(texts).map(
    ([namespace, texts]) => `${JSON.stringify(namespace)}:${JSON.stringify(texts)}`,
  )
  return `{\n${lines.join(',\n')}\n}\n`
}

export function texts(): Plugin {
  let ofPages: Record<string, unknown>
  return {
    name: 'texts',
    buildStart() {
      ofPages = translation(PAGE_LANGUAGE)
    },
    transformIndexHtml: {
      order: 'post',
      handler(html, context) {
        if (!context.bundle) return
        const texts = textFile(textsOfPage(ofPages, html, context))
        return [
          {
            tag: 'script',
            attrs: { type: 'application/json', id: 'texts' },
            children: texts.replaceAll('<', '\\u003c'),
            injectTo: 'head',
          },
        ]
      },
    },
    configureServer(server) {
      server.middlewares.use((request, response, next) => {
        const language = /^\/locales\/(\w+)\/translation\.json/.exec(request.url ?? '')?.[1]
        if (!language || !languages().includes(language)) return next()
        response.setHeader('content-type', 'application/json')
        response.end(textFile(translation(language)))
      })
    },
    generateBundle() {
      for (const language of languages()) {
        this.emitFile({
          type: 'asset',
          fileName: `locales/${language}/translation.json`,
          source: textFile(translation(language)),
        })
      }
    },
  }
}
