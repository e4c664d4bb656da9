// Draws the icons that pages and scripts name, at build time: a page carries the few it uses and no more.
// In a page: <svg data-icon="truck"></svg>. In a script: icon('truck').
import { readFileSync } from 'node:fs'
import { join } from 'node:path'
import type { Plugin } from 'vite'

const folder = join(import.meta.dirname, '../node_modules/lucide-static/icons')

/** The shapes of an icon, without the svg element around them. */
function shapes(name: string): string {
  const svg = readFileSync(join(folder, `${name}.svg`), 'utf8')
  return svg
    .replace(/^[\s\S]*?<svg[^>]*>|<\/svg>\s*$/g, '')
    .replace(/\s*\n\s*/g, '')
    .replace(/ \/>/g, '/>')
}

export function icons(): Plugin {
  return {
    name: 'icons',
    enforce: 'pre',
    transform(code, id) {
      if (!/\/src\/[^?]*\.ts$/.test(id) || !code.includes('icon(')) return
      // Only whole calls with plain names: what else stands there is left to the type check.
      return code.replace(/(?<![\w.]|function )icon\(([^()]*)\)/g, (_, args: string) => {
        const drawn = args.replace(
          /(?<!=\s*)'([a-z][a-z0-9-]*)'/g,
          (_, name) => `'${shapes(name)}'`,
        )
        if (drawn === args) this.error(`icon(${args}) must name its icon right there`)
        return `icon(${drawn})`
      })
    },
    transformIndexHtml: (html) =>
      html.replace(
        /<svg data-icon="([^"]+)"([^>]*)><\/svg>/g,
        (_, name: string, rest: string) =>
          `<svg class="icon" width="24" height="24" viewBox="0 0 24 24" aria-hidden="true"${rest}>${shapes(name)}</svg>`,
      ),
  }
}
