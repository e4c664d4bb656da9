// A supply order for the administrators of the platform, who book what has come in for any instalment that is due.
import { FacPayState, isDue } from '#business/supplyOrders'
import {
  book,
  contractRows,
  erpNo,
  makersSteps,
  orderRows,
  purchaseFields,
  purchaseView,
} from '#business/supplyOrders/view'
import { initWindowReady, t } from '#runtime'

initWindowReady({
  plusReady() {
    purchaseView((reload) => ({
      fields: purchaseFields({
        reload,
        head: [
          orderRows.id(),
          erpNo(reload, () => true, t('showFacOrder.btnSetErpNo')),
          orderRows.buyer(t('showFacOrder.lblBuyer')),
          orderRows.payType(),
          orderRows.useChip(),
        ],
        price: 'price',
        steps: [
          book({
            text: t('showFacOrder.btnManualPaySys'),
            reload,
            when: isDue,
            settledBy: 'choice',
          }),
        ],
      }),
      below: contractRows,
      actions: makersSteps({ reload, payStates: [FacPayState.Partly] }),
    }))
  },
})
