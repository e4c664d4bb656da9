// Serves the built client with the sandbox, on a free port, for as long as the screen tests run.
import { build, preview } from 'vite'

// No map service can be reached from a test.
process.env.APP_TIANDITU_URL ||= '/sandbox/tianditu'
process.env.APP_AMAP_URL ||= '/sandbox/amap'

export default async function serve() {
  // Who names the folder has built it already.
  if (!process.env.OUT_DIR) await build({ logLevel: 'warn' })
  const server = await preview({ preview: { port: 0, host: '127.0.0.1' } })
  process.env.CLIENT_ADDRESS = server.resolvedUrls?.local[0]
  return () => server.close()
}
