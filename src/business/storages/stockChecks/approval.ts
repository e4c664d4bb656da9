// Counted linen is approved once, from the list or from the count itself. Only the platform can take that back.
import { alert } from '#kit'
import { type SaveOptions, save, t } from '#runtime'

type Id = number | string
type How = Pick<SaveOptions<unknown>, 'button' | 'isAsSeen' | 'afterRefusal'>

async function decide(
  decision: How & Pick<SaveOptions<unknown>, 'url' | 'data' | 'question'>,
  done: string,
): Promise<boolean> {
  const saved = await save({ ...decision, type: 'get' })
  if (!saved) return false
  await alert(done)
  return true
}

/** Answers whether it is approved now. */
export const approve = (id: Id, how: How) =>
  decide(
    {
      url: '/storage/stgCheckOrderInfo/updateCheckState',
      data: { id: [id], checkState: 1 },
      question: t('listStgCheckOrderInfo.msgConfirmSave'),
      ...how,
    },
    t('listStgCheckOrderInfo.msgApproved'),
  )

/** Answers whether it waits for an approval again. */
export const withdrawApproval = (id: Id, how: How) =>
  decide(
    {
      url: '/storage/stgCheckOrderInfo/updateCheckStateForSys',
      data: { id, checkState: 0 },
      question: t('listStgCheckOrderInfo.msgConfirmWithdraw'),
      ...how,
    },
    t('listStgCheckOrderInfo.msgWithdrawn'),
  )
