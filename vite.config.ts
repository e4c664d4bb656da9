import { defineConfig } from 'vite'
import { pages } from './build/pages'
import { texts } from './build/texts'
import { sandbox } from './sandbox/plugin'

export default defineConfig({
  root: 'src',
  // Pages lie beside their files, in the app's own folder as on a server: every address is relative.
  base: './',
  envDir: '..',
  envPrefix: 'APP_',
  publicDir: false,
  plugins: [pages(), texts(), sandbox()],
  build: {
    outDir: process.env.OUT_DIR || '../dist',
    emptyOutDir: true,
    target: 'chrome80',
    cssTarget: 'chrome80',
    modulePreload: { polyfill: false },
    reportCompressedSize: false,
  },
})
