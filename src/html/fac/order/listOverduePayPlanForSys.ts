// Everything that hasn't been paid in time, for the administrators of the platform.
import { pickerRow } from '#blocks/form'
import { ListScreen } from '#blocks/list'
import type { OverduePlan } from '#business/supplyOrders'
import { html } from '#kit'
import { dayIn, fact, initWindowReady, money, t } from '#runtime'

const text = (key: string) => t(`overduePlan.${key}`)

/**
 * A row is one instalment and not one order. Its number stands before the count of all, as in 3 /
 * 12, and 0 takes the place of either when it is missing. The fine for being late is shown apart
 * from the planned amount and isn't added to it.
 */
const row = (plan: OverduePlan) =>
  html`<div>
      <h3>${plan.cusComName}</h3>
      <p>${fact(text('lblReceiver'), plan.comName)}</p>
      <p>${fact(text('lblPlanDate'), dayIn(plan.planDate))}</p>
      <p>${fact(text('lblPlanNo'), plan.planNo ?? 0)} / ${plan.monthCount ?? 0}</p>
      <p>${fact(text('lblInterest'), money(plan.interest))}</p>
    </div>
    <div class="side">
      <p>${fact(text('lblPlanAmount'))}<b class="amount">${money(plan.planAmount)}</b></p>
      <p>
        ${fact(t('showFacOrder.lblOverdueInterest'))}<span class="bad">${money(plan.overdueInterest)}</span>
      </p>
    </div>`

initWindowReady({
  plusReady() {
    // Nothing can be changed from here: the list has no actions and no deletion, and a tap leads
    // to the order.
    new ListScreen<OverduePlan>({
      url: '/fac/facOrderPayPlan/loadOverduePlanList',
      // The pickers yield a name beside each id, but the ids alone are sent. One that wasn't
      // picked goes as an empty string.
      params: ({ comId = '', cusComId = '' }) => ({ comId, cusComId }),
      queryTitle: text('dlgQueryTitle'),
      query: html`${pickerRow({
        kind: 'company',
        label: text('lblMaker'),
        key: 'comId',
        name: 'comName',
        params: { comType: '03' },
      })}
      ${pickerRow({
        kind: 'company',
        label: t('common.lblCusComName'),
        key: 'cusComId',
        name: 'cusComName',
      })}`,
      row,
      // Opens by orderId, the order that the instalment belongs to. Several overdue instalments of
      // one order lead to the same screen.
      open: ({ orderId }) => `/html/fac/order/showOrderInfoForSys.html?id=${orderId}`,
      empty: text('txtNone'),
    })
  },
})
