// Every piece of the kit in every state, in both languages: here the look is judged and kept.
import {
  actionSheet,
  alert,
  ask,
  confirm,
  html,
  icon,
  letterBar,
  nothing,
  openSheet,
  PullRefresh,
  pickDate,
  pickFromList,
  prompt,
  render,
  sanitise,
  setKitTexts,
  showProgress,
  stateBox,
  swipeRow,
  type TemplateResult,
  tabs,
  toast,
  viewPictures,
} from '#kit'

/**
 * Draws a gallery of the kit's pieces from made-up data, one section for each tab, with no server
 * behind it. The address holds the state: the query chooses the language, and the hash names the
 * open tab. Everything runs from top to bottom, so the language is settled first, then each
 * section is rendered, and whatever attaches to drawn elements follows its render. The last lines
 * reopen the tab from the hash, which must wait until the bars for the lower edge are defined.
 */
const byId = (id: string) => document.getElementById(id)!
/**
 * Only `?lng=en` gives English; a missing or different value means Chinese.
 */
const english = new URLSearchParams(location.search).get('lng') === 'en'
/** The gallery's texts stand beside each other, so that both lengths are seen. */
const t = (chinese: string, inEnglish: string) => (english ? inEnglish : chinese)
/**
 * A name made of markup, placed among the hotels, the products and the alert lines. It should be
 * readable on the page letter for letter; a bold word or a message box would mean that some piece
 * took it for HTML.
 */
const hostile = '<img src=x onerror=alert(1)><b>酒店</b>'

// Stands before the first render, so that pieces drawn while the page loads, such as
// `stateBox('empty')`, can find the English words. In Chinese nothing is set and the kit keeps its
// own texts.
if (english) {
  document.documentElement.lang = 'en'
  setKitTexts({
    ok: 'OK',
    cancel: 'Cancel',
    close: 'Close',
    progress: 'Processing…',
    search: 'Search',
    empty: 'Nothing here yet',
    loading: 'Loading…',
    failed: 'Could not load',
    retry: 'Try again',
    today: 'Today',
    thisMonth: 'This month',
    clear: 'Clear',
  })
}
// Changing the query loads the page anew, which is needed because `english` and the kit's texts
// are set only once per load. The hash survives the change, so the same tab opens again.
byId('language').onclick = () => {
  location.search = english ? '' : '?lng=en'
}

/**
 * Each id has to match in several places: the button's `data-id`, the hash, the element the
 * section is rendered into and, where there is a lower bar, the key in `feet`.
 */
const sections = [
  ['list', t('列表', 'List')],
  ['form', t('表单', 'Form')],
  ['menu', t('菜单', 'Menu')],
  ['detail', t('详情', 'Detail')],
  ['dialogs', t('对话', 'Dialogs')],
  ['pieces', t('零件', 'Pieces')],
] as const
// Index 0 is falsy, so the first tab alone starts as active.
render(
  sections.map(
    ([id, text], index) =>
      html`<button type="button" class="tab ${index ? '' : 'active'}" data-id=${id}>${text}</button>`,
  ),
  byId('sections'),
)
// The hash is written before `drawFoot`, which reads it to choose the bar. Replacing the history
// entry means that going back leaves the gallery instead of stepping through the tabs, and a bare
// hash leaves the language query as it is. The callback must not run before `feet` is set further
// down, or `drawFoot` would throw.
tabs(byId('sections'), ({ dataset }) => {
  history.replaceState(null, '', `#/${dataset.id}`)
  drawFoot()
})

// A list as most screens have it

interface Order {
  name: string
  no: string
  /**
   * The class is added to `tag` in the list, so an empty one leaves the plain grey look of a tag
   * without a state colour.
   */
  state: [css: string, text: string]
  pieces: number
}
const states: Order['state'][] = [
  ['tag-wait', t('待审核', 'To approve')],
  ['tag-active', t('洗涤中', 'Washing')],
  ['tag-good', t('已送达', 'Delivered')],
  ['', t('已取消', 'Cancelled')],
  ['tag-bad', t('有差异', 'Differs')],
]
/**
 * Besides ordinary names there is a very long one, to see how rows wrap or cut it, and the one
 * made of markup. Other sections pick from this list by position: `hotels[2]` is the long name in
 * the record.
 */
