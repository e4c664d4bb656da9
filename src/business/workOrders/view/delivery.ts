// Deliveries that arrive: what is there, with what was read, photographed and noted.

import { FormSheet, noteField } from '#blocks/form'
import { photoRow, takenPhotos } from '#blocks/photos'
import type { ChipReader } from '#blocks/reading'
import { alert, html } from '#kit'
import { fireReloadList, networkError, save, t } from '#runtime'

export interface Arrival {
  /** One order, or several joined by commas. */
  workOrderId: string | number
  /** Joined by commas; none when nothing was read. */
  chipIds: string
  imgUrl: string
  gps: string
  note: string
}

/** Saves that deliveries have arrived. Answers how many of their pieces are lost; nothing when it wasn't saved. */
export async function saveArrival(
  arrival: Arrival,
  button: HTMLElement,
  afterRefusal?: () => unknown,
): Promise<number | undefined> {
  const saved = await save<Record<string, number> | undefined>({
    url: '/storage/productChipWashingLog/ajax/checkLostChips',
    button,
    data: { ...arrival },
    keepLocked: true,
    afterRefusal,
  })
  if (!saved) return undefined
  return Object.values(saved.data ?? {}).reduce((sum, count) => sum + Number(count), 0)
}

/** The dialog in which one delivery is confirmed. Its reader starts when it is first opened. */
export function deliverySheet(workOrderId: string): { open(): Promise<void> } {
  let reader: ChipReader | undefined
  let gps = ''
  const confirm = async (button: HTMLElement) => {
    // Pieces that aren't read yet would count as lost.
    if (reader?.fault) return alert(reader.fault)
    const chipIds = reader?.codes.join() ?? ''
    const { note = '' } = sheet.values
    if (!chipIds && !note.trim()) {
      await alert(t('showWorkOrderInfo.msgNoTagAndNote'), { title: t('common.msgTitle') })
      return
    }
    const arrival = { workOrderId, chipIds, note, gps, imgUrl: takenPhotos().join(',') }
    const lost = await saveArrival(arrival, button)
    if (lost === undefined) return
    await reader?.clear()
    await alert(lost ? `${t('common.msgTagLost')}${lost}` : t('showWorkOrderInfo.msgSendSuccess'))
    fireReloadList()
    location.reload()
  }
  const sheet = new FormSheet({
    id: 'dlgSendConfirm',
    title: t('showWorkOrderInfo.btnSendConfirm'),
    fields: html`<div id="deliveryReader"></div>
      <div class="fields">
        ${noteField({ name: 'note', label: t('showWorkOrderInfo.lblNote') })}
        <div class="field"><span class="label">${t('common.lblImage')}</span><div id="deliveryPhotos"></div></div>
      </div>`,
    buttons: [{ id: 'btnSaveConfirm', text: t('showWorkOrderInfo.btnSendConfirm'), tap: confirm }],
  })
  return {
    async open() {
      // Most who look at an order confirm nothing: the reader's script, a fifth of the screen's, is fetched here.
      const part = await import('#blocks/reading').catch(() => undefined)
      if (!part) return alert(networkError())
      sheet.open()
      if (reader) return
      reader = new part.ChipReader('deliveryReader')
      photoRow('deliveryPhotos', {
        onPosition: (position) => {
          gps = position
        },
      })
    },
  }
}
