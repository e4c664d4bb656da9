// Whether the prices of many products can be scrolled and typed without a pause on a weak handheld.
import type { Page } from '@playwright/test'
import { type Figure, leastOf, type Stage, watchTasks } from './stage'

const products = 200
/**
 * Multiplied with the 200 products this makes 1600 prices.
 */
const depts = 8
const slower = 4
const runs = 5

/** A catalogue far larger than that of the sample company. */
const fill = (page: Page) =>
  page.route('**/loadProductInfoList*', async (route) => {
    // The real answer comes first, so that the copies have the fields that the page expects.
    const answer = await (await route.fetch()).json()
    const [dept] = answer.deptList
    const [product] = answer.data
    answer.deptList = Array.from({ length: depts }, (_, deptId) => ({ ...dept, deptId }))
    const priceList = answer.deptList.map(({ deptId }: { deptId: number }) => ({
      deptId,
      price: 1,
    }))
    // Products need numbers of their own, here 0 to 199; the list of prices can be shared, since
    // it is written out for each as JSON.
    answer.data = Array.from({ length: products }, (_, comProductId) => {
      return { ...product, comProductId, priceList }
    })
    await route.fulfill({ json: answer })
  })

async function longestTask(stage: Stage): Promise<number> {
  const page = await stage.newPage()
  // The route must be there before the page asks for its products.
  await fill(page)
  await page.goto('html/washing/companyProductInfo/listProductInfo.html')
  // The click waits for the sixth price, so the list is drawn before the brake and the watch are
  // set: loading doesn't count.
  await page.locator('[data-name=washingPrice]').nth(5).click()
  const devtools = await page.context().newCDPSession(page)
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: slower })
  await page.evaluate(watchTasks)
  for (let row = 0; row < 10; row++) {
    await page.keyboard.type('12.5', { delay: 50 })
    await page.keyboard.press('Enter')
  }
  // The wheel turns what lies under the mouse.
  await page.mouse.move(200, 400)
  for (let step = 0; step < 30; step++) {
    await page.mouse.wheel(0, 200)
    await page.waitForTimeout(30)
  }
  // Stays 0 if no task took more than 50 ms, since the browser reports no shorter ones.
  const longest = await page.evaluate(() => window.longest)
  await page.close()
  return longest
}

export const figures: Figure[] = [
  {
    name: `longest task with the prices of ${products} products, ${slower} times slower (ms)`,
    budget: 200,
    measure: (stage) => leastOf(runs, () => longestTask(stage)),
  },
]
