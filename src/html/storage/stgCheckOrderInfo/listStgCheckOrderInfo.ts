// What was counted at customers, to be approved or deleted.
import { customerRow, dateRangeRow } from '#blocks/form'
import { ListScreen } from '#blocks/list'
import type { StgCheckOrderInfo } from '#business/storages'
import { approve } from '#business/storages/stockChecks'
import { html, nothing } from '#kit'
import { fact, initWindowReady, isZero, t } from '#runtime'

const text = (key: string) => t(`listStgCheckOrderInfo.${key}`)
/**
 * One rule for both actions: only a check whose state is zero has the approve button and can be
 * deleted.
 */
const isOpen = ({ checkState }: StgCheckOrderInfo) => isZero(checkState)

initWindowReady({
  plusReady() {
    const list = new ListScreen<StgCheckOrderInfo>({
      url: '/storage/stgCheckOrderInfo/loadStgCheckOrderInfoList',
      queryTitle: text('dlgTitle'),
      query: html`${dateRangeRow({ label: text('lblStartDate') })}
        ${customerRow({ label: text('lblCustomer'), sendsName: true })}`,
      // The customer's name is joined from the parts that exist, so a check without a department
      // has no loose space. The button passes itself on as currentTarget, which stays the button
      // even when something inside it was tapped.
      row: (check) =>
        html`<div>
            <h3>${[check.cusComName, check.cusDeptName].filter(Boolean).join(' ')}</h3>
            <p>${fact(text('lblCheckDate'), check.checkDate)}</p>
            <p>${fact(text('lblTotalQty'), check.totalQty)}</p>
            <p>${fact(t('common.txtCreateUserName'), check.nickname)}</p>
          </div>
          ${
            isOpen(check)
              ? html`<div class="side">
                  <button
                    type="button"
                    class="btn btn-small"
                    @click=${({ currentTarget }: Event) => decide(check, currentTarget as HTMLElement)}
                  >${text('btnApprove')}</button>
                </div>`
              : nothing
          }`,
      // The total is what somebody agrees to by approving, so it is named here for the comparison
      // in decide.
      agreedTo: ({ totalQty }) => [[text('lblTotalQty'), totalQty]],
      open: ({ id }) => `/html/storage/stgCheckOrderInfo/showStgCheckOrderInfo.html?id=${id}`,
      deletion: {
        url: '/storage/stgCheckOrderInfo/updateState',
        // The server takes a list of ids, so even a single one is wrapped.
        data: ({ id }) => ({ id: [id] }),
        can: isOpen,
        done: t('common.msgDeleteSuccess'),
      },
    })

    // Approves one check. What was seen is taken from the list before the request starts, and
    // approve gets it along with the button. The list is loaded again after success and also after
    // a refusal, since the row may be out of date in either case.
    async function decide(check: StgCheckOrderInfo, button: HTMLElement) {
      const isAsSeen = list.asSeen(check)
      if (await approve(check.id, { button, isAsSeen, afterRefusal: list.refresh })) list.refresh()
    }
  },
})
