// `npm start`: the client with the sandbox as its server, and who can sign in there.
import { installPackages } from './install.js'

installPackages()
const { createServer } = await import('vite')
const server = await createServer({
  // `npm start -- --host` lets phones of the same network in.
  server: { host: process.argv.includes('--host') },
  logLevel: 'warn',
})
await server.listen()

const { local = [], network = [] } = server.resolvedUrls ?? {}
// "localhost" can stand for two addresses, of which the server has one.
const { address, port } = /** @type {import('node:net').AddressInfo} */ (
  server.httpServer?.address() ?? {}
)
const host = address.includes(':') ? `[${address}]` : address
const answer = await fetch(`http://${host}:${port}/sandbox/users`)
/** @type {import('../sandbox/client').SampleUsers} */
const { password, users } = await answer.json()
const language = Intl.DateTimeFormat().resolvedOptions().locale.startsWith('zh') ? 'zh' : 'en'
console.log(`
The client runs at ${[...local, ...network].join(' and ')}

Sign in with one of these numbers and the password ${password}
${users
  .filter((user) => user.loginName)
  .map((user) => `  ${user.loginName}  ${user.goodFor[language]}`)
  .join('\n')}

Ctrl+C ends it.`)
