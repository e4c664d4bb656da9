// /sandbox/…: what people and tests need beside the client: the sample users, SMS codes, faults, a fresh start.
import { randomUUID } from 'node:crypto'
import { Hono } from 'hono'
import type { LinenPile, SampleUser, SampleUsers, SmsMessage } from '../client'
import type { SamplePlace } from '../maps/plane'
import type { WorldOptions } from '../world'
import { samplePassword } from '../world/people'
import { bank } from './bank'
import type { Fault } from './faults'
import { qrCode } from './invitations'
import { counter } from './payments'
import { standing } from './people'
import { drawing } from './pictures'
import { signing } from './signing'
import { beginAfresh, type Site } from './site'
import { appPackage } from './sys'
import type { Demand } from './taxPlatform'
import { signature } from './wx'

/**
 * Opens the sandbox to people and tests over plain HTTP routes, beside the calls of the client.
 * Some routes show what the site holds, such as users, text messages and linen; others change it
 * by adding faults, setting a tax demand or starting afresh. Handlers work on the `site` of the
 * request's context, so `site` and `siteName` must be set before these routes run. What they
 * change is seen by later calls to the same site.
 */
export const tools = new Hono<{ Variables: { site: Site; siteName: string } }>()

tools.route('/bank', bank)
tools.route('/counter', counter)
tools.route('/signing', signing)

tools.get('/users', (context) => {
  const { world } = context.var.site
  // Only people with a `goodFor` are offered as samples, which is why it can be asserted below.
  const users = world.people
    .where((person) => person.goodFor !== undefined)
    .map((person): SampleUser => {
      const { comName, comType, roles } = standing(world, person)
      const { loginName, nickname, openId, unionid, goodFor } = person
      return {
        loginName,
        nickname,
        comName,
        comType,
        roles: roles.split(','),
        goodFor: goodFor!,
        openId,
        unionid,
      }
    })
  return context.json({ password: samplePassword, users } satisfies SampleUsers)
})

tools.get('/sms', (context) => context.json(context.var.site.smsMessages satisfies SmsMessage[]))

/** Where all the linen with chips lies, to be held under a reader. */
tools.get('/linen', (context) => {
  const { world } = context.var.site
  // Titles for chips that are not in a storage; those in one go by the storage's name.
  const places = { customer: '使用中', washing: '待洗', 'under way': '配送途中' }
  // Title, then product name, then chip codes. A Map keeps the order of insertion, so the piles
  // appear in the order in which their first chips were met.
  const piles = new Map<string, Map<string, string[]>>()
  const put = (title: string, productName: string, chipCode: string) => {
    const pile = piles.get(title) ?? new Map<string, string[]>()
    // Handles a new pile and a known one alike: `set` on the inner Map returns that Map, which is
    // then stored under its title.
    piles.set(title, pile.set(productName, [...(pile.get(productName) ?? []), chipCode]))
  }
  for (const chip of world.chips.rows) {
    const { chipCode, productId, storageId, place, atComId, cusComId, state } = chip
    // The customer comes before the company where the chip is, so linen in use is listed under
    // whoever uses it.
    const company = world.companies.get(cusComId || atComId)?.comName ?? '未分配客户'
    const productName = world.companyProducts.get(productId)?.productName ?? ''
    const where = place === 'storage' ? world.storages.get(storageId)?.storageName : places[place]
    // Scrapped chips of all companies share one pile, wherever they lay last.
    put(state === 3 ? '已报废' : `${company} · ${where}`, productName, chipCode)
  }
  const newCodes = Array.from(
    { length: 1000 },
    (_, piece) => `E2806894FFFF${String(piece + 1).padStart(12, '0')}`,
  )
  // Codes already registered are dropped before the cut to 300, so the pile refills from the
  // thousand as tests register chips. It shrinks only when more than 700 of them are in use.
  for (const chipCode of newCodes.filter((code) => !world.chips.get(code)).slice(0, 300)) {
    put('没有登记的芯片', '未知', chipCode)
  }
  // Maps would turn into empty objects in JSON, hence the plain arrays.
  const list = [...piles].map(([title, kinds]): LinenPile => {
    return {
      title,
      kinds: [...kinds].map(([productName, chipCodes]) => ({ productName, chipCodes })),
    }
  })
  return context.json(list)
})

tools.post('/faults', async (context) => {
  context.var.site.faults.add(await context.req.json<Fault>())
  return context.json({ state: 0 })
})

tools.post('/faults/mend', (context) => {
  context.var.site.faults.mend()
  context.var.site.unheard.clear()
  return context.json({ state: 0 })
})

/** Has the tax platform demand something with the next call: `{ "code": "070003" }`. */
tools.post('/tax-demand', async (context) => {
  // One demand is held at a time; a new one replaces whatever has not been met yet.
  context.var.site.taxPlatform.demand = await context.req.json<Demand>()
  return context.json({ state: 0 })
})

/** Where the code of a face check leads, which the tax bureau's app reads. */
tools.get('/face/:rzid', (context) => {
  // An id that `beginCheck` did not give out changes nothing. A known one is marked as recognised,
  // and the open demand ends.
  context.var.site.taxPlatform.recognise(context.req.param('rzid'))
  return context.text('认证成功')
})

tools.post('/reset', async (context) => {
  // `JSON.parse` throws on an empty body, so a reset without options is read as an empty object.
  const options = JSON.parse((await context.req.text()) || '{}') as WorldOptions
  beginAfresh(context.var.siteName, options)
  return context.json({ state: 0 })
})

tools.get('/pictures/:kind', (context) => {
  const picture = drawing(context.req.param('kind'), context.req.query())
  return context.body(picture, 200, { 'content-type': 'image/svg+xml' })
})

tools.get('/code', async (context) =>
  context.body(await qrCode(context.req.query('text') ?? ''), 200, {
    'content-type': 'image/svg+xml',
  }),
)

/** What the maps find: the sample companies. */
tools.get('/places', (context) =>
  context.json(
    context.var.site.world.companies
      .where((company) => company.gps !== '')
      .map(({ comName, address, gps }): SamplePlace => {
        // Longitude comes first in `gps`: "120.1,30.2" becomes lng 120.1 and lat 30.2.
        const [lng = 0, lat = 0] = gps.split(',').map(Number)
        return { name: comName, address, lng, lat }
      }),
  ),
)

/** WeChat's server takes pictures that a user chose and gives an id for each. */
tools.post('/wechat-media', async (context) => {
  // The id is both the key under which the picture is kept and the whole answer, as plain text.
  const mediaId = randomUUID()
  context.var.site.wechatMedia.set(mediaId, await context.req.blob())
  return context.text(mediaId)
})

/** What a page must show WeChat to use its script interface. */
tools.get('/wechat-signature', (context) => {
  const { nonceStr = '', timeStamp = '', url = '' } = context.req.query()
  return context.text(signature(nonceStr, timeStamp, url))
})

// `checkVersion` gives this address to an app older than the newest; the content type makes a
// browser save the answer instead of showing it.
tools.get('/app-package', (context) =>
  context.body(appPackage, 200, { 'content-type': 'application/octet-stream' }),
)
