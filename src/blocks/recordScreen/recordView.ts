// A screen that shows a record: a row for each field of which something is known.
import { recordRow } from '#blocks/record'
import { html, nothing, render, type TemplateResult } from '#kit'
import { drawActions, type RecordAction } from './actions'
import type { Field } from './field'
import { leaveTo } from './leaving'
import { cards, fieldsOn, isSeen, openRecord, type RecordSource } from './opening'
import './recordScreen.css'

interface RecordViewOptions<T> extends RecordSource<T> {
  /** What can be done with the record, for example `deletion`. */
  actions?: RecordAction<T>[]
  /** Stands below the rows, for example a menu of what belongs to the record. */
  below?: (record: T) => unknown
  /** Runs each time the record has been loaded and stands there. */
  shown?: (record: T) => unknown
  /** The same, but only the first time. */
  opened?: (record: T) => unknown
}

export class RecordView<T extends object> {
  private readonly fields: Field<T>[]

  constructor(private readonly options: RecordViewOptions<T>) {
    this.fields = fieldsOn('show', options.fields).filter(
      ({ read, isSection }) => read || isSection,
    )
    // It may be changed on a screen that was opened from here.
    window.addEventListener('reloadList', this.load)
    this.load()
  }

  /** Shows the record as it is now. */
  load = (): Promise<void> => this.show()

  /**
   * The same after the server has refused a change: somebody else may have been faster. When the record is gone, the
   * refusal has said so already, and the way leads back to where it was opened.
   */
  loadOrLeave = (): Promise<void> => this.show(() => leaveTo(undefined))

  private async show(tell?: (message: string) => unknown): Promise<void> {
    const known = await openRecord(this.options, this.load, tell)
    if (!known) return
    const { values, record } = known
    const row = (field: Field<T>) => {
      const { label, read, look } = field
      const value = isSeen(field, values) ? read!(values, record) : nothing
      if (look === 'card') return (value || nothing) as TemplateResult | typeof nothing
      if (look !== 'wide' || !value || value === nothing) return recordRow(label, value)
      return html`<div class="row wide"><span>${label}</span><output>${value}</output></div>`
    }
    const { below } = this.options
    render(
      html`${cards(this.fields, values, row)}${below?.(record)}`,
      document.querySelector('main')!,
    )
    drawActions(this.options.actions, known)
    this.options.shown?.(record)
    this.options.opened?.(record)
    this.options.opened = undefined
  }
}
