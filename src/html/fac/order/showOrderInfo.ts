// A supply order, for its buyer and its seller: what was ordered, what is paid of it and what is due, and the maker's
// steps until it is sent.
import { FacPayState } from '#business/supplyOrders'
import {
  book,
  contractRows,
  erpNo,
  makersSteps,
  orderRows,
  pay,
  purchaseFields,
  purchaseView,
  receipt,
  signContract,
} from '#business/supplyOrders/view'
import { initWindowReady, isMaker, isOwnCompany, t } from '#runtime'

initWindowReady({
  plusReady() {
    purchaseView((reload) => ({
      fields: purchaseFields({
        reload,
        head: [
          orderRows.id(),
          orderRows.signTime(),
          erpNo(reload, isMaker),
          orderRows.buyer(),
          orderRows.payType(),
          orderRows.useChip(),
          orderRows.createTime(),
        ],
        price: 'realPrice',
        steps: [
          // One after the other, the earliest first.
          pay({
            text: t('showFacOrder.btnToPay'),
            reload,
            withBalance: true,
            isNext: (plan, [earliest]) => plan === earliest,
          }),
          book({
            reload,
            when: (_, { comId }) => isMaker() && isOwnCompany(comId),
            isNext(plan, offered, all) {
              const before = all[all.indexOf(plan) - 1]
              return !before || !offered.includes(before)
            },
          }),
        ],
      }),
      below: contractRows,
      actions: [
        ...makersSteps({
          reload,
          payStates: [FacPayState.Partly, FacPayState.Paid],
          inParts: true,
        }),
        signContract(),
        receipt(reload),
      ],
    }))
  },
})
