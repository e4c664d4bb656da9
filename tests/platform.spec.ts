// What only those may see and do who run the platform.
import { readdirSync } from 'node:fs'
import { join } from 'node:path'
import { expect, test } from './fixtures'
import { ask } from './steps'

/** By folder, by name, or single ones. */
const closed = [
  /^fin\/(finCompanyFlowInfo|transfer)\//,
  /^sys\/(comMerchantInfo|finDistributionCompanyRef|orderInfo|ota|payShareUser|weixinPay)\//,
  /^sys\/(cache|companyInfo|contract|report|stgCheckOrderInfo|workOrder)\//,
  /^sys\/(clearWashingData|messageInfo\/sendMessage)$/,
  /^pm\//,
  /^payment\/payShareUser\/edit/,
  /ForSys$/,
  /^company\/contractInfo\/reNotifyContract$/,
  /^payment\/(listApplyment|showApplyment|updateApplyState)$/,
  // Trials of ways to pay.
  /^(test\/pay\/.*|.*\/test(HuifuPay|PayShare|ccb|DistributionTask))$/,
]

const screens = readdirSync(join(import.meta.dirname, '../src/html'), {
  recursive: true,
  encoding: 'utf8',
})
  .filter((file) => file.endsWith('.html'))
  .map((file) => file.replaceAll('\\', '/').slice(0, -'.html'.length))
  .filter((screen) => closed.some((kind) => kind.test(screen)))

test('whoever types the address of a screen of the platform comes home, and nothing is asked there', async ({
  signInAs,
  page,
}) => {
  test.slow()
  await signInAs('owner')
  const asked: string[] = []
  page.on('request', (request) => {
    if (request.headers().token) asked.push(new URL(request.url()).pathname)
  })
  for (const screen of screens) {
    asked.length = 0
    await page.goto(`/html/${screen}.html?id=1`, { waitUntil: 'commit' })
    await page.waitForURL('**/member/ucenter.html*', { waitUntil: 'commit' })
    const others = asked.filter((path) => !/staffInfo|messageInfo|navInfo/.test(path))
    expect(others, screen).toEqual([])
  }
  // Nor does the server tell whoever asks it past the screens.
  const { state } = await ask(page, '/company/comMerchantInfo/ajax/loadComMerchantInfoList')
  expect(state).toBe(-1)
})
