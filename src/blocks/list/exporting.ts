// The records of a list as a file of the server.
import { addToTitleBar, html, icon } from '#kit'
import { json2parameter, t } from '#runtime'
import { downloadFile } from '#runtime/files'
import type { ListScreen } from './listScreen'

/** A button in the title bar; the file holds what the list is asked for. */
export function offerExport<T extends object>(
  list: ListScreen<T>,
  url: string,
  text = t('common.btnExport'),
): void {
  const fetchFile = () => downloadFile(`${url}?${json2parameter(list.asked)}`)
  addToTitleBar(
    html`<button type="button" id="btnExport" aria-label=${text} @click=${fetchFile}>${icon('download')}</button>`,
  )
}
