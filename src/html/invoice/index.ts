// The way to everything about invoices, with what the tax platform still allows the company.
import { drawMenu, type EntryGroup } from '#blocks/menu'
import { figures, plainLabel } from '#blocks/record'
import { askPlatformQuietly, endDemand, wanted } from '#business/invoices/taxPlatform'
import { html, icon, nothing, render, stateBox } from '#kit'
import { initWindowReady, t } from '#runtime'
import './index.css'

/**
 * Draws the invoice menu below a card with the company's figures. `load` asks the tax platform for
 * the figures and `draw` renders them from `known` and `hasFailed`, with a demand of the platform
 * or a failure notice above. The menu is drawn once and does not wait for the answer.
 */
const text = (key: string) => t(`invoiceIndex.${key}`)

/**
 * Each pair makes one block of figures. A name serves as text key, as key into the answer and as
 * id of the figure, so all three change together.
 */
const figurePairs = [
  ['zsxed', 'sysxed'],
  ['ysyfpsxed', 'byhtsxed'],
  ['fphjje', 'hpkjje'],
]

const groups = (): EntryGroup[] => [
  {
    title: text('grpInvoices'),
    tint: 'water',
    types: ['01'],
    entries: [
      {
        text: text('btnBlue'),
        icon: icon('file-text'),
        url: '/html/invoice/fpOrderInfo/listFpOrderInfo.html',
        daily: true,
      },
      {
        text: text('btnRed'),
        icon: icon('file-x'),
        url: '/html/invoice/fpRedOrderInfo/listFpRedOrderInfo.html',
        daily: true,
      },
    ],
  },
  {
    title: text('grpMasters'),
    tint: 'slate',
    types: ['01'],
    entries: [
      {
        text: text('btnIssuers'),
        icon: icon('id-card'),
        url: '/html/invoice/fpIssueStaff/listFpIssueStaff.html',
      },
      {
        text: text('btnBuyers'),
        icon: icon('building'),
        url: '/html/invoice/fpGovCustomer/listFpGovCustomer.html',
      },
      {
        text: text('btnGoods'),
        icon: icon('tags'),
        url: '/html/invoice/fpGovProduct/listFpGovProduct.html',
      },
    ],
  },
]

initWindowReady({ plusReady })

function plusReady() {
  // The page has to hold a main element, or the append below throws.
  const main = document.querySelector('main')!
  const credit = document.createElement('section')
  const menu = document.createElement('div')
  credit.className = 'card credit'
  main.append(credit, menu)
  let known: Record<string, unknown> = {}
  let hasFailed = false
  // A demand comes before the failure notice: when both apply, only the demand is shown.
  const above = () => {
    const demand = wanted(load)
    if (demand) return html`<div class="state-box">${demand}</div>`
    return hasFailed ? stateBox('failed', undefined, load) : nothing
  }
  // A figure that is null or undefined shows as a dash, while a 0 stays a 0.
  const draw = () => {
    const rows = figurePairs.map((names) =>
      figures(
        names.map((name) => ({
          label: plainLabel(text(name)),
          value: known[name] ?? '–',
          id: name,
        })),
      ),
    )
    render(html`${above()}${rows}`, credit)
  }
  const load = async () => {
    hasFailed = false
    // Whatever the tax platform wants by now, it says anew.
    endDemand()
    // Drawn before the request, so that an old demand or failure notice goes at once while the
    // last known figures stay.
    draw()
    const answer = await askPlatformQuietly('/invoice/fpReport/queryTotal')
    // redData is spread last and wins where both hold the same name. Without an answer the earlier
    // figures are kept and only the notice is added.
    if (answer) known = { ...answer.data, ...answer.extra?.redData }
    hasFailed = !answer
    draw()
  }
  drawMenu(menu, groups())
  // Loads again whenever a reloadList event reaches the window.
  window.addEventListener('reloadList', load)
  load()
}
