// What was counted at the customers of all companies. An approval can be taken back here, so that the count can be put
// right.
import { choiceRow, customerRow, dateRangeRow } from '#blocks/form'
import { ListScreen } from '#blocks/list'
import { factLines } from '#blocks/record'
import type { StgCheckOrderInfo } from '#business/storages'
import { withdrawApproval } from '#business/storages/stockChecks'
import { html } from '#kit'
import { initWindowReady, isCode, t } from '#runtime'

/**
 * Lists the counts made at customers and lets an approval be withdrawn. A single test of the state
 * decides both the colour of a row's tag and its word, so the two can't disagree. The list is
 * refreshed after a withdrawal that went through and is also handed over to be refreshed after a
 * refusal.
 */
const text = (key: string) => t(`listStgCheckOrderInfo.${key}`)
/**
 * Only state 1 is approved; any other is shown as waiting.
 */
const isApproved = ({ checkState }: StgCheckOrderInfo) => isCode(checkState, 1)
/**
 * Uses the same texts as the choices in the query, so a row reads like the filter that finds it.
 */
const stateName = (check: StgCheckOrderInfo) => text(isApproved(check) ? 'opt1' : 'opt0')

initWindowReady({
  plusReady() {
    const list = new ListScreen<StgCheckOrderInfo>({
      url: '/storage/stgCheckOrderInfo/loadStgCheckOrderInfoListForSys',
      queryTitle: text('dlgTitle'),
      query: html`${dateRangeRow({ label: text('lblStartDate') })}
        ${choiceRow({
          name: 'checkState',
          label: text('lblOrderState'),
          all: t('common.txtAll'),
          choices: [0, 1].map((value) => ({ value, text: text(`opt${value}`) })),
        })}
        ${customerRow({ label: text('lblCustomer'), params: { comId: -1 }, sendsName: true })}`,
      // Empty names are dropped before joining, so a customer without a department leaves no stray
      // space in the heading.
      row: (check) =>
        html`<div>
            <h3>${[check.cusComName, check.cusDeptName].filter(Boolean).join(' ')}</h3>
            ${factLines([
              [text('lblCheckDate'), check.checkDate],
              [text('lblTotalQty'), check.totalQty],
            ])}
          </div>
          <div class="side">
            <span class="tag ${isApproved(check) ? 'tag-good' : 'tag-wait'}">${stateName(check)}</span>
          </div>`,
      open: ({ id }) => `/html/storage/stgCheckOrderInfo/showStgCheckOrderInfo.html?id=${id}`,
      actions: (check) => [
        { text: text('btnWithdraw'), danger: true, tap: (button) => withdraw(check, button) },
      ],
    })

    // Declared after the list but hoisted, so the row's action can call it.
    async function withdraw(check: StgCheckOrderInfo, button: HTMLElement) {
      if (await withdrawApproval(check.id, { button, afterRefusal: list.refresh })) list.refresh()
    }
  },
})