const hotels = [
  t('海景花园大酒店', 'Seaview Garden Hotel'),
  t('云栖度假村', 'Cloud Rest Resort'),
  t(
    '北京首都国际机场希尔维亚豪华商务会议酒店二号楼',
    'Capital Airport Sylvia Business & Conference Hotel, Building Two',
  ),
  hostile,
  t('如云客栈', 'Cloudlike Inn'),
]
/**
 * Makes ten orders from a running position, with no chance involved, so that the gallery looks the
 * same on each visit. For `from` 10 the first is hotel 10 % 5 = 0, number HX20250701-0011, state 0
 * and 1370 % 1300 = 70 pieces. Hotels and states are both five long, so a hotel keeps the same
 * state throughout.
 */
const orders = (from: number): Order[] =>
  Array.from({ length: 10 }, (_, index) => ({
    name: hotels[(from + index) % hotels.length]!,
    no: `HX2025070${(from + index) % 9}-${String(from + index + 1).padStart(4, '0')}`,
    state: states[(from + index) % states.length]!,
    pieces: ((from + index) * 137) % 1300,
  }))

/**
 * The rows now on the page. Whoever changes this has to call `drawList` afterwards, since nothing
 * watches it.
 */
let shown = orders(0)
/**
 * Draws the search bar and all of `shown` each time. The day in a row comes from its position, and
 * the remainder by 9 keeps it to one digit: rows 0 to 8 get 01 to 09, and row 9 begins at 01
 * again. The delete button asks its question but drops the answer, so no row goes away.
 */
const drawList = () =>
  render(
    html`<form class="search-bar">
        <input type="search" placeholder=${t('单号、客户', 'Order number, customer')} />
        <button type="button" class="btn" @click=${() => pickDate({ type: 'month' })}>
          ${t('本月', 'Month')}
        </button>
      </form>
      <ul class="list" id="rows">
        ${shown.map(
          ({ name, no, state: [css, text], pieces }, index) =>
            html`<li class="swipe-row">
              <div class="list-item" url="#" @click=${() => toast(no)}>
                <div>
                  <h2>${name}</h2>
                  <p>${no}</p>
                  <p>2025-07-0${(index % 9) + 1} 09:30 · ${t('张伟', 'Zhang Wei')}</p>
                </div>
                <div class="side">
                  <p class="amount">${pieces} ${t('件', 'pcs')}</p>
                  <span class="tag ${css}">${text}</span>
                </div>
              </div>
              <div class="swipe-actions">
                <button type="button" @click=${() => toast(t('打印', 'Print'))}>${t('打印', 'Print')}</button>
                <button
                  type="button"
                  class="danger"
                  @click=${() => confirm(t('确定要删除这张单据吗？', 'Delete this order?'), { danger: true })}
                >
                  ${t('删除', 'Delete')}
                </button>
              </div>
            </li>`,
        )}
      </ul>`,
    byId('list'),
  )
// Must come before `swipeRow`, because the `rows` element is created by this first drawing.
drawList()
// Called once only; later redraws do not repeat it.
swipeRow(byId('rows'))
new PullRefresh(byId('list'), {
  // The timer plays the part of a slow server, so that the pulling state can be seen for 0.9
  // seconds.
  down: (control) =>
    setTimeout(() => {
      // Back to the first ten, whatever had been added by pulling up.
      shown = orders(0)
      drawList()
      control.endDown()
      // An earlier pull may have told `endUp` that the list was complete. With only ten rows shown
      // again that no longer holds, so the control is reset as well.
      control.reset()
    }, 900),
  up: (control) =>
    setTimeout(() => {
      // The present length is the next starting position: after ten rows `orders(10)` continues
      // with the number ending in 0011, leaving no gap and no repeat.
      shown = [...shown, ...orders(shown.length)]
      drawList()
      // The argument tells whether the end is reached. From ten rows the first two pulls give 20
      // and 30, so false, and the third gives 40, so true.
      control.endUp(shown.length >= 40)
    }, 700),
})

