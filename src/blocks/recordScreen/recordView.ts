// A screen that shows a record: a row for each field of which something is known.
import { asSeen, type Facts } from '#blocks/decision'
import { recordRow } from '#blocks/record'
import { alert, html, nothing, render, type TemplateResult } from '#kit'
import { type Answer, goBack, type IsAsSeen, type Tell } from '#runtime'
import { drawActions, type RecordAction } from './actions'
import type { Field } from './field'
import { cards, fieldsOn, isVisible, latestAnswer, openRecord, type RecordSource } from './opening'
import './recordScreen.css'

interface RecordViewOptions<T> extends RecordSource<T> {
  /** What can be done with the record, for example `deletion`. */
  actions?: RecordAction<T>[]
  /** The counts and sums to which somebody agrees who approves or signs it: for `isAsSeen`. */
  agreedTo?: (record: T) => Facts
  /** Stands below the rows, for example a menu of what belongs to the record. */
  below?: (record: T) => unknown
  /** Runs each time the record has been loaded and stands there. */
  shown?: (record: T) => unknown
  /** The same, but only the first time. */
  opened?: (record: T) => unknown
}

export class RecordView<T extends object> {
  private readonly fields: Field<T>[]
  /** As it stands on the screen. */
  private shown!: T

  constructor(private readonly options: RecordViewOptions<T>) {
    this.fields = fieldsOn('show', options.fields).filter(
      ({ read, isSection }) => read || isSection,
    )
    // It may be changed on a screen that was opened from here.
    window.addEventListener('reloadList', this.load)
    this.load()
  }

  /** Shows the record as it is now. */
  load = async (): Promise<void> => {
    await this.show()
  }

  /**
   * The same after the server has refused a change: somebody else may have been faster. When the record is gone, the
   * refusal has said so already, and the way leads back to where it was opened.
   */
  loadOrLeave = async (): Promise<void> => {
    await this.show((message, isGone) => (isGone ? goBack() : alert(message)))
  }

  /** For a `save` by which somebody agrees to what the record says. */
  isAsSeen: IsAsSeen = asSeen(
    () => this.options.agreedTo?.(this.shown) ?? [],
    async () => {
      const answer = await latestAnswer(this.options)
      if (answer) await this.show(undefined, answer)
    },
  )

  private async show(tell?: Tell, answer?: Answer): Promise<void> {
    const source = { ...this.options, fields: this.fields }
    const known = await openRecord(source, this.load, tell, answer)
    if (!known) return
    const { values, record } = known
    this.shown = record
    const row = (field: Field<T>) => {
      const { label, read, look } = field
      const value = isVisible(field, values) ? read!(values, record) : nothing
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
