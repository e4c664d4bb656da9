// The packs that were checked in, and whether each has been sent.
import { dateRangeRow, pickerRow, tells } from '#blocks/form'
import { ListScreen } from '#blocks/list'
import type { WorkCheckOrder } from '#business/chips'
import { html } from '#kit'
import { fact, inBrackets, initWindowReady, isCode, t } from '#runtime'

const text = (key: string) => t(`listWorkCheckOrder.${key}`)

/** From so many pieces to so many. */
const piecesRow = () =>
  tells(
    html`<div class="row">
      <label for="minQty">${text('lblQty')}</label>
      <span class="chosen-field range">
        <input id="minQty" name="minQty" inputmode="numeric" data-digits autocomplete="off" placeholder=${text('txtMin')} />
        <i>–</i>
        <input id="maxQty" name="maxQty" inputmode="numeric" data-digits autocomplete="off" placeholder=${text('txtMax')} aria-label=${text('txtMax')} />
      </span>
    </div>`,
    { label: text('lblQty'), fields: [{ name: 'minQty' }, { name: 'maxQty' }] },
  )

initWindowReady({
  plusReady() {
    new ListScreen<WorkCheckOrder>({
      url: '/washing/workCheckOrder/ajax/loadWorkCheckOrderList',
      params: { checkState: 0 },
      queryTitle: text('dlgTitle'),
      query: html`${pickerRow({ kind: 'product', label: text('lblProduct'), key: 'productId', name: 'productName' })}
        ${dateRangeRow()}
        ${pickerRow({ kind: 'staff', label: text('lblStaff'), key: 'createUser', name: 'nickname' })}
        ${piecesRow()}`,
      row: packRow,
    })
  },
})

function packRow({ id, productName, totalQty, createTime, nickname, orderState }: WorkCheckOrder) {
  const isSent = isCode(orderState, 1)
  return html`<div>
      <h3>${productName}${inBrackets(totalQty)}</h3>
      <p>${fact(text('lblOrderNo'), id)}</p>
      <p>${fact(text('lblCreateTime'), createTime)}</p>
      <p>${fact(text('lblCreater'), nickname)}</p>
    </div>
    <div class="side">
      <span class="tag ${isSent ? 'tag-good' : 'tag-wait'}">${text(isSent ? 'txtHasSent' : 'txtNotSend')}</span>
    </div>`
}
