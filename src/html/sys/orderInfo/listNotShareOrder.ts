// Payments that the server hasn't divided among their receivers yet, and dividing one now.
import { dateRangeRow, pickerRow } from '#blocks/form'
import { ListScreen } from '#blocks/list'
import { factLines, lineTable } from '#blocks/record'
import type { SplitLine, UnsharedPayment } from '#business/distributors/splitting'
import { alert, html, openSheet, render, stateBox } from '#kit'
import { initWindowReady, type ListPage, money, requestQuietly, rowsOf, save, t } from '#runtime'

const text = (key: string) => t(`splitting.${key}`)

initWindowReady({
  plusReady() {
    const list: ListScreen<UnsharedPayment> = new ListScreen<UnsharedPayment>({
      url: '/order/orderInfo/ajax/listNotShareOrder',
      key: ({ payNo }) => payNo,
      waits: text('txtAskFirst'),
      queryTitle: text('dlgOrders'),
      query: html`${dateRangeRow()}
        ${pickerRow({ kind: 'company', label: text('lblPayee'), key: 'comId', name: 'receiveComName', sendsName: true })}`,
      row: (payment) => row(payment, list),
    })
  },
})

function row(payment: UnsharedPayment, list: ListScreen<UnsharedPayment>) {
  return html`<div>
      <h3>${payment.note}</h3>
      ${factLines([
        [text('lblCompany'), payment.comName],
        [text('lblPayNo'), payment.payNo],
        [text('lblPayTime'), payment.payTime],
        [text('lblPayer'), payment.nickname],
        [text('lblPayType'), payment.payType],
      ])}
    </div>
    <div class="side">
      <p class="amount big">${money(payment.payAmount)}</p>
      <button type="button" class="btn btn-small" @click=${() => openReceivers(payment, list)}>
        ${text('btnShare')}
      </button>
    </div>`
}

const url = '/order/orderInfo/ajax/getSplitter'
type Receivers = ListPage<SplitLine> | SplitLine[]

/** Each payment has a sheet of its own: what it shows is what is divided. */
async function openReceivers({ payNo }: UnsharedPayment, list: ListScreen<UnsharedPayment>) {
  const sheet = openSheet(stateBox('loading'), { title: text('dlgReceivers') })

  async function share({ currentTarget }: Event) {
    const saved = await save({
      url: '/order/orderInfo/ajax/payNotShareOrder',
      type: 'get',
      data: { payNo },
      button: currentTarget as HTMLElement,
    })
    if (!saved) return
    list.refresh()
    await alert(text('msgShared'))
    sheet.close()
  }

  function show(lines: SplitLine[]): void {
    render(
      html`${lineTable(lines, [
        { title: text('thReceiver'), value: ({ shareName }) => shareName },
        {
          title: text('lblShareRatio'),
          kind: 'count',
          value: ({ shareRatio }) => `${shareRatio}%`,
        },
        { title: text('thAmount'), kind: 'amount', value: ({ amount }) => amount },
      ])}
        <div class="actions">
          <button type="button" class="btn btn-primary" @click=${share}>
            ${text('btnConfirm')}
          </button>
        </div>`,
      sheet.element,
    )
  }

  const answer = await requestQuietly<Receivers>(url, { payNo })
  if (typeof answer === 'object') show(rowsOf(answer.data))
  else render(stateBox('failed', text('msgNoReceivers') + answer), sheet.element)
}
