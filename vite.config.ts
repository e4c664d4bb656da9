import { realpathSync } from 'node:fs'
import { resolve } from 'node:path'
import { defineConfig } from 'vite'
import { icons } from './build/icons.ts'
import { pages } from './build/pages.ts'
import { pdfParts } from './build/pdfParts.ts'
import { texts } from './build/texts.ts'
import { sandbox } from './sandbox/plugin.ts'

const here = (path: string) => resolve(import.meta.dirname, path)

/** The line of business whose own folder a file lies in. */
const lineOf = (file: string) => /src\/business\/(\w+)\/[^/]+$/.exec(file)?.[1] ?? null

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
          // Each file costs a slow phone time at every start, as much as several kilobytes more in one of them. So what
          // many screens use together is one file; the rest is shared out by the bundler. Earlier groups win.
          groups: [
            {
              // New files in `runtime` and `kit` join it, so every screen loads them. `npm run bench` tells whether it may
              // still grow: order forms and the start of menus are close to their budgets.
              name: 'base',
              test: /src\/(runtime\/(?!lists|periods|addImage)[^/]+$|kit\/(?!pullRefresh|letterBar|wholeText)|host\/(?!barcodes|bluetooth))|\/lit-html\/(?!directives\/guard)|blocks\/(decision|list\/updateState|form\/chosenFields|record\/phone)/,
            },
            { name: 'upload', test: /runtime\/(services\/(upload|weixin)|addImage)/ },
            { name: 'photos', test: /blocks\/photos\// },
            {
              name: 'list',
              // Most lists export nothing.
              test: /blocks\/list\/(?!exporting)|runtime\/lists|kit\/pullRefresh/,
              minShareCount: 50,
            },
            // Whoever stores a file has mostly tapped the button for it.
            { name: 'files', test: /blocks\/list\/exporting|runtime\/files\/(files|index)\./ },
            { name: 'record', test: /blocks\/recordScreen\//, minShareCount: 50 },
            {
              name: 'reading',
              test: /src\/(devices|blocks\/reading|host\/bluetooth)/,
              minShareCount: 25,
            },
            // The rules of a line of business, which most of its screens know.
            { name: lineOf, minShareCount: 25 },
            { name: 'orderForm', test: /workOrders\/form\/new(Order|Pieces)/ },
          ].map((group) => ({ ...group, tags: ['$initial'] })),
        },
      },
    },
  },
})
