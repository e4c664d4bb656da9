// The sandbox's first page: what this is, who can sign in, and the ways to open the client.
import '../../src/kit/look.css'
import './start.css'
import { html, render } from 'lit-html'
import {
  addressIn,
  beginAfresh,
  type SampleUser,
  type SampleUsers,
  sampleUsers,
  signIn,
  useWechatOf,
  type Way,
} from '../client'
import { drawSms } from '../sms'
import { say } from '../texts'

/**
 * The `way` value of each entry also becomes the name of the query parameter in `address`, so a
 * renamed value must be changed in `enter` too. The texts are chosen once, when the module loads.
 */
const ways: { way: Way; title: string; text: string }[] = [
  {
    way: 'handheld',
    title: say('Handheld', '手持机'),
    text: say(
      'The installed app on a simulated phone, with its tray of devices.',
      '在模拟手机上运行已安装的应用，旁边是设备托盘。',
    ),
  },
  {
    way: 'browser',
    title: say('Browser', '浏览器'),
    text: say('The client as any browser shows it.', '在普通浏览器中打开客户端。'),
  },
  {
    way: 'wechat',
    title: say('WeChat', '微信'),
    text: say(
      'As a web app inside WeChat, with its sign-in.',
      '在微信中以公众号网页打开，走微信授权登录。',
    ),
  },
]

/**
 * Shared by `address`, `drawWay` and `drawUsers`, which read it while they draw. A new value
 * therefore shows only after another `draw()`, as the radio button's handler does it.
 */
let way: Way = 'handheld'
/**
 * Undefined until the server has answered; until then `draw` leaves the list of users out.
 */
let sample: SampleUsers | undefined

/** Where the chosen way leads a user, or somebody who isn't signed in. */
function address(user?: SampleUser): string {
  const page = way === 'handheld' ? '/sandbox/handheld' : '/'
  const name = way === 'wechat' ? user?.openId : user?.loginName
  // Without a name the browser goes straight to the login page: `enter` takes an empty `browser`
  // parameter for none and would show this page again.
  if (way === 'browser' && !name) return addressIn(way, '/html/member/login.html')
  // For the way `wechat` and the openId `wx-1` the path is `/?wechat=wx-1`. Without a user the
  // parameter stays, but empty.
  return addressIn(way, `${page}?${new URLSearchParams({ [way]: name ?? '' })}`)
}

/**
 * `.checked` binds the property, not the attribute, because the attribute gives only the initial
 * state and wouldn't follow once the user has clicked.
 */
const drawWay = ({
  way: each,
  title,
  text,
}: (typeof ways)[number]) => html`<label class=${each === way ? 'way chosen' : 'way'}>
  <input
    type="radio"
    name="way"
    .checked=${each === way}
    @change=${() => {
      way = each
      draw()
    }}
  />
  <span><b>${title}</b><br />${text}</span>
</label>`

/** ROLE_DEPT_MANAGER reads better as "dept manager". */
const drawRole = (role: string) => html`<span class="tag">
  ${role.replace('ROLE_', '').replace('_', ' ').toLowerCase()}
</span> `

/**
 * Empty roles are dropped first, or they would show as empty tags.
 */
const drawUser = (user: SampleUser) => html`<a class="list-item" href=${address(user)}>
  <div>
    <b>${user.nickname}</b>
    ${user.roles.filter(Boolean).map(drawRole)}
    <p>${say(user.goodFor.en, user.goodFor.zh)}</p>
  </div>
  <div class="side muted">${user.loginName}</div>
</a>`

/**
 * Keyed by `comType`. A type that isn't listed gives undefined, which lit-html renders as nothing.
 */
const kinds: Record<string, string> = {
  '01': say('Washing company', '洗涤公司'),
  '02': say('Customer', '客户'),
  '03': say('Linen maker', '布草厂家'),
  '': say('No company', '没有公司'),
}

function drawUsers({ users, password }: SampleUsers) {
  // Who lacks the identifier that the chosen way signs in with is left out, so the list can change
  // with the way.
  const able = users.filter((user) => (way === 'wechat' ? user.openId : user.loginName))
  // The map keeps one entry per company name, in the order in which the names first appear;
  // companies of the same name would share a section.
  const companies = new Map(able.map((user) => [user.comName, user.comType]))
  return html`<p>
      ${say('Everybody has the password', '所有用户的密码都是')} <b>${password}</b>.
      <a href=${address()}>${say('Open without signing in', '不登录直接打开')}</a>
    </p>
    <div class="companies">
      ${[...companies].map(
        ([company, type]) => html`<section class="list">
          <h3>${company} <span class="muted">${kinds[type]}</span></h3>
          ${able.filter((user) => user.comName === company).map(drawUser)}
        </section>`,
      )}
    </div>`
}

/**
 * The server comes first: if it fails, the local storage and the page stay as they were. The
 * reload then also drops what this module remembers.
 */
async function reset(): Promise<void> {
  await beginAfresh()
  localStorage.clear()
  location.reload()
}

/**
 * Created once and put into every drawing as the same node, so that the messages which `drawSms`
 * renders into it survive a redraw of the page.
 */
const messages = document.createElement('div')

function draw(): void {
  const gallery = html`<a class="btn btn-wide" href="/html/dev/kit.html"
    >${say('Gallery of the kit', '组件展示')}</a
  >`
  render(
    html`<header>
        <h1>${say('Linen washing', '布草洗涤')}</h1>
        <p>
          ${say(
            'The mobile client of a linen-washing service, with a stand-in server and an invented laundry to try it with. What you change is gone when the server starts again.',
            '布草洗涤服务的移动客户端。这里用模拟服务器和虚构的洗涤公司供您试用，服务器重启后恢复初始数据。',
          )}
        </p>
      </header>
      <main>
        <h2>${say('1. Choose a device', '1. 选择设备')}</h2>
        <div class="ways">${ways.map(drawWay)}</div>
        <h2>${say('2. Sign in as', '2. 选择用户')}</h2>
        ${sample && drawUsers(sample)}
      </main>
      <aside>
        <section class="card"><h3>${say('Text messages', '短信')}</h3>${messages}</section>
        <button class="btn btn-wide" @click=${reset}>
          ${say('Begin with fresh data', '恢复初始数据')}
        </button>
        ${document.documentElement.dataset.server === 'development' ? gallery : ''}
      </aside>`,
    document.body,
  )
}

/** The links of this page lead to itself, on the host of the chosen device, to sign in there. */
async function enter(asked: URLSearchParams): Promise<boolean> {
  // Here null and empty differ: `?wechat=` still calls `useWechatOf`, with an empty id, while a
  // missing parameter moves on to `browser`.
  const openId = asked.get('wechat')
  const loginName = asked.get('browser')
  if (openId !== null) useWechatOf(openId)
  else if (loginName) await signIn(loginName)
  else return false
  // Replacing keeps the address with the sign-in out of the history, so the back button doesn't
  // sign in again.
  location.replace('/html/index.html')
  return true
}

async function start(): Promise<void> {
  try {
    // When `enter` answers true the page is already being left, so nothing is drawn. A failed
    // sign-in is reported, and the page then appears as usual.
    if (await enter(new URLSearchParams(location.search))) return
  } catch (error) {
    alert((error as Error).message)
  }
  draw()
  // Called once and not from `draw`, since each call starts another timer and listener.
  drawSms(messages)
  sample = await sampleUsers()
  draw()
}

start()
