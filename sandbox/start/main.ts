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
  type Way,
} from '../client'
import { drawSms } from '../sms'
import { say } from '../texts'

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

let way: Way = 'handheld'
let sample: SampleUsers | undefined

/** Where the chosen way leads a user, or somebody who isn't signed in. */
function address(user?: SampleUser): string {
  if (way === 'wechat') return addressIn(way, '/html/index.html')
  if (way === 'browser' && !user) return addressIn(way, '/html/member/login.html')
  const query = user ? `?user=${encodeURIComponent(user.loginName)}` : ''
  return addressIn(way, (way === 'browser' ? '/' : '/sandbox/handheld') + query)
}

const drawWay = ({ way: each, title, text }: (typeof ways)[number]) => html`<label class="way">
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

const drawUser = (user: SampleUser) => html`<a class="list-item" href=${address(user)}>
  <div>
    <b>${user.nickname}</b>
    <p>${user.goodFor}</p>
  </div>
  <div class="side muted">${user.loginName}</div>
</a>`

function drawUsers({ users, password }: SampleUsers) {
  const companies = [...new Set(users.map((user) => user.comName))]
  return html`<p>
      ${say('They all have the password', '密码都是')} <code>${password}</code>
    </p>
    ${companies.map(
      (company) => html`<section class="list">
        <h3>${company || say('Without a company', '没有公司')}</h3>
        ${users.filter((user) => user.comName === company).map(drawUser)}
      </section>`,
    )}`
}

async function reset(): Promise<void> {
  await beginAfresh()
  localStorage.clear()
  location.reload()
}

function draw(): void {
  render(
    html`<header>
        <h1>${say('Linen washing: sandbox', '布草洗涤：沙盒')}</h1>
        <p>
          ${say(
            'The web client of a linen-washing service, with a stand-in server and an invented company to try it with. What you change is gone when the server starts again.',
            '布草洗涤服务的移动客户端，配有模拟服务器和虚构的公司供试用。服务器重启后，所做的更改全部清除。',
          )}
        </p>
      </header>
      <main>
        <h2>${say('Open the client as', '打开方式')}</h2>
        <div class="ways">${ways.map(drawWay)}</div>
        <h2>${say('Sign in as', '选择用户登录')}</h2>
        ${sample && drawUsers(sample)}
        <a class="btn btn-wide" href=${address()}>${say('Nobody: begin at the start', '不登录，直接打开')}</a>
      </main>
      <aside>
        <h2>${say('Text messages', '短信')}</h2>
        ${sms}
        <h2>${say('Tools', '工具')}</h2>
        <button class="btn btn-wide" @click=${reset}>${say('Begin afresh', '恢复初始数据')}</button>
        ${
          document.documentElement.dataset.server === 'development'
            ? html`<a class="btn btn-wide" href="/html/dev/kit.html">${say('Gallery of the kit', '组件展示')}</a>`
            : ''
        }
      </aside>`,
    document.body,
  )
}

const sms = document.createElement('div')

async function start(): Promise<void> {
  const user = new URLSearchParams(location.search).get('user')
  if (user) {
    await signIn(user)
    location.replace('/html/index.html')
    return
  }
  draw()
  drawSms(sms)
  sample = await sampleUsers()
  draw()
}

start()
