// The way to everything about invoices, with what the tax platform still allows the company.
import { drawMenu, type EntryGroup } from '#blocks/menu'
import { figures, plainLabel } from '#blocks/record'
import { askPlatformQuietly, whenMet } from '#business/invoices/taxPlatform'
import { icon, render } from '#kit'
import { initWindowReady, t } from '#runtime'

const text = (key: string) => t(`invoiceIndex.${key}`)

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
  const main = document.querySelector('main')!
  const credit = document.createElement('section')
  const menu = document.createElement('div')
  credit.className = 'card'
  main.append(credit, menu)
  const draw = (known: Record<string, unknown>) =>
    render(
      figurePairs.map((names) =>
        figures(
          names.map((name) => ({
            label: plainLabel(text(name)),
            value: known[name] ?? 0,
            id: name,
          })),
        ),
      ),
      credit,
    )
  draw({})
  drawMenu(menu, groups())
  const load = async () => {
    const answer = await askPlatformQuietly('/invoice/fpReport/queryTotal')
    if (answer) draw({ ...answer.data, ...answer.extra?.redData })
  }
  window.addEventListener('reloadList', load)
  whenMet(load)
  load()
}
