// All that the sandbox answers, for the development server and for the preview of a build.
export { firstScript, serveBuiltFiles, serveOwnPages } from './pages'
export { middleware } from './server'