// A form

const later = (event: Event) => {
  // Taken now and kept, because `currentTarget` is empty once the event has been dealt with, long
  // before the timer fires. It is the button itself even when the press landed on something inside
  // it.
  const button = event.currentTarget as HTMLElement
  button.setAttribute('aria-busy', 'true')
  // Nothing is saved; the busy look simply ends after 2.5 seconds.
  setTimeout(() => button.removeAttribute('aria-busy'), 2500)
}
/**
 * The drawing sits in the address itself, so no picture file is needed. The `#` of each colour is
 * written as %23, since a bare one would end the data and begin a fragment.
 */
const picture =
  'data:image/svg+xml,%3Csvg xmlns="http://www.w3.org/2000/svg" width="900" height="600"%3E%3Crect width="900" height="600" fill="%23bcd8e0"/%3E%3Cpath d="M0 430 260 210 470 400 620 290 900 470V600H0z" fill="%230b6e8a"/%3E%3Ccircle cx="700" cy="140" r="56" fill="%23fff"/%3E%3C/svg%3E'
/**
 * The same drawing as a portrait. The `g` flag matters, as the size occurs twice, on the svg and
 * on its background. The text must match exactly, so a changed size in `picture` has to be changed
 * here too. The circle at x 700 falls outside the new width of 600.
 */
const tall = picture.replace(/width="900" height="600"/g, 'width="600" height="900"')
/**
 * A picture with the hidden field that carries its address in the form. All of them share preview
 * group 1, and the delete button has no handler of its own here.
 */
const photo = (address: string) =>
  html`<div class="upload-img-preview">
    <input type="hidden" name="imgUrl" value=${address} />
    <img src=${address} alt="" data-preview-src="" data-preview-group="1" />
    <button type="button" class="btn-del-img" aria-label=${t('删除', 'Delete')}>×</button>
  </div>`

// The errors are fixed in the markup: `has-error` is written on the rows concerned, and no check
// runs. Typing a correct number therefore does not clear them.
render(
  html`<form id="formData">
    <div class="card">
      <button type="button" class="row">
        <span class="require">${t('客户', 'Customer')}</span><output>${hotels[0]}</output>
      </button>
      <button type="button" class="row" @click=${() => pickDate({ type: 'datetime' })}>
        <span>${t('送达时间', 'Delivery time')}</span><output class="muted">${t('请选择', 'Choose')}</output>
      </button>
      <label class="row">
        <span>${t('袋数', 'Bags')}</span><input inputmode="numeric" value="12" />
      </label>
      <label class="row has-error">
        <span class="require">${t('手机号', 'Mobile number')}</span><input type="tel" value="12345" />
      </label>
      <label class="row">
        <span>${t('保存后打印小票', 'Print a receipt after saving')}</span
        ><input type="checkbox" class="weui-switch" checked />
      </label>
    </div>
    <div class="card">
      <h3>${t('标签在上的输入框', 'Fields with labels above')}</h3>
      <div class="fields">
        <div class="field">
          <label for="f1" class="require">${t('单位名称', 'Company name')}</label>
          <input id="f1" placeholder=${t('营业执照上的全称', 'As on the business licence')} />
        </div>
        <div class="field half">
          <label for="f2">${t('单价', 'Price')}</label><input id="f2" inputmode="decimal" value="3.50" />
        </div>
        <div class="field half">
          <label for="f3">${t('结算方式', 'Settlement')}</label>
          <select id="f3">
            <option>${t('月结', 'Monthly')}</option>
            <option>${t('预存', 'Prepaid')}</option>
          </select>
        </div>
        <div class="field has-error">
          <label for="f4" class="require">${t('邮箱', 'E-mail')}</label><input id="f4" value="a@b" />
          <p class="fault">${t('邮箱不正确', 'This is no e-mail address')}</p>
        </div>
        <div class="field">
          <label for="f5">${t('编号（不可修改）', 'Number (fixed)')}</label><input id="f5" readonly value="C-00071" />
        </div>
        <div class="field marked">
          ${icon('smartphone')}
          <div class="joined">
            <input placeholder=${t('手机号', 'Mobile number')} />
            <button type="button" class="btn">${t('发送', 'Send')}</button>
          </div>
        </div>
        <div class="field">
          <label for="f6">${t('备注', 'Note')}</label><textarea id="f6" rows="3"></textarea>
        </div>
        <div class="field">
          <span class="label">${t('照片', 'Photos')}</span>
          ${photo(picture)}${photo(tall)}${photo(picture)}
        </div>
      </div>
    </div>
    <div class="card">
      <label class="row"
        ><input type="radio" name="kind" checked /><span>${t('按件计价', 'Priced per piece')}</span></label
      >
      <label class="row"
        ><input type="radio" name="kind" /><span>${t('按重量计价', 'Priced by weight')}</span></label
      >
      <label class="row"
        ><input type="checkbox" /><span>${t('包含配送费', 'Includes delivery')}</span></label
      >
    </div>
  </form>`,
  byId('form'),
)

