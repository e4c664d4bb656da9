// The dialog in which one delivery is confirmed.

import { FormSheet, noteField } from '#blocks/form'
import { addPhotos, photoRow, takenPhotos } from '#blocks/photos'
import type { ChipReader, ReadingDraft } from '#blocks/reading'
import type { WorkOrderInfo } from '#business/workOrders'
import { alert, html, nothing, render } from '#kit'
import { byId, t, Unsaved } from '#runtime'
import { arrivedView, isDescribed, outcome, saveArrival } from './arrival'

/**
 * What is kept of an unfinished confirmation. The position isn't part of it, so a restored draft
 * brings none back.
 */
interface Draft {
  reading: ReadingDraft | undefined
  note: string
  photos: string[]
}

/** Its reader starts when it is first opened. */
export function deliverySheet(): { open(order: WorkOrderInfo): Promise<void> } {
  let reader: ChipReader | undefined
  let gps = ''
  let order: WorkOrderInfo
  let unsaved: Unsaved<Draft> | undefined
  // Nothing while there is no reading, no note and no photo, so an untouched sheet yields no
  // draft. A single photo is enough for one.
  const draft = (): Draft | undefined => {
    const kept = { reading: reader?.draft, note: sheet.values.note ?? '', photos: takenPhotos() }
    return kept.reading || kept.note || kept.photos.length ? kept : undefined
  }
  const show = () => {
    const read = arrivedView([order], reader)
    render(read ? html`<div class="row" id="readQty">${read}</div>` : nothing, byId('deliveryRead'))
  }
  const save = async (button: HTMLElement) => {
    const { note = '' } = sheet.values
    // One chip or a note that isn't blank is enough. Photos alone don't pass, nor does a note of
    // spaces with no chip read.
    const check = () =>
      reader?.codes.length || note.trim() ? undefined : t('showWorkOrderInfo.msgNoTagAndNote')
    const lost = await saveArrival({ orders: [order], reader, gps, note, check }, button)
    // Only undefined stops here and leaves the sheet and its draft as they are. A result of 0 has
    // to go on, so this can't become a test for falsy values.
    if (lost === undefined) return
    unsaved?.end()
    const words = { all: t('showWorkOrderInfo.msgSendSuccess'), missing: t('common.msgTagLost') }
    await alert(outcome(lost, words))
    location.reload()
  }
  const sheet = new FormSheet({
    id: 'dlgSendConfirm',
    title: t('showWorkOrderInfo.btnSendConfirm'),
    fields: html`<div id="deliveryReader"></div>
      <div id="deliveryRead"></div>
      <div class="fields">
        ${noteField({ name: 'note', label: t('showWorkOrderInfo.lblNote') })}
        <div class="field"><span class="label">${t('common.lblImage')}</span><div id="deliveryPhotos"></div></div>
      </div>`,
    buttons: [{ id: 'btnSaveConfirm', text: t('showWorkOrderInfo.btnSendConfirm'), tap: save }],
  })
  return {
    async open(opened) {
      // Set before the first wait, as `show` and `save` read this variable and not the argument.
      order = opened
      // Most who look at an order confirm nothing: the reader's script, a fifth of the screen's, is fetched here.
      const part = await import('#blocks/reading').catch(() => undefined)
      // Without the script the sheet stays closed and `reader` unset, so the next opening tries
      // the import again.
      if (!part) return
      sheet.open()
      // Reader, photo row and listeners are set up once. Later openings only draw what was read
      // against the order now set.
      if (reader) return show()
      // The reader gets this callback before `unsaved` exists: until then a change keeps nothing.
      const keep = () => unsaved?.keep()
      reader = new part.ChipReader('deliveryReader', {
        takesAll: true,
        onRead: show,
        onChange() {
          show()
          keep()
        },
      })
      photoRow('deliveryPhotos', {
        onPosition: (position) => {
          gps = position
        },
      })
      for (const type of ['input', 'change']) sheet.form.addEventListener(type, keep)
      unsaved = new Unsaved(draft, { isLoss: isDescribed })
      const { kept } = unsaved
      if (!kept) return
      // A value set by script fires no input event, so restoring the note doesn't itself run
      // `keep`.
      sheet.form.querySelector('textarea')!.value = kept.note
      addPhotos(kept.photos)
      reader.restore(kept.reading)
    },
  }
}
