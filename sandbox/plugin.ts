// Lets the development server and the preview of a build answer as the service's own server would,
// and show the client on simulated devices.
import { resolve } from 'node:path'
import type { Plugin } from 'vite'
import { firstScript, serveBuiltFiles, serveOwnPages } from './pages'
import { middleware } from './server'

export function sandbox(): Plugin {
  return {
    name: 'sandbox',
    configureServer(vite) {
      vite.middlewares.use(serveOwnPages('development'))
      vite.middlewares.use(middleware)
    },
    configurePreviewServer(vite) {
      vite.middlewares.use(serveOwnPages('preview'))
      vite.middlewares.use(middleware)
      vite.middlewares.use(serveBuiltFiles(resolve(vite.config.root, vite.config.build.outDir)))
    },
    transformIndexHtml: {
      order: 'post',
      handler: async (_, { server }) =>
        server && [{ tag: 'script', children: await firstScript(), injectTo: 'head-prepend' }],
    },
  }
}
