// What a typical screen makes a phone download before it can be used.
import { gzipSync } from 'node:zlib'
import { type Figure, type Kind, kinds, type Stage, screens } from './stage'

async function kilobytes(stage: Stage, kind: Kind): Promise<number> {
  const page = await stage.newPage()
  // Filled from the first response on, hence before `goto`; what comes after the last look at it
  // isn't counted.
  const bodies: Promise<Buffer>[] = []
  page.on('response', (response) => {
    // The path alone is tested, so a query behind `.js` does no harm.
    if (/\.(js|css)$/.test(new URL(response.url()).pathname)) bodies.push(response.body())
  })
  await page.goto(screens[kind])
  await page.waitForFunction(() => performance.getEntriesByName('usable').length > 0)
  // Files are compressed one by one here, so the figure doesn't depend on how the server sent
  // them.
  const sizes = (await Promise.all(bodies)).map((body) => gzipSync(body).length)
  await page.close()
  return sizes.reduce((sum, size) => sum + size, 0) / 1024
}

export const figures: Figure[] = kinds.map((kind) => ({
  name: `script and style of a ${kind}, compressed (KB)`,
  budget: 55,
  measure: (stage) => kilobytes(stage, kind),
}))
