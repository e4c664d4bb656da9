// What a screen shows as a file of the server.
import { addToTitleBar, html, icon } from '#kit'
import { json2parameter, t } from '#runtime'
import { downloadFile } from '#runtime/files'
import type { ListScreen } from './listScreen'

/** A button in the title bar; `address` says what the file holds at the moment of the tap. */
export const exportButton = (address: () => string, text = t('common.btnExport')): void =>
  addToTitleBar(
    html`<button
      type="button"
      id="btnExport"
      aria-label=${text}
      @click=${() => downloadFile(address())}
    >${icon('download')}</button>`,
  )

/** The same for a list: the file holds what it is asked for. */
export const offerExport = <T extends object>(
  list: ListScreen<T>,
  url: string,
  text?: string,
): void => exportButton(() => `${url}?${json2parameter(list.asked)}`, text)
