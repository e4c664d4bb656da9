// `npm run bench` measures speed and size; `npm run bench -- WORD` only the figures whose names hold WORD.
import { installChromium, installPackages } from './install.js'

installPackages()
installChromium()
const { runnerImport } = await import('vite')
/** @type {{ module: typeof import('../bench/index') }} */
const { module } = await runnerImport('./bench/index.ts')
process.exit((await module.bench(process.argv.slice(2))) ? 0 : 1)