// A home menu

const entry = (drawn: TemplateResult, text: string, badge?: number) =>
  html`<a href="#/menu">${drawn}<span>${text}</span>${badge ? html`<i class="badge">${badge}</i>` : nothing}</a>`
// `entry` draws no badge when the number is left out, and 0 would count the same, being falsy. The
// badges 3 and 128 show a narrow and a wide one.
render(
  html`<div class="card">
      <div class="list-item" url="#">
        <div>
          <h3>${t('蓝湾洗涤有限公司', 'Blue Bay Laundry Ltd.')}</h3>
          <p>${t('张伟 · 收货员', 'Zhang Wei · Receiving')}</p>
        </div>
        <button type="button" class="btn btn-small">${t('切换', 'Switch')}</button>
      </div>
    </div>
    <div class="card">
      <h3>${t('日常', 'Every day')}</h3>
      <div class="entry-grid">
        ${entry(icon('scan-line'), t('回收洗涤', 'Collect linen'))}
        ${entry(icon('truck'), t('配送', 'Delivery'), 3)}
        ${entry(icon('package-check'), t('洁品入库', 'Check in'))}
        ${entry(icon('clipboard-list'), t('工单列表', 'Work orders'), 128)}
        ${entry(icon('shirt'), t('布草产品', 'Linen products'))}
        ${entry(icon('warehouse'), t('库存盘点', 'Stock check'))}
        ${entry(icon('receipt-text'), t('对账单', 'Statements'))}
        ${entry(icon('printer'), t('打印机', 'Printer'))}
      </div>
    </div>
    <div class="card">
      <a class="row" href="#/menu">${icon('users')}<span>${t('客户管理', 'Customers')}</span></a>
      <a class="row" href="#/menu"
        >${icon('settings')}<span>${t('设置', 'Settings')}</span></a
      >
    </div>`,
  byId('menu'),
)

// A record with its lines

