// What a screen shows as a file of the server.
import { addToTitleBar, html, icon } from '#kit'
import { json2parameter, t } from '#runtime'
import { downloadFile } from '#runtime/files'
import type { ListScreen } from './listScreen'

/** A button in the title bar. `store` makes the file itself, or answers the address of the server's. */
export function exportButton(store: () => unknown, text = t('common.btnExport')): void {
  const tap = () => {
    const address = store()
    if (typeof address === 'string') downloadFile(address)
  }
  addToTitleBar(
    html`<button
      type="button"
      id="btnExport"
      aria-label=${text}
      @click=${tap}
    >${icon('download')}</button>`,
  )
}

/** The same for a list. */
export const offerExport = <T extends object>(
  list: ListScreen<T>,
  url: string,
  text?: string,
): void => exportButton(() => `${url}?${json2parameter(list.sentForFile)}`, text)
