// A maker sends a customer what it has ordered, or a part of it: linen is read by its chips and counted against the order.
import { asSeen } from '#blocks/decision'
import { picked, RecordForm, unseen } from '#blocks/recordScreen'
import {
  askBeforeOut,
  fromStorageOnly,
  type NoteForm,
  outcomeText,
  ReadGoods,
  remarkField,
} from '#business/deliveryNotes/form'
import type { FacOrderInfo } from '#business/supplyOrders'
import { askAside, initWindowReady, isZero, loadRecord, t, UrlParam } from '#runtime'
import { OrderedGoods } from './orderedGoods'

/**
 * Loads the customer's order and builds a form that counts the linen read against it. `plusReady`
 * fetches the order and hands it to `send`, where `ordered` holds the order, `goods` holds the
 * reading and `form` joins the two. `isStillToSend` can load the order again and puts it into the
 * same `ordered`, so lines and comparison go on from one object.
 */
const text = (key: string) => t(`makerOut.${key}`)
const label = (key: string) => t(`addProductOutOrderByBle.${key}`)

initWindowReady({ plusReady })

const url = '/fac/facOrderInfo/loadFacOrderInfo'

async function plusReady(): Promise<void> {
  const main = document.querySelector('main')!
  const asked = { id: UrlParam.param('orderId') }
  // The function hands itself over so that the whole load can be run again. Without an answer it
  // ends here and no form is built.
  const answer = await loadRecord<FacOrderInfo>(main, url, asked, plusReady)
  if (!answer) return
  send(answer.data)
}

function send(order: FacOrderInfo): void {
  const { id, cusComId, cusComName, note } = order
  const ordered = new OrderedGoods(order)
  // Linen without chips can only be counted.
  const count = isZero(order.useChip) ? 'realQty' : 'scanCount'
  const goods = new ReadGoods({
    ...fromStorageOnly(() => form.values.storageId),
    lines: ordered.form,
    lineUp: ordered.lineUp,
    // One line above zero is enough. If `useChip` is 0, a line with a `realQty` of 5 passes;
    // otherwise `scanCount` decides, and a line with a `scanCount` of 0 does not count whatever
    // its `realQty`. A missing number is not above zero either.
    hasGoods: (lines) => lines.some((line) => Number(line[count]) > 0),
    noProducts: text('msgNotHere'),
    noGoods: label('msgHasNoProduct'),
    unknownGoods: label('msgHasUnknownProduct'),
    bookInText: label('btnNewOrder'),
  })
  const isStillToSend = asSeen(ordered.stillToSend, async () => {
    const answer = await askAside<FacOrderInfo>(url, { id })
    // Without new data the order stays as it was loaded before.
    if (!answer?.data) return
    // Only the order inside is replaced. `goods` took `form` and `lineUp` from this very object,
    // so a new `OrderedGoods` would not reach it.
    ordered.order = answer.data
    // Passes no values, so what the user has entered is not replaced; it comes after the new order
    // is in place.
    form.set({})
  })
  const form: RecordForm<NoteForm> = new RecordForm<NoteForm>({
    fields: [
      picked('storageId', text('lblStorage'), {
        from: 'storage',
        shows: 'storageName',
        required: true,
        changed: goods.lookUp,
      }),
      unseen('refFacOrderId', { preset: id }),
      unseen('sourceType', { preset: 1 }),
      picked('cusComId', label('lblCusComName'), {
        from: 'customer',
        shows: 'cusComName',
        fixed: true,
      }),
      unseen('cusComName'),
      ...goods.fields,
      remarkField(),
    ],
    defaults: { cusComId: String(cusComId), cusComName, note: note ?? '' },
    save: '/company/contractOrderInfo/ajax/saveContractOrderInfoForFac',
    isAsSeen: isStillToSend,
    questions: askBeforeOut(),
    savedText: outcomeText(t('countedOut.msgSaved')),
  })
}
