// A table of counts, a row for each kind of linen.
import { type Column, lineTable } from '#blocks/record'
import { html, nothing, render, setTitle, stateBox, type TemplateResult } from '#kit'
import { loadList, rowsOf, t, UrlParam } from '#runtime'
import './inventory.css'

export const nameColumn = <T>(value: (row: T) => string): Column<T> => ({
  title: t('common.thProduct'),
  value: (row) => html`<b>${value(row)}</b>`,
})

interface CountOptions {
  /** How much there is: what most people came to see. */
  isStock?: boolean
  /** Adds up the rows below them. */
  sum?: boolean
}

export const countColumn = <T>(
  title: string,
  value: (row: T) => unknown,
  { isStock, sum }: CountOptions = {},
): Column<T> => ({ title, value, kind: 'count', sum, numberCss: isStock ? 'bad' : '' })

export const countTable = <T>(rows: T[], columns: Column<T>[]): TemplateResult =>
  html`<section class="card counts">
    ${lineTable(rows, columns)}${rows.length ? nothing : stateBox('empty')}
  </section>`

/** A whole screen, named after the storage that the server counts. */
export function showInventory<T>(url: string, columns: Column<T>[]): void {
  const main = document.querySelector('main')!
  const { storageId } = UrlParam.texts()
  const load = async () => {
    const answer = await loadList<T>(main, url, storageId ? { storageId } : {}, load)
    if (!answer) return
    const { storageName = '' } = answer.extra?.storageInfo ?? {}
    setTitle(t('storageProductInventory.pageTitle'), storageName ?? '')
    render(countTable(rowsOf(answer.data), columns), main)
  }
  window.addEventListener('reloadList', load)
  load()
}
