// Joins the texts of all namespaces into the one file a language that the client loads.
import { readdirSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import type { Plugin } from 'vite'

const folder = join(import.meta.dirname, '../src/locales')

export const languages = (): string[] => readdirSync(folder)

export function translation(language: string): Record<string, unknown> {
  const files = readdirSync(join(folder, language)).filter((file) => file.endsWith('.json'))
  return Object.fromEntries(
    files.map((file) => [
      file.replace(/\.json$/, ''),
      JSON.parse(readFileSync(join(folder, language, file), 'utf8')),
    ]),
  )
}

/** One namespace a line: a page reads the few that it needs, and needn't go through all others. */
function textFile(language: string): string {
  const lines = Object.entries(translation(language)).map(
    ([namespace, texts]) => `${JSON.stringify(namespace)}:${JSON.stringify(texts)}`,
  )
  return `{\n${lines.join(',\n')}\n}\n`
}

export function texts(): Plugin {
  return {
    name: 'texts',
    configureServer(server) {
      server.middlewares.use((request, response, next) => {
        const language = /^\/locales\/(\w+)\/translation\.json/.exec(request.url ?? '')?.[1]
        if (!language || !languages().includes(language)) return next()
        response.setHeader('content-type', 'application/json')
        response.end(textFile(language))
      })
    },
    generateBundle() {
      for (const language of languages()) {
        this.emitFile({
          type: 'asset',
          fileName: `locales/${language}/translation.json`,
          source: textFile(language),
        })
      }
    },
  }
}
