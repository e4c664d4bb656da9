// The merchant applications of all companies.
import { choiceRow, dateRangeRow } from '#blocks/form'
import { ListScreen } from '#blocks/list'
import type { PayMerchantApplyment } from '#business/merchants'
import { applymentRow, applyStates } from '#business/merchants/applyments'
import { html } from '#kit'
import { initWindowReady, t } from '#runtime'

// Shows the merchant applications in a ListScreen, asked for with comId -1 in place of a company's
// own id. The search form narrows them by a range of dates and by state, and a row opens the
// application's view by its id.
initWindowReady({
  plusReady() {
    new ListScreen<PayMerchantApplyment>({
      url: '/payment/payMerchantApplyment/loadPayMerchantApplymentList',
      params: { comId: -1 },
      query: html`${dateRangeRow({ label: t('applyment.lblDate'), isWhole: true })}
        ${choiceRow({
          name: 'applyState',
          label: t('applyment.lblAskState'),
          choices: applyStates(),
        })}`,
      queryTitle: t('applyment.dlgQuery'),
      row: applymentRow(),
      open: ({ id }) => `/html/payment/showApplyment.html?id=${id}`,
    })
  },
})
