// Counted linen is approved once, from the list or from the count itself.
import { alert } from '#kit'
import { fireReloadList, type SaveOptions, save, t } from '#runtime'

/** Answers whether it is approved now. */
export async function approve(
  id: number | string,
  button: HTMLElement,
  afterRefusal: SaveOptions<unknown>['afterRefusal'],
): Promise<boolean> {
  const saved = await save({
    url: '/storage/stgCheckOrderInfo/updateCheckState',
    type: 'get',
    data: { id: [id], checkState: 1 },
    question: t('listStgCheckOrderInfo.msgConfirmSave'),
    button,
    afterRefusal() {
      // Somebody else may have been faster: the list behind still offers it, too.
      fireReloadList()
      afterRefusal?.()
    },
  })
  if (!saved) return false
  fireReloadList()
  await alert(t('listStgCheckOrderInfo.msgApproved'))
  return true
}
