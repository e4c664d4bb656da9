import { dateRangeRow } from '#blocks/form'
import { given, ListScreen, type ListScreenOptions } from '#blocks/list'
import { ChipReader } from '#blocks/reading'
import { alert, html, nothing } from '#kit'
import { isApp, t, UrlParam } from '#runtime'

interface PieceListOptions<Row>
  extends Pick<
    ListScreenOptions<Row>,
    'url' | 'queryTitle' | 'group' | 'row' | 'open' | 'empty' | 'waits'
  > {
  /** The name under which the codes are sent. */
  field: 'chipCode' | 'chipCodes'
  /** The server looks only so many of them up at a time; the user is told that the rest is left out. */
  limit?: number
  /** Codes can be typed, too. */
  isTyped?: boolean
  /** What the list is about from the start. */
  codes?: string[]
}

export class PieceList<Row extends object> {
  /** What the list is about. */
  private codes: string[] = []
  /** Whatever was read last stands here, too, so that one sees what the list is about and can change it. */
  private readonly field = document.createElement('input')

  constructor(private readonly options: PieceListOptions<Row>) {
    const { field, limit = Infinity, isTyped, codes = [], waits, ...look } = options
    this.field.value = codes.join()
    const list: ListScreen<Row> = new ListScreen<Row>({
      ...look,
      waits,
      // A large pile doesn't fit into an address.
      type: (query) => (String(query[field] ?? '').length > 5000 ? 'post' : 'get'),
      lacks: () => {
        this.takeTyped()
        return waits && !this.codes.length ? t('chipReports.msgNoCodes') : undefined
      },
      query: html`${isTyped ? this.fieldRow : nothing} ${dateRangeRow({ isWhole: true })}`,
      params: ({ startDate, endDate }) => ({
        ...UrlParam.params(),
        ...given({ startDate, endDate, [field]: this.codes.slice(0, limit).join() }),
      }),
      onAnswer: (_answer, _tab, page) => {
        if (page === 1 && this.codes.length > limit) {
          alert(t('chipReports.msgLimit', { count: limit }))
        }
      },
    })
    const take = (codes: string[]) => {
      this.codes = []
      this.field.value = codes.join()
      list.reload()
    }
    if (isApp()) {
      const place = document.createElement('div')
      document.querySelector('main')!.prepend(place)
      new ChipReader(place, { takesPart: true, onRead: take, onClear: () => take([]) })
    } else if (waits && isTyped && !this.codes.length) list.openQuery()
  }

  /** A list that has to be about something stays with it when the field is emptied. */
  private takeTyped(): void {
    const codes = this.field.value.split(/[,，\s]+/).filter(Boolean)
    if (codes.length || !this.options.waits) this.codes = codes
    else this.field.value = this.codes.join()
  }

  private get fieldRow() {
    const placeholder = t('chipReports.hintCode')
    Object.assign(this.field, {
      id: 'chipCode',
      name: 'chipCode',
      autocomplete: 'off',
      placeholder,
    })
    return html`<div class="row">
      <label for="chipCode">${t('chipReports.lblCode')}</label>${this.field}
    </div>`
  }
}
