import { html, type TemplateResult, toast } from '#kit'
import { isCode, load, t } from '#runtime'

interface PinOptions {
  /** The call that pins a record to the top of the user's lists, and what names the record there. */
  url: string
  data: Record<string, unknown>
  onChange: () => void
}

/** The button behind a row that pins its record to the top of the list, or lets it go. */
export function pinButton(
  record: { topState?: number | string },
  { url, data, onChange }: PinOptions,
): TemplateResult {
  const isPinned = isCode(record.topState, 1)
  const text = isPinned ? t('getCustomer.btnCancelTop') : t('getCustomer.btnSetTop')
  const pin = async () => {
    if (!(await load(url, { ...data, topState: isPinned ? 0 : 1 }, { type: 'post' }))) return
    toast(text + t('getCustomer.txtSuccess'), 'success')
    onChange()
  }
  return html`<button type="button" @click=${pin}>${text}</button>`
}
