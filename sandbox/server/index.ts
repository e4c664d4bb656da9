// The stand-in server: one Hono app, put together from one file a module.
import { Hono } from 'hono'

const app = new Hono()

export const server = {
  app,
  /** Whether an address is the server's, and not a page or file of the client. */
  serves: (path: string) => path.includes('/ajax/'),
}
