// Runs build/check.ts, which Node 20 can't read by itself.
import { runnerImport } from 'vite'

/** @type {{ module: typeof import('../build/check') }} */
const { module } = await runnerImport('./build/check.ts', { configFile: false, logLevel: 'warn' })
const findings = module.check()
for (const finding of findings) console.log(finding)
process.exitCode = findings.length ? 1 : 0
