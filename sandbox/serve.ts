// All that the sandbox answers, for the development server and for the preview of a build.
export { serveBuiltFiles, serveOwnPages, withFirstScript } from './pages'
export { middleware } from './server'
