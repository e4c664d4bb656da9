// Lets the development server and the preview of a build answer as the service's own server would.
import { getRequestListener } from '@hono/node-server'
import type { Connect, Plugin } from 'vite'
import { server } from './server'

const middleware: Connect.NextHandleFunction = (request, response, next) => {
  const path = request.url?.split('?')[0] ?? ''
  if (!server.serves(path)) return next()
  getRequestListener(server.app.fetch, { overrideGlobalObjects: false })(request, response)
}

export function sandbox(): Plugin {
  return {
    name: 'sandbox',
    configureServer: (vite) => void vite.middlewares.use(middleware),
    configurePreviewServer: (vite) => void vite.middlewares.use(middleware),
  }
}