const products = [
  [t('床单 1.8m', 'Sheet 1.8 m'), 120, 118, 3.5],
  [t('被套 2.2×2.4m', 'Duvet cover 2.2×2.4 m'), 96, 96, 5.2],
  [t('枕套', 'Pillow case'), 240, 236, 1.2],
  [t('浴巾 600g', 'Bath towel 600 g'), 180, 180, 2.8],
  [hostile, 4, 4, 12],
] as const
// The five products are repeated three times, as fifteen rows show better how a longer table
// scrolls. A line's amount counts the pieces returned, not those collected: 118 × 3.5 = 413.00.
// The `tabindex` lets the keyboard reach the scrolling box.
render(
  html`<div class="card">
      <div class="list-item">
        <div>
          <p>${t('应付金额', 'Amount due')}</p>
          <p class="amount big" style="text-align:left;color:var(--ink)">¥ 1,628.40</p>
        </div>
        <span class="tag tag-wait">${t('待支付', 'To pay')}</span>
      </div>
      <div class="row"><span>${t('客户', 'Customer')}</span><output>${hotels[2]}</output></div>
      <div class="row"><span>${t('单号', 'Order number')}</span><output>HX20250708-0021</output></div>
      <a class="row" href="tel:13800138000"
        ><span>${t('联系电话', 'Phone')}</span><output>138 0013 8000</output></a
      >
      <div class="row"><span>${t('备注', 'Note')}</span><output>${t('无', 'None')}</output></div>
    </div>
    <div class="card">
      <h3>${t('明细', 'Lines')}</h3>
      <div class="table-scroll" tabindex="0">
        <table>
          <thead>
            <tr>
              <th>${t('产品', 'Product')}</th>
              <th class="amount">${t('回收', 'Collected')}</th>
              <th class="amount">${t('送还', 'Returned')}</th>
              <th class="amount">${t('单价', 'Price')}</th>
              <th class="amount">${t('金额', 'Amount')}</th>
            </tr>
          </thead>
          <tbody>
            ${[...products, ...products, ...products].map(
              ([name, collected, returned, price]) =>
                html`<tr>
                  <td>${name}</td>
                  <td class="amount">${collected}</td>
                  <td class="amount">${returned}</td>
                  <td class="amount">${price.toFixed(2)}</td>
                  <td class="amount">${(returned * price).toFixed(2)}</td>
                </tr>`,
            )}
          </tbody>
          <tfoot>
            <tr>
              <td>${t('合计', 'Total')}</td>
              <td class="amount">1,920</td>
              <td class="amount">1,902</td>
              <td></td>
              <td class="amount">4,885.20</td>
            </tr>
          </tfoot>
        </table>
      </div>
    </div>`,
  byId('detail'),
)

// What opens over the page

const tell = (answer: unknown) => toast(JSON.stringify(answer) ?? 'undefined')
/**
 * Enough entries to try searching and scrolling in a long list. The running number tells repeated
 * hotels apart: index 5 is the first hotel again, followed by 6.
 */
const customers = Array.from({ length: 400 }, (_, index) => ({
  value: index,
  text: `${hotels[index % hotels.length]} ${index + 1}`,
}))
/**
 * `run` is called on the press, not while drawing, so each dialog has to be wrapped in a function.
 * What it returns is ignored; a caller who wants to see the answer passes it to `tell`.
 */
const open = (text: string, run: () => unknown) =>
  html`<button type="button" class="row" @click=${run}><span>${text}</span></button>`
/**
 * Both buttons just close the sheet, and what was typed is not read.
 */
const details = () =>
  openSheet(
    html`<div class="fields">
      <label class="field"><span>${t('破损数量', 'Damaged pieces')}</span><input inputmode="numeric" /></label>
      <label class="field"><span>${t('说明', 'Remark')}</span><textarea></textarea></label>
    </div>`,
    {
      title: t('登记破损', 'Report damage'),
      buttons: [
        { text: t('取消', 'Cancel'), tap: (sheet) => sheet.close() },
        { text: t('提交', 'Submit'), kind: 'primary', tap: (sheet) => sheet.close() },
      ],
    },
  )
