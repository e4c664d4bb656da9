// Puts the PDF renderer's data beside the document viewer: character maps of Chinese fonts, picture decoders and
// the two fonts of signs that devices lack.
import { readdirSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import type { Plugin } from 'vite'

const source = join(import.meta.dirname, '../node_modules/pdfjs-dist')
const place = 'html/pdfjs/view'
const wanted = /^(cmaps\/.*\.bcmap|wasm\/.*\.wasm|standard_fonts\/Foxit(Dingbats|Symbol)\.pfb)$/

const parts = ['cmaps', 'wasm', 'standard_fonts']
  .flatMap((folder) => readdirSync(join(source, folder)).map((file) => `${folder}/${file}`))
  .filter((part) => wanted.test(part))

export function pdfParts(): Plugin {
  return {
    name: 'pdf-parts',
    configureServer(server) {
      server.middlewares.use((request, response, next) => {
        const part = request.url?.split('?')[0]?.slice(place.length + 2) ?? ''
        if (!request.url?.startsWith(`/${place}/`) || !parts.includes(part)) return next()
        response.end(readFileSync(join(source, part)))
      })
    },
    generateBundle() {
      for (const part of parts) {
        this.emitFile({
          type: 'asset',
          fileName: `${place}/${part}`,
          source: readFileSync(join(source, part)),
        })
      }
    },
  }
}
