import { dateRangeRow, textRow } from '#blocks/form'
import { given, ListScreen, type ListScreenOptions, type Query } from '#blocks/list'
import { ChipReader, typedCodes } from '#blocks/reading'
import { appRuntime } from '#host'
import { alert, html, nothing } from '#kit'
import { keepWithPage, keptWithPage, t, UrlParam, whenPutAway } from '#runtime'

const READING = 'reading'

interface PieceListOptions<Row>
  extends Pick<
    ListScreenOptions<Row>,
    'url' | 'isWhole' | 'queryTitle' | 'presets' | 'group' | 'row' | 'open' | 'empty' | 'waits'
  > {
  /** What a row is known by. */
  key: (row: Row) => string
  /** The name under which the codes are sent. */
  field: 'chipCode' | 'chipCodes'
  /** The server looks only so many of them up at a time; the user is told that the rest is left out. */
  limit?: number
  /** Codes can be typed, too; those that were read stand there as well. */
  isTyped?: boolean
}

/**
 * A list about pieces of linen. Which ones, says the query alone: those that the address names, or that were read or typed
 * last. The reader adds to what it has read itself, whatever was typed since.
 */
export function pieceList<Row extends object>(options: PieceListOptions<Row>): void {
  const { field, limit = Infinity, isTyped, waits, ...look } = options
  const codesIn = (query: Query) => typedCodes(query[field]).codes

  const list: ListScreen<Row> = new ListScreen<Row>({
    ...look,
    waits,
    // A large pile doesn't fit into an address.
    type: (query) => (String(query[field] ?? '').length > 5000 ? 'post' : 'get'),
    lacks(query) {
      if (query[field]?.trim()) return typedCodes(query[field]).fault
      return waits && t('chipReports.msgNoCodes')
    },
    query: html`${
      isTyped
        ? textRow({ name: field, label: t('chipReports.lblCode'), hint: t('chipReports.hintCode') })
        : nothing
    }
      ${dateRangeRow({ isWhole: true })}`,
    params: ({ startDate, endDate, ...query }) => ({
      ...UrlParam.params(),
      ...given({ startDate, endDate, [field]: codesIn(query).slice(0, limit).join() }),
    }),
    // Not again with each page, nor when the list is only renewed.
    onAnswer: (_answer, _tab, page) => {
      const isAskedAnew = page === 0
      if (isAskedAnew && codesIn(list.held.query).length > limit) {
        alert(t('chipReports.msgLimit', { count: limit }))
      }
    },
  })

  const take = (codes: string[]) => list.held.ask({ [field]: codes.join() })
  if (appRuntime()) {
    const place = document.createElement('div')
    document.querySelector('main')!.prepend(place)
    const reader = new ChipReader(place, { onRead: take, onClear: () => take([]) })
    reader.restore(keptWithPage(READING))
    whenPutAway(() => keepWithPage(READING, reader.draft))
  } else if (waits && isTyped && !list.held.isSearched) list.held.open()
}
