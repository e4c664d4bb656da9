// A screen that shows a record: a row for each field of which something is known.
import { asSeen, type Basis, type DecidedBy } from '#blocks/decision'
import { recordRow } from '#blocks/record'
import { alert, html, nothing, render, type TemplateResult } from '#kit'
import { goBack, type IsAsSeen, type Tell } from '#runtime'
import { drawActions, type RecordAction } from './actions'
import type { Field } from './field'
import {
  cards,
  fieldsOn,
  isVisible,
  type OpenedRecord,
  openRecord,
  type RecordSource,
} from './opening'
import './recordScreen.css'

interface RecordViewOptions<T> extends RecordSource<T> {
  /** What can be done with the record, for example `deletion`. */
  actions?: RecordAction<T>[]
  /** What somebody decides by who does something with the record, besides what stands there as text: its lines. */
  decidedBy?: (record: T) => Basis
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
  private shown!: OpenedRecord<T>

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

  private seen: DecidedBy<OpenedRecord<T>> = ({ values, record }) => {
    const basis = (isProgress: boolean) =>
      this.fields
        .filter(
          (field) =>
            field.label && Boolean(field.isProgress) === isProgress && isVisible(field, values),
        )
        .map(({ name, label, read, inWords }): Basis[number] => {
          if (inWords) return [label, name && values[name], inWords(values)]
          const shown = read?.(values, record)
          const isText = ['string', 'number'].includes(typeof shown)
          return [label, isText ? shown : name && values[name]]
        })
    const lines = this.options.decidedBy?.(record) ?? []
    return { content: [...basis(false), ...lines], progress: basis(true) }
  }

  /** For a `save` that decides something about the record. What the server refuses here may have passed a moment later. */
  isAsSeen: IsAsSeen = asSeen(
    () => [this.shown],
    this.seen,
    async () => {
      let over: string | undefined
      const known = await this.show((message, isGone) => {
        if (!isGone) return alert(message)
        over = message
      })
      if (over !== undefined) return [{ over, isRefused: true, end: this.loadOrLeave }]
      return known && [{ now: known }]
    },
  )

  private async show(tell?: Tell): Promise<OpenedRecord<T> | undefined> {
    const known = await openRecord(this.options, this.load, tell)
    if (!known) return undefined
    this.shown = known
    const { values, record } = known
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
    drawActions(this.options.actions, { ...known, isAsSeen: this.isAsSeen })
    this.options.shown?.(record)
    this.options.opened?.(record)
    this.options.opened = undefined
    return known
  }
}
