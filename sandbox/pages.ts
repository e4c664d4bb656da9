// Serves the sandbox's own pages, and puts the sandbox's first script into those of the client.
import { existsSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import { build, type Connect, type Rolldown } from 'vite'

const ownPages: Record<string, { entry: string; title: string }> = {
  '/': { entry: 'start/main.ts', title: 'Sandbox · 布草洗涤' },
  '/sandbox/handheld': { entry: 'handheld/main.ts', title: 'Handheld · 布草洗涤' },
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

/** `server` tells the pages whether the development server or a build's preview serves them. */
export function serveOwnPages(server: 'development' | 'preview'): Connect.NextHandleFunction {
  return (request, response, next) => {
    const page = ownPages[pathOf(request)]
    if (!page) return next()
    ownPage(page.entry, page.title, server).then((text) => {
      response.setHeader('content-type', 'text/html')
      response.end(text)
    }, next)
  }
}

let first: Promise<string> | undefined

/** What runs before any script of a client's page. */
export const firstScript = (): Promise<string> =>
  (first ??= bundle('enter.ts').then(({ script }) => script))

/** Serves the built pages with the first script, which the files themselves must not hold. */
export function serveBuiltPages(folder: string): Connect.NextHandleFunction {
  return (request, response, next) => {
    const path = pathOf(request)
    const file = join(folder, path)
    if (!/^\/[\w/-]+\.html$/.test(path) || !existsSync(file)) return next()
    firstScript().then((script) => {
      response.setHeader('content-type', 'text/html')
      response.end(
        readFileSync(file, 'utf8').replace(
          /<head>|<!doctype html>/i,
          (tag) => `${tag}<script>${script}</script>`,
        ),
      )
    }, next)
  }
}
