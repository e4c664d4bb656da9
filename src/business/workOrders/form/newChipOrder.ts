// An older way to collect: the order is written as by hand, its linen read by the chips.
import { wantsNext } from '#blocks/form'
import { formLink, mayAddAnother, rememberForm } from '#business/workOrders'
import { addToTitleBar, alert } from '#kit'
import { goBack, type Screen, t } from '#runtime'
import { ChipLines } from './chipLines'
import { newPieces } from './newPieces'
import { OrderForm } from './orderForm'

export const newChipOrder = (): Screen =>
  new OrderForm((form, draft) => {
    // Runs as the form opens, so even an order that is never saved counts; `newOrder` waits for
    // the save.
    rememberForm('byChips')
    const failure = t('addWorkOrderInfo.msgSystemError')
    const pieces = newPieces(form, draft, failure)
    return {
      ...pieces,
      lines: new ChipLines(form, pieces.choices),
      saving: {
        call: 'saveChipWorkOrderInfo',
        stores: 'addition',
        failure,
        ask: mayAddAnother,
        question: t('addWorkOrderInfo.msgConfirmEdit'),
        async after({ extra }) {
          const isNew = extra?.notStorageChipList ?? []
          // Awaited, so that the question about a next order comes only after this message.
          if (isNew.length) await alert(t('addWorkOrderInfo.msgNewChips', { count: isNew.length }))
          // `OrderForm` ends the kept draft before it calls `after`, so the reload starts a new
          // order.
          if (await wantsNext(t('addWorkOrderInfoByBle.msgPrinted'))) location.reload()
          else goBack()
        },
      },
      begin(isRestored) {
        addToTitleBar(formLink('byHand'))
        // A restored draft brings its `known` choices along; otherwise this one leads on to the
        // customer, because `isNew` is set.
        if (!isRestored) pieces.choices.chooseDept()
      },
    }
  })
