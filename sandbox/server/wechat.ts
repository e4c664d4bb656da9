// Plays WeChat's sign-in: its page that knows who the user is, and the return to the page that asked.
import { randomUUID } from 'node:crypto'
import type { IncomingMessage, ServerResponse } from 'node:http'
import { type Context, Hono } from 'hono'
import { getCookie } from 'hono/cookie'
import { html } from 'hono/html'
import { newPerson, type Person } from '../world/people'
import { signIn } from './people'
import { type Site, siteNamed, worldOf } from './site'

interface Env {
  Variables: { site: Site }
}

export const wechat = new Hono<Env>()

/**
 * WeChat knows its user and asks nothing; here the user is chosen from a list, or named beforehand with a WeChat id
 * as parameter `user` or cookie `sandbox-wechat`.
 */
wechat.get('/oauth2/authorize', (context) => {
  const { site } = context.var
  const here = new URL(context.req.url)
  const back = new URL(context.req.query('redirect_uri') ?? '', here)
  if (back.hostname !== here.hostname) return context.text('redirect_uri 参数错误', 400)
  const openId = context.req.query('user') ?? getCookie(context, 'sandbox-wechat')
  if (openId) {
    const code = randomUUID()
    site.wechatCodes.set(code, openId)
    back.searchParams.set('code', code)
    back.searchParams.set('state', context.req.query('state') ?? '')
    return context.redirect(back.pathname + back.search)
  }
  const choice = (user: string, name: string) => {
    const address = new URL(here)
    address.searchParams.set('user', user)
    // No page that the way back could lead to: WeChat itself has none.
    return html`<li><a href="${address.pathname + address.search}" onclick="location.replace(this.href); return false">${name}</a></li>`
  }
  return context.html(html`<!doctype html>
    <meta charset="utf-8" />
    <meta name="viewport" content="width=device-width, initial-scale=1" />
    <title>微信登录</title>
    <link rel="icon" href="data:," />
    <style>
      body { font: 17px/1.5 sans-serif; margin: 24px; }
      ul { list-style: none; padding: 0; }
      a { display: block; padding: 12px 0; border-bottom: 1px solid #ddd; color: #07c160; text-decoration: none; }
    </style>
    <h1>用哪个微信登录？</h1>
    <ul>
      ${site.world.people
        .where((person) => person.openId !== '' && person.state === 1)
        .map((person) => choice(person.openId, person.nickname))}
      ${choice(`wx-${randomUUID().slice(0, 8)}`, '一个新的微信用户')}
    </ul>`)
})

const cookiesOf = (request: IncomingMessage): Record<string, string> =>
  Object.fromEntries(
    (request.headers.cookie ?? '').split('; ').map((pair) => {
      const [name = '', ...value] = pair.split('=')
      return [name, value.join('=')]
    }),
  )

/**
 * A page that WeChat's sign-in returned to. The service's own server serves the pages that WeChat shows, so it can
 * sign the user in before the page starts: it sets the cookie in which the client keeps its login record there.
 */
export function signInByPage(request: IncomingMessage, response: ServerResponse) {
  const code = new URL(request.url ?? '/', 'http://localhost').searchParams.get('code')
  if (!code) return
  const cookies = cookiesOf(request)
  const site = siteNamed(worldOf(request.headers['sandbox-world'], cookies['sandbox-world']))
  const openId = site.wechatCodes.get(code)
  if (!openId) return
  site.wechatCodes.delete(code)
  const before = readRecord(cookies.loginInfo)
  const person = personOf(site, openId, before.token)
  const { state, message, data, staffInfo, ...standing } = signIn(site, person)
  if (state !== 0) return
  const record = { ...before, ...standing, ...(staffInfo as object) }
  response.setHeader('set-cookie', recordCookie(record))
}

const recordCookie = (record: object) =>
  `loginInfo=${encodeURIComponent(JSON.stringify(record))}; path=/; max-age=${365 * 24 * 3600}`

/** WeChat has told the server who its user is there: the signed-in person takes over name and picture. */
export function takeWechatProfile(context: Context<Env>) {
  const { site } = context.var
  const record = readRecord(encodeURIComponent(getCookie(context, 'loginInfo') ?? ''))
  const person = site.world.people.get(site.logins.find(record.token ?? '')?.staffId)
  if (!person || !site.wechatCodes.delete(context.req.query('code') ?? '')) {
    return context.text('code 参数错误', 400)
  }
  const profile = { nickname: '微信用户', headimgurl: '/sandbox/pictures/head?name=微' }
  Object.assign(person, profile)
  context.header('set-cookie', recordCookie({ ...record, ...profile }))
  return context.redirect('/html/company/staffInfo/editSelfInfo.html')
}

function readRecord(cookie = ''): { token?: string } {
  try {
    return JSON.parse(decodeURIComponent(cookie)) ?? {}
  } catch {
    return {}
  }
}

/** An unknown WeChat user is bound to the account that is signed in, or gets an account without a mobile number. */
function personOf(site: Site, openId: string, token = ''): Person {
  const { people } = site.world
  const known = people.find((person) => person.openId === openId)
  if (known) return known
  const unionid = openId.replace('wx-', 'union-')
  const signedIn = people.get(site.logins.find(token)?.staffId)
  if (signedIn && !signedIn.openId) return Object.assign(signedIn, { openId, unionid })
  return people.add(newPerson({ nickname: '微信用户', openId, unionid }))
}
