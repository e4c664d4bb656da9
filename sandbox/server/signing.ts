// Plays the platform for signing contracts: a page for each party, which signs with one tap and tells the server.
import { Hono } from 'hono'
import { html } from 'hono/html'
import { handwriting } from '../world/handwriting'
import { sign } from '../world/signing'
import type { Site } from './site'

/**
 * Serves small pages on which a party confirms an account step or signs a contract. Each address
 * has a GET that shows how things stand in the site's world and a POST that changes the record
 * there. The POST then redirects to its own address, so the next GET shows either the button again
 * or the notice that it is done. The handlers read `site` from the context, so it has to be set
 * before they run.
 */
export const signing = new Hono<{ Variables: { site: Site } }>()

/**
 * Plain strings put into the template are escaped, while a `content` built with `html` goes in as
 * markup, so callers should pass markup only in that form.
 */
export const sheet = (title: string, content: unknown) =>
  html`<!doctype html>
    <html lang="zh-CN">
      <meta name="viewport" content="width=device-width" />
      <title>${title}</title>
      <link rel="icon" href="data:," />
      <style>
        body { max-width: 420px; margin: 48px auto; padding: 0 24px; font: 17px/1.6 sans-serif }
        button { width: 100%; padding: 14px; border: 0; border-radius: 8px; background: #2855c8; color: #fff; font: inherit }
      </style>
      <h1>${title}</h1>
      ${content}
    </html>`

const accountTitles: Record<string, string> = { verify: '实名认证', authorise: '授权静默签署' }

signing.get('/account/:comId/:step', (context) => {
  const { comId, step } = context.req.param()
  const { world } = context.var.site
  // A company without a record gives an empty object here, so neither status matches and the
  // button is shown.
  const { authStatus, silentSignAuth } = world.contractRegUsers.get(comId) ?? {}
  const isDone = step === 'verify' ? authStatus === '2' : silentSignAuth === '20'
  const button = html`<form method="post"><button>确认</button></form>`
  return context.html(sheet(accountTitles[step] ?? '', isDone ? html`<p>已完成</p>` : button))
})

signing.post('/account/:comId/:step', (context) => {
  const { comId, step } = context.req.param()
  const account = context.var.site.world.contractRegUsers.get(comId)
  if (account && step === 'verify') account.authStatus = '2'
  if (account && step === 'authorise') account.silentSignAuth = '20'
  // Status 303 makes the browser fetch the page with GET, so reloading it does not post the form
  // again.
  return context.redirect(context.req.path, 303)
})

/** The address says for which party it is. */
const partyIn = (query?: string): 0 | 1 => (query === '0' ? 0 : 1)

signing.get('/:id', (context) => {
  const { world } = context.var.site
  const contract = world.contracts.get(context.req.param('id'))
  // An unknown id and a contract in another state than 1 get the same page.
  if (contract?.state !== 1) return context.html(sheet('合同已撤回', ''), 404)
  const { title, comName, cusComName, signed } = contract
  const isDone = (party: 0 | 1) => (signed[party] ? '（已签）' : '（未签）')
  const parties = html`<p>甲方：${comName}${isDone(0)}<br />乙方：${cusComName}${isDone(1)}</p>`
  if (signed[partyIn(context.req.query('party'))]) return context.html(sheet('已签署', parties))
  return context.html(
    sheet(title, html`${parties}<form method="post"><button>签署</button></form>`),
  )
})

signing.post('/:id', (context) => {
  const { world } = context.var.site
  const contract = world.contracts.get(context.req.param('id'))
  const signer = world.members.find(
    ({ comId, state }) => comId === contract?.cusComId && state === 1,
  )
  // When one of these conditions fails nothing is written, and the redirect shows the page as it
  // stands.
  if (contract?.state === 1 && contract.contractState === 2 && signer) {
    const party = partyIn(context.req.query('party'))
    sign(world, contract, world.people.get(signer.staffId)!, {
      party,
      signContent: handwriting(),
    })
  }
  // The whole URL is used because `party` is in its query: after a post to `?party=0` the page
  // must again be that of party 0, while without the query `partyIn` would give 1.
  return context.redirect(context.req.url, 303)
})
