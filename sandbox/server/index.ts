// The stand-in server: answers the client's calls as the service's own server would, from the sample world.
import { once } from 'node:events'
import type { IncomingMessage, ServerResponse } from 'node:http'
import type { Socket } from 'node:net'
import { getRequestListener, type HttpBindings } from '@hono/node-server'
import { RESPONSE_ALREADY_SENT } from '@hono/node-server/utils/response'
import { type Context, Hono } from 'hono'
import { getCookie } from 'hono/cookie'
import { asServersAnswer, statusOf } from './asServersAnswer'
import { type Answer, type Calls, refuse } from './call'
import { Download } from './download'
import type { Fault } from './faults'
import { modules } from './modules'
import { oddAnswers } from './oddAnswers'
import { Params } from './params'
import { drawing } from './pictures'
import { type Site, siteNamed, worldOf } from './site'
import { FailedRequest } from './taxPlatform'
import { tools } from './tools'
import { signInByPage, takeWechatProfile, wechat } from './wechat'

type Env = { Bindings: HttpBindings; Variables: { site: Site; siteName: string } }

const calls: Calls = Object.assign({}, ...modules)

const app = new Hono<Env>()
app.use(async (context, next) => {
  const name = worldOf(context.req.header('sandbox-world'), getCookie(context, 'sandbox-world'))
  context.set('siteName', name)
  context.set('site', siteNamed(name))
  await next()
})
app.route('/sandbox', tools)
app.route('/connect', wechat)
app.get('/company/staffInfo/getWeixinInfo', takeWechatProfile)
/** The site's own pictures: its logo, and the code that leads to its official account. */
app.get('/static/images/:name', (context) => {
  const name = context.req.param('name').startsWith('qrcode') ? '码' : '布'
  return context.body(drawing('head', { name }), 200, { 'content-type': 'image/svg+xml' })
})
app.all('*', async (context) => {
  const { site } = context.var
  const named = context.req.header('sandbox-fault') ?? getCookie(context, 'sandbox-fault')
  // A browser may have sent it again on its own: only once that breaks, too, its page hears of the lost answer.
  const request = `${context.req.path} ${context.req.header('traceId')}`
  if (site.unheard.delete(request)) return hangUp(context)
  const fault = site.faults.find(context.req.path, named)
  if (fault) {
    const breaks = fault.kind === 'offline' || fault.kind === 'lost'
    if (breaks && reuses(context.env.incoming)) return hangUp(context)
    site.faults.use(fault)
  }
  if (fault?.kind === 'offline') return hangUp(context)
  if (fault?.kind === 'lost') site.unheard.add(request)
  if (fault?.kind === 'status') {
    return context.html('<h1>Bad Gateway</h1>', (fault.status ?? 502) as 502)
  }
  const response =
    fault?.kind === 'refuse'
      ? tell(context, refuse(fault.message ?? '服务器拒绝了请求'))
      : await answer(context, site)
  return fault ? spoil(context, response, fault) : response
})

/** In the server's own words, but for tests that look at the records themselves. */
function tell(context: Context<Env>, answer: Answer): Response {
  if (context.req.header('sandbox-plain')) return context.json(answer)
  const { path } = context.req
  return context.json(asServersAnswer(path, answer), statusOf(path, answer))
}

async function answer(context: Context<Env>, site: Site): Promise<Response> {
  const { path } = context.req
  const [, id = ''] = /\/(\d+)$/.exec(path) ?? []
  const call = calls[path] ?? (id && calls[path.replace(/\d+$/, ':id')])
  if (!call) {
    console.warn(`[sandbox] nothing answers ${context.req.method} ${path} yet`)
    return tell(context, refuse(`此功能的模拟接口还没有完成：${path}`))
  }
  const params = await Params.of(context.req.raw, { id })
  const { world } = site
  const addressed = context.req.query('token')
  const token = context.req.header('token') || addressed || ''
  const visit = { params, world, site, origin: new URL(context.req.url).origin, token }
  const traceId = context.req.header('traceId')
  const shutOut = () => context.json({ state: -1, message: '登录已失效，请重新登录！' }, 401)

  const respond = (run: () => Answer | Download | undefined, saves: boolean, who: number) => {
    const request = `${path} ${who} ${traceId}`
    if (saves && traceId && site.stored.has(request)) {
      return tell(context, refuse('此次提交已经保存成功，请勿重复提交！'))
    }
    const result = run()
    if (!result) return context.text('Not found', 404)
    // Files are opened by their address, as a browser does it: no header tells for whom they are.
    if (result instanceof Download) return who && !addressed ? shutOut() : result.respond()
    if (saves && !('state' in result && result.state)) site.stored.add(request)
    return tell(context, result)
  }

  if ('open' in call) {
    const { run, saves } = 'run' in call.open ? call.open : { run: call.open, saves: false }
    return respond(() => run(visit), saves, 0)
  }

  const login = site.logins.find(token)
  const staff = world.people.get(login?.staffId)
  if (!login || !staff) return shutOut()

  const renewed = site.logins.renew(login, token)
  if (renewed) context.header('token', renewed)
  const member = world.members.find(
    (each) => each.staffId === staff.staffId && each.comId === staff.comId && each.state === 1,
  )
  const { run, saves } = 'run' in call ? call : { run: call, saves: false }
  return respond(() => run({ ...visit, staff, member }), saves, staff.staffId)
}

app.onError((error, context) => {
  if (error instanceof FailedRequest) {
    return context.json({ status: 500, message: error.message }, 500)
  }
  console.error(`[sandbox] ${context.req.method} ${context.req.path}`, error)
  return context.json({ state: -1, message: '服务器出错了，请稍后再试！' }, 503)
})

async function spoil(context: Context<Env>, response: Response, fault: Fault): Promise<Response> {
  if (fault.kind === 'lost') return hangUp(context)
  if (fault.kind === 'garbled') return context.html('<html><body>Please sign in to this network')
  if (fault.kind === 'slow')
    await new Promise((resolve) => setTimeout(resolve, fault.delay ?? 3000))
  const makeOdd = oddAnswers[fault.kind as keyof typeof oddAnswers]
  if (!makeOdd || !response.headers.get('content-type')?.includes('json')) return response
  const odd = makeOdd(await response.json(), new URL(context.req.url).origin)
  return new Response(JSON.stringify(odd), response)
}

async function hangUp(context: Context<Env>): Promise<Response> {
  const { incoming } = context.env
  // With a part of the request still unread it would be a reset, which browsers call by another name.
  if (!incoming.complete) await once(incoming.resume(), 'end')
  incoming.socket.destroy()
  return RESPONSE_ALREADY_SENT
}

const listener = getRequestListener(app.fetch, { overrideGlobalObjects: false })

/**
 * When a connection breaks that had served before, a browser silently sends the request again; only when a new one
 * breaks does the page hear of it. So a connection is broken for good when this says no.
 */
const firstRequests = new WeakMap<Socket, IncomingMessage>()
const reuses = (request: IncomingMessage) => firstRequests.get(request.socket) !== request

/** Whether an address is the server's: all but the client's own pages and files, and the build tool's. */
const serves = (path: string) =>
  path.startsWith('/static/images/') || !/^\/($|html\/|[@_.])|\.\w+$/.test(path)

/** Answers what is the server's and leaves everything else to `next`. */
export function middleware(request: IncomingMessage, response: ServerResponse, next: () => void) {
  const path = request.url?.split('?')[0] ?? ''
  if (!firstRequests.has(request.socket)) firstRequests.set(request.socket, request)
  if (serves(path)) return void listener(request, response)
  signInByPage(request, response)
  next()
}
