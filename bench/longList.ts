// Whether a long list of customers keeps the page responsive, at the speed of this machine.
import { type Figure, leastOf, type Stage, watchTasks } from './stage'

const customers = 5000
const runs = 5

/** Opens the list, searches it and goes through it; gives the longest time for which the page didn't react. */
async function longestTask(stage: Stage): Promise<number> {
  const page = await stage.newPage({ manyCustomers: customers })
  await page.addInitScript(watchTasks)
  await page.goto('html/plug-in/getCustomer.html')
  await page.waitForSelector('.list-item')
  await page.getByRole('searchbox').pressSequentially('山酒店', { delay: 50 })
  await page.waitForFunction(
    () => !document.querySelector('.list-item')?.textContent?.includes('公寓'),
  )
  await page.getByRole('searchbox').fill('')
  await page.getByRole('button', { name: 'Y', exact: true }).click()
  await page.waitForTimeout(500)
  const longest = await page.evaluate(() => window.longest)
  await page.close()
  return longest
}

export const figures: Figure[] = [
  {
    name: `longest task with ${customers} customers to choose from (ms)`,
    budget: 200,
    measure: (stage) => leastOf(runs, () => longestTask(stage)),
  },
]
