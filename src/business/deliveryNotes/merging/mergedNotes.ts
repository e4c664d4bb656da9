// The notes that are to become one. What is counted of them says nothing of a driver who has taken one out since, nor of a
// fee that was charged for it: so they are looked at themselves.
import { absence, allLooks, asSeen, type DecidedBy, loadAgain } from '#blocks/decision'
import { type ContractOrderInfo, feeText, mergedInto, noteName } from '#business/deliveryNotes'
import { askAside, fact, type IsAsSeen, t } from '#runtime'

const noteCall = '/company/contractOrderInfo/ajax/loadContractOrderInfo'

const noteFacts: DecidedBy<ContractOrderInfo> = (note) => ({
  name: noteName(note),
  content: [
    [t('common.lblCusComName'), note.cusComName],
    [t('mergeOutOrders.lblStorageName'), note.storageName],
    [t('mergeOutOrders.lblFeeFlag'), feeText(note)],
  ],
  progress: [
    [t('listProductOutOrder.lblOrderState'), note.orderStateName],
    [t('deliveryNotes.lblMergedInto'), mergedInto(note)],
  ],
})

/** The notes with these ids, as far as the server tells of them. */
export async function loadNotes(ids: string[]): Promise<ContractOrderInfo[]> {
  const answers = await Promise.all(ids.map((id) => askAside<ContractOrderInfo>(noteCall, { id })))
  return answers.flatMap((answer) => answer?.data ?? [])
}

/** For a save that makes them one; `leave` runs when they are no longer as they were. */
export const notesAsSeen = (notes: ContractOrderInfo[], leave: () => unknown): IsAsSeen =>
  asSeen(
    () => notes,
    noteFacts,
    () => allLooks(notes.map((note) => lookAgain(note, leave))),
  )

const lookAgain = (note: ContractOrderInfo, end: () => unknown) =>
  loadAgain<ContractOrderInfo, ContractOrderInfo>(
    noteCall,
    { id: note.id },
    // A merge from here would have made it a part.
    ({ data }) => ({ now: data, isOthers: !mergedInto(data), end }),
    end,
    (answer) => {
      const reason = absence(answer)
      return reason && fact(noteName(note), reason)
    },
  )