// Most rows await an answer and show it through `tell`, which writes the word "undefined" where
// JSON has no text for a value; the third choice of `ask` carries no value for that reason. The
// queue row starts three alerts without waiting, two of them with equal text. The lists come with
// 5, 400 and no entries, and of the date pickers only `date` can be cleared.
render(
  html`<div class="card">
      <h3>${t('提示与询问', 'Messages and questions')}</h3>
      ${open('alert', () => alert(t('网络连接失败，请检查网络后重试。', 'No connection. Check the network and try again.')))}
      ${open(t('alert：几行', 'alert: several lines'), () =>
        alert(
          [
            t('客户不能为空', 'Customer is required'),
            t('手机号不正确', 'Mobile number is wrong'),
            hostile,
          ],
          {
            title: t('请检查', 'Please check'),
          },
        ),
      )}
      ${open(t('alert：排队', 'alert: a queue'), () => ['1', '1', '2'].map((text) => alert(text)))}
      ${open('confirm', async () =>
        tell(
          await confirm(
            t('该客户有未完成的工单，继续保存吗？', 'This customer has open orders. Save anyway?'),
          ),
        ),
      )}
      ${open('confirm danger', async () =>
        tell(
          await confirm(t('删除后无法恢复。', 'This cannot be undone.'), {
            title: t('删除工单？', 'Delete the order?'),
            ok: t('删除', 'Delete'),
            danger: true,
          }),
        ),
      )}
      ${open('ask', async () =>
        tell(
          await ask(
            t('有 3 件布草不在仓库中，允许出库吗？', '3 pieces are not in the storage. Send them?'),
            [
              { text: t('允许出库', 'Send them'), value: 'all' },
              { text: t('只出库在仓的', 'Send the others only'), value: 'others' },
              { text: t('返回检查', 'Back to the list') },
            ],
          ),
        ),
      )}
      ${open('prompt', async () =>
        tell(
          await prompt(t('请输入退回原因', 'Why is it rejected?'), {
            placeholder: t('原因', 'Reason'),
          }),
        ),
      )}
      ${open('toast', () => toast(t('已复制单号', 'Order number copied')))}
      ${open('toast success', () => toast(t('保存成功', 'Saved'), 'success'))}
      ${open('toast fail', () => toast(t('读取失败，请靠近标签', 'Nothing read, move closer'), 'fail'))}
      ${open('showProgress', () => showProgress(new Promise((done) => setTimeout(done, 2500))))}
    </div>
    <div class="card">
      <h3>${t('选择', 'Choices')}</h3>
      ${open('actionSheet', async () =>
        tell(
          await actionSheet(
            [
              { value: 'camera', text: t('拍照', 'Take a photo') },
              { value: 'album', text: t('从相册选择', 'Choose from album') },
              { value: 'delete', text: t('删除', 'Delete'), danger: true },
            ],
            { title: t('照片', 'Photo') },
          ),
        ),
      )}
      ${open('pickFromList', async () =>
        tell(
          await pickFromList(customers.slice(0, 5), {
            title: t('选择部门', 'Department'),
          }),
        ),
      )}
      ${open(t('pickFromList：400 项', 'pickFromList: 400 entries'), async () =>
        tell(await pickFromList(customers, { title: t('选择客户', 'Customer') })),
      )}
      ${open(t('pickFromList：没有', 'pickFromList: none'), () => pickFromList([], { title: t('选择部门', 'Department') }))}
      ${(['date', 'month', 'datetime', 'time'] as const).map((type) =>
        open(`pickDate ${type}`, async () =>
          tell(await pickDate({ type, title: t('选择日期', 'Date'), clearable: type === 'date' })),
        ),
      )}
      ${open('openSheet', details)}
      ${open('viewPictures', () => viewPictures([picture, tall, '/missing.jpg'], 1))}
    </div>`,
  byId('dialogs'),
)

// Single pieces

