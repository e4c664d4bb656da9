// Deliveries that arrive: what is there, with what was read, photographed and noted.

import { FormSheet, noteField } from '#blocks/form'
import { addPhotos, photoRow, takenPhotos } from '#blocks/photos'
import type { ChipReader, ReadingDraft } from '#blocks/reading'
import { qtyToArrive, type WorkOrderInfo } from '#business/workOrders'
import { alert, confirm, html } from '#kit'
import { networkError, save, t, Unsaved } from '#runtime'

interface Arrival {
  orders: Partial<WorkOrderInfo>[]
  reader: ChipReader | undefined
  /** What was read belongs to other orders. */
  isUnread?: boolean
  gps: string
  note: string
  /** What is asked in any case. */
  question?: string
}

/** Saves that deliveries have arrived. Answers how many of their pieces are lost; nothing when it wasn't saved. */
export async function saveArrival(
  arrival: Arrival,
  button: HTMLElement,
  afterRefusal?: () => unknown,
): Promise<number | undefined> {
  const { orders, reader, isUnread, gps, note } = arrival
  const codes = isUnread ? [] : (reader?.codes ?? [])
  const workOrderId = orders.map(({ orderId }) => orderId).join()
  const saved = await save<Record<string, number> | undefined>({
    // What the server doesn't see of the address tells the arrival of one order from that of the next.
    url: `/storage/productChipWashingLog/ajax/checkLostChips#${workOrderId}`,
    button,
    // Pieces that aren't read yet would count as lost.
    check: () => reader?.fault,
    data: async () =>
      (await isAgreed(arrival, codes.length))
        ? {
            workOrderId,
            chipIds: codes.join(),
            imgUrl: takenPhotos().join(),
            gps,
            note,
          }
        : undefined,
    // Each arrival stands in the order's log.
    repeats: 'counts',
    keepLocked: true,
    afterRefusal,
  })
  if (!saved) return undefined
  if (!isUnread) await reader?.clear()
  return Object.values(saved.data ?? {}).reduce((sum, count) => sum + Number(count), 0)
}

/** Without a single piece read nobody has counted, and nothing is lost. */
function isAgreed({ orders, question }: Arrival, read: number): boolean | Promise<boolean> {
  const due = orders.reduce((sum, order) => sum + qtyToArrive(order), 0)
  if (read && read < due) {
    // It can be more: some of what was read may belong to another order.
    return confirm(t('confirmSendWorkOrder.msgMisses', { due, read, lost: due - read }), {
      ok: t('confirmSendWorkOrder.btnConfirm'),
      cancel: t('confirmSendWorkOrder.btnGoOnReading'),
      danger: true,
    })
  }
  return !question || confirm(question, { title: t('common.msgTitle') })
}

interface Draft {
  reading: ReadingDraft | undefined
  note: string
  photos: string[]
}

/** The dialog in which one delivery is confirmed. Its reader starts when it is first opened. */
export function deliverySheet(): {
  open(order: WorkOrderInfo): Promise<void>
} {
  let reader: ChipReader | undefined
  let gps = ''
  let order: WorkOrderInfo
  let unsaved: Unsaved<Draft> | undefined
  const draft = (): Draft | undefined => {
    const kept = { reading: reader?.draft, note: sheet.values.note ?? '', photos: takenPhotos() }
    return kept.reading || kept.note || kept.photos.length ? kept : undefined
  }
  const save = async (button: HTMLElement) => {
    const { note = '' } = sheet.values
    if (reader?.stage.is === 'empty' && !note.trim()) {
      await alert(t('showWorkOrderInfo.msgNoTagAndNote'), { title: t('common.msgTitle') })
      return
    }
    const lost = await saveArrival({ orders: [order], reader, gps, note }, button)
    if (lost === undefined) return
    unsaved?.end()
    await alert(lost ? `${t('common.msgTagLost')}${lost}` : t('showWorkOrderInfo.msgSendSuccess'))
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
    buttons: [{ id: 'btnSaveConfirm', text: t('showWorkOrderInfo.btnSendConfirm'), tap: save }],
  })
  return {
    async open(opened) {
      order = opened
      // Most who look at an order confirm nothing: the reader's script, a fifth of the screen's, is fetched here.
      const part = await import('#blocks/reading').catch(() => undefined)
      if (!part) return alert(networkError())
      sheet.open()
      if (reader) return
      const keep = () => unsaved?.keep()
      reader = new part.ChipReader('deliveryReader', { onChange: keep })
      photoRow('deliveryPhotos', {
        onPosition: (position) => {
          gps = position
        },
      })
      for (const type of ['input', 'change']) sheet.form.addEventListener(type, keep)
      unsaved = new Unsaved(draft)
      const { kept } = unsaved
      if (!kept) return
      sheet.form.querySelector('textarea')!.value = kept.note
      addPhotos(kept.photos)
      reader.restore(kept.reading)
    },
  }
}
