import { realpathSync } from 'node:fs'
import { resolve } from 'node:path'
import { defineConfig } from 'vite'
import { icons } from './build/icons.ts'
import { pages } from './build/pages.ts'
import { pdfParts } from './build/pdfParts.ts'
import { texts } from './build/texts.ts'
import { sandbox } from './sandbox/plugin.ts'

const here = (path: string) => resolve(import.meta.dirname, path)

export default defineConfig({
  root: here('src'),
  // Pages lie beside their files, in the app's own folder as on a server: every address is relative.
  base: './',
  envDir: here(''),
  envPrefix: 'APP_',
  publicDir: false,
  // Of each work tree's own, also when several share one node_modules.
  cacheDir: here('.cache'),
  // Found before the first page asks for them: each late find would load all open pages again, tests among them.
  optimizeDeps: { entries: ['html/**/*.ts'] },
  server: { fs: { allow: [here(''), realpathSync(here('node_modules'))] } },
  plugins: [icons(), pages(), pdfParts(), texts(), sandbox()],
  build: {
    outDir: here(process.env.OUT_DIR || 'dist'),
    emptyOutDir: true,
    target: 'chrome80',
    cssTarget: 'chrome80',
    modulePreload: { polyfill: false },
    reportCompressedSize: false,
    // The PDF renderer is one large file, loaded when a document is opened.
    chunkSizeWarningLimit: 1300,
    rolldownOptions: {
      checks: { bundlerTimings: false },
      output: {
        codeSplitting: {
          // What nearly every screen needs is one file, since each further one costs a slow phone time at every
          // start; blocks and what loads on use stay apart.
          groups: [
            { name: 'base', test: /src\/(runtime|kit|host)\/|\/lit-html\//, tags: ['$initial'] },
          ],
        },
      },
    },
  },
})