const letters = ['B', 'H', 'L', 'Y', 'Z']
// The failed state gets its own message and a function for trying again. Under each letter stand
// the same five hotels, whatever they begin with, because only the length matters for jumping
// between headings.
render(
  html`<div class="card">
      <h3>${t('按钮', 'Buttons')}</h3>
      <div class="fields">
        <button type="button" class="btn btn-primary">btn-primary</button>
        <button type="button" class="btn half">btn</button>
        <button type="button" class="btn btn-danger half">btn-danger</button>
        <button type="button" class="btn btn-primary half" disabled aria-busy="true">aria-busy</button>
        <button type="button" class="btn half" disabled>disabled</button>
        <div>
          <button type="button" class="btn btn-small">btn-small</button>
          <button type="button" class="btn btn-small btn-primary">${icon('plus', 18)}btn-small</button>
        </div>
      </div>
    </div>
    <div class="card">
      <h3>${t('状态', 'States')}</h3>
      <p>
        <span class="tag">tag</span> <span class="tag tag-active">tag-active</span>
        <span class="tag tag-good">tag-good</span> <span class="tag tag-wait">tag-wait</span>
        <span class="tag tag-bad">tag-bad</span> <span class="badge">7</span>
      </p>
    </div>
    <div class="card">${stateBox('loading')}</div>
    <div class="card">${stateBox('empty')}</div>
    <div class="card">
      ${stateBox('failed', t('网络连接失败', 'No connection'), () => toast(t('重试', 'Again')))}
    </div>
    <div class="card" id="article"></div>
    <div id="letters">
      ${letters.map(
        (letter) =>
          html`<h2 data-letter=${letter}>${letter}</h2>
            <ul class="list">
              ${hotels.map((name) => html`<li class="list-item"><h2>${name}</h2></li>`)}
            </ul>`,
      )}
    </div>`,
  byId('pieces'),
)
// Comes after the render, when the headings with `data-letter` exist. The bar gets the same array
// the headings were made from, so the two cannot drift apart.
letterBar(byId('letters'), letters)
// The sample brings an `onclick` and a script along, to show what is left of them after cleaning.
// The answer comes later, as a promise, so the card stays empty until then.
sanitise(
  `<h3>${t('清洗后的文章', 'A cleaned article')}</h3><p onclick="alert(1)">${t('正文', 'Text')} <b>b</b><script>alert(1)</script></p>`,
).then((clean) => {
  // This is inserted as HTML, unlike the values in the templates, so it has to be the cleaned text
  // and not the source.
  byId('article').innerHTML = clean
})

// The bars at the lower edge stand after `main`

const feet: Record<string, TemplateResult> = {
  form: html`<div class="actions">
      <button type="button" class="btn">${t('存草稿', 'Save draft')}</button>
      <button type="button" class="btn btn-primary" @click=${later}>${t('保存', 'Save')}</button>
    </div>`,
  menu: html`<nav class="bottom-bar">
      <a class="tab-item active" href="#/menu">${icon('house')}${t('首页', 'Home')}</a>
      <a class="tab-item" href="#/menu">${icon('clipboard-list')}${t('工单', 'Orders')}</a>
      <a class="tab-item" href="#/menu">${icon('bell')}${t('消息', 'Messages')}<i class="badge">5</i></a>
      <a class="tab-item" href="#/menu">${icon('user')}${t('我的', 'Me')}</a>
    </nav>`,
  detail: html`<div class="actions">
      <button type="button" class="btn btn-danger">${t('退回', 'Reject')}</button>
      <button type="button" class="btn btn-primary">${t('审核通过', 'Approve')}</button>
    </div>`,
}
/**
 * Cutting two characters turns `#/form` into `form`. Tabs without an entry in `feet`, such as
 * `list`, render `nothing`, which also takes away the bar of the tab before.
 */
function drawFoot() {
  render(feet[location.hash.slice(2)] ?? nothing, byId('foot'))
}

/**
 * With no hash the selector looks for an empty id and finds none, so the first tab stays open.
 */
const wanted = document.querySelector<HTMLElement>(`[data-id="${location.hash.slice(2)}"]`)
// A real click takes the same path as a user's press, through `tabs` to the hash and the lower
// bar, so no second way of opening a tab is needed.
wanted?.click()
