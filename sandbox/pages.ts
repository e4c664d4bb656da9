// Serves the sandbox's own pages, and puts the sandbox's first script into those of the client.
import { existsSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import { build, type Connect, type Rolldown } from 'vite'

const ownPages: Record<string, { entry: string; title: string }> = {
  '/': { entry: 'start/main.ts', title: 'Sandbox · 布草洗涤' },
  '/sandbox/handheld': { entry: 'handheld/main.ts', title: 'Handheld · 布草洗涤' },
}

/** Scripts that outside services would serve. */
const ownScripts: Record<string, string> = {
  '/sandbox/tianditu': 'maps/tianditu.ts',
  '/sandbox/amap': 'maps/amap.ts',
}

/** Puts a script and its styles together in memory, which takes some hundredths of a second. */
async function bundle(entry: string): Promise<{ script: string; style: string }> {
  const result = await build({
    configFile: false,
    envDir: false,
    root: import.meta.dirname,
    publicDir: false,
    logLevel: 'warn',
    build: {
      write: false,
      target: 'chrome80',
      minify: false,
      modulePreload: false,
      rolldownOptions: {
        input: join(import.meta.dirname, entry),
        output: { format: 'iife' },
      },
    },
  })
  const files = (result as Rolldown.RolldownOutput).output
  const text = (type: string) =>
    files
      .filter((file) => file.fileName.endsWith(type))
      .map((file) => (file.type === 'chunk' ? file.code : String(file.source)))
      .join('\n')
  return { script: text('.js').replaceAll('</script', '<\\/script'), style: text('.css') }
}

async function ownPage(entry: string, title: string, server: string): Promise<string> {
  const { script, style } = await bundle(entry)
  return `<!doctype html>
<html lang="en" data-server="${server}">
<head>
<meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1, viewport-fit=cover">
<title>${title}</title>
<link rel="icon" href="data:,">
<style>${style}</style>
</head>
<body>
<script>${script}</script>
</body>
</html>
`
}

const pathOf = (request: Connect.IncomingMessage) => request.url?.split('?')[0] ?? ''

/**
 * `server` tells the pages whether the development server or a build's preview serves them. In development each
 * answer is made anew, so that a change shows when the page is loaded again.
 */
export function serveOwnPages(server: 'development' | 'preview'): Connect.NextHandleFunction {
  const made = new Map<string, Promise<string>>()
  const make = (path: string) => {
    const script = ownScripts[path]
    if (script) return bundle(script).then((file) => file.script)
    const page = ownPages[path]
    return page && ownPage(page.entry, page.title, server)
  }
  return (request, response, next) => {
    const path = pathOf(request)
    const text = made.get(path) ?? make(path)
    if (!text) return next()
    if (server === 'preview') made.set(path, text)
    text.then((content) => {
      response.setHeader('content-type', path in ownScripts ? 'text/javascript' : 'text/html')
      response.end(content)
    }, next)
  }
}

let first: ReturnType<typeof bundle> | undefined

/** Puts in what runs before any script of a client's page. A page has to name its character set before all else. */
export async function withFirstScript(page: string): Promise<string> {
  const { script } = await (first ??= bundle('enter.ts'))
  return page.replace(/<meta charset[^>]*>/i, (charset) => `${charset}<script>${script}</script>`)
}

/** What of a built file must differ here; the files themselves hold nothing of the sandbox. */
const changes: Record<string, (text: string) => Promise<string> | string> = {
  html: withFirstScript,
  // WeChat's sign-in can't return to this machine: the server beside the client plays it.
  js: (text) =>
    text
      .replace(/(["'`])https:\/\/open\.weixin\.qq\.com\1/g, 'location.origin')
      .replaceAll('https://open.weixin.qq.com', ''),
}

const types: Record<string, string> = { html: 'text/html', js: 'text/javascript' }

export function serveBuiltFiles(folder: string): Connect.NextHandleFunction {
  return (request, response, next) => {
    const path = pathOf(request)
    const type = /^[\w/.-]+\.(html|js)$/.exec(path)?.[1] ?? ''
    const file = join(folder, path)
    const change = changes[type]
    if (!change || path.includes('..') || !existsSync(file)) return next()
    Promise.resolve(change(readFileSync(file, 'utf8'))).then((text) => {
      response.setHeader('content-type', types[type]!)
      if (path.startsWith('/assets/'))
        response.setHeader('cache-control', 'max-age=86400, immutable')
      response.end(text)
    }, next)
  }
}
