// Lets the development server and the preview of a build answer as the service's own server would,
// and show the client on simulated devices.
import { join, resolve } from 'node:path'
import { type Plugin, runnerImport } from 'vite'

type Sandbox = typeof import('./serve')

/** Loaded by servers only: a build has nothing to do with it. */
const load = () => runnerImport<Sandbox>(join(import.meta.dirname, 'serve.ts'))

export function sandbox(): Plugin {
  let sandbox: Sandbox
  return {
    name: 'sandbox',
    async configureServer(vite) {
      const { module, dependencies } = await load()
      sandbox = module
      vite.middlewares.use(sandbox.serveOwnPages('development'))
      vite.middlewares.use(sandbox.middleware)
      // A change of the sandbox begins its world afresh.
      vite.watcher.add(dependencies)
      vite.watcher.on('change', (file) => dependencies.includes(file) && vite.restart())
    },
    async configurePreviewServer(vite) {
      sandbox = (await load()).module
      vite.middlewares.use(sandbox.serveOwnPages('preview'))
      vite.middlewares.use(sandbox.middleware)
      vite.middlewares.use(
        sandbox.serveBuiltFiles(resolve(vite.config.root, vite.config.build.outDir)),
      )
    },
    transformIndexHtml: {
      order: 'post',
      handler: (page, { server }) => (server ? sandbox.withFirstScript(page) : undefined),
    },
  }
}
