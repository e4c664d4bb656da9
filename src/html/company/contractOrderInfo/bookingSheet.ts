// The form in which goods of a delivery note are booked in: into which storage, and what is remarked.
import { chosenRow, FormSheet, fieldValue, noteField, pickInto } from '#blocks/form'
import { alert, html, type TemplateResult } from '#kit'
import { type SaveOptions, save, t, UrlParam } from '#runtime'

const text = (key: string) => t(`receivedNote.${key}`)

interface BookingOptions
  extends Pick<SaveOptions<unknown>, 'url' | 'check' | 'question' | 'holds'> {
  title: string
  /** Stands between the storage and the remark. */
  content?: TemplateResult
  /** What is sent of it. */
  fields?: () => object
  /** It is booked in. */
  done?: () => unknown
  /** Shows the note as it is now. */
  show: () => unknown
}

export function bookingSheet(options: BookingOptions): FormSheet {
  const { title, url, check, question, content, fields, show } = options
  const storage = { key: 'storageId', name: 'storageName' }
  const chooseStorage = () => pickInto('storage', storage)

  async function book(button: HTMLElement): Promise<unknown> {
    const { storageId, note } = sheet.values
    if (!storageId) {
      await alert(text('msgNoStorage'))
      return chooseStorage()
    }
    const saved = await save({
      url,
      button,
      holds: options.holds,
      check,
      question,
      data() {
        const storageName = fieldValue(storage.name)
        const contractOrderId = UrlParam.param('id')
        return { storageId, storageName, note, contractOrderId, ...fields?.() }
      },
      // Somebody else may have been faster.
      afterRefusal: show,
    })
    if (!saved) return
    await options.done?.()
    sheet.form.querySelector('textarea')!.value = ''
    sheet.close()
    await alert(saved.message || t('common.msgSaveSuccess'))
    return show()
  }

  const sheet: FormSheet = new FormSheet({
    id: url.split('/').pop(),
    title,
    fields: html`${chosenRow({ ...storage, label: text('lblStorage'), open: chooseStorage, isRequired: true })}
      ${content}
      <div class="fields">${noteField({ name: 'note', label: t('common.lblNote') })}</div>`,
    buttons: [{ text: text('btnBookIn'), id: 'btnBookIn', tap: book }],
  })
  return sheet
}
