// What a field that is typed in suggests, right beneath it.
import { html, nothing, render, type TemplateResult } from '#kit'
import { wait } from '#runtime'
import type { Field, OpenForm } from './field'
import './suggesting.css'

/** How many characters are a word, and how long nothing must have been typed after them. */
export interface Patience {
  from?: number
  pause?: number
}

interface SuggestionsOptions<T, R> extends Patience {
  /** What goes with a word, or what to say in its place. `again` searches once more, as long as the box is there. */
  find: (
    word: string,
    form: OpenForm<T>,
    again: () => unknown,
  ) => Promise<R[] | string | TemplateResult>
  /** A button; a tap on it takes the record. */
  row: (record: R, take: () => unknown) => TemplateResult
  take: (record: R, form: OpenForm<T>) => unknown
  /** Stands there while it is searched, where that can take a while. */
  waits?: string
}

export class Suggestions<T, R> {
  readonly box = document.createElement('div')
  private searches = 0
  /** What the box stands for, or is about to. */
  private word = ''

  constructor(private readonly options: SuggestionsOptions<T, R>) {
    this.box.className = 'suggestions'
    // It can lie over the next field, to which the keyboard leads as well.
    const leave = (event: Event) => {
      const path = event.composedPath()
      const isOver = (each: EventTarget) => each instanceof Element && each.matches('.layer')
      // Whoever answers a dialog comes back to the field.
      if (path.find(isOver) !== (this.box.closest('.layer') ?? undefined)) return
      const field = this.box.parentElement?.querySelector('input')
      if (field && path.includes(field)) return
      // Its buttons say themselves what becomes of it, and keep the focus until they have heard the tap.
      const isButton = (event.target as Element).closest('button')
      if (path.includes(this.box) && (isButton || event.type === 'focusin')) return
      this.close()
    }
    document.addEventListener('click', leave)
    document.addEventListener('focusin', leave)
  }

  /** Of several searches under way only the last one counts. */
  async search(typed: string, form: OpenForm<T>): Promise<void> {
    const word = typed.trim()
    // A tap in here leaves the field, which loses its blanks and tells of it. What is tapped has to stay until then.
    if (word && word === this.word) return
    this.word = word
    const search = ++this.searches
    const { find, row, waits, from = 1, pause = 0 } = this.options
    if (pause) await wait(pause)
    if (search !== this.searches) return
    const isWord = word.length >= from
    if (isWord && waits) this.say(waits)
    const again = () => {
      // The field may have been left meanwhile.
      if (this.word !== word) return
      this.word = ''
      this.search(word, form)
    }
    const found = isWord ? await find(word, form, again) : []
    if (search !== this.searches) return
    const take = (record: R) => () => {
      this.close()
      this.options.take(record, form)
    }
    if (!Array.isArray(found)) this.say(found)
    else this.show(found.length ? html`${found.map((each) => row(each, take(each)))}` : nothing)
  }

  /** What is still being searched for comes too late then. */
  private close(): void {
    this.searches++
    this.word = ''
    this.show(nothing)
  }

  private say(text: string | TemplateResult): void {
    this.show(html`<div class="state-box">${text}</div>`)
  }

  private show(content: TemplateResult | typeof nothing): void {
    render(content, this.box)
    // It can be longer than what is left of the card beneath its field.
    this.box.closest('.card')?.classList.toggle('has-suggestions', content !== nothing)
  }
}

interface SuggestingOptions<T> {
  /** Where it is searched for what was typed, if not always in the field's own suggestions. */
  // biome-ignore lint/suspicious/noExplicitAny: which records they suggest is their own business
  asks?: (form: OpenForm<T>) => Suggestions<T, any>
}

export function suggesting<T, R>(
  field: Field<T>,
  own: Suggestions<T, R>,
  { asks = () => own }: SuggestingOptions<T> = {},
): Field<T> {
  return {
    ...field,
    input: (control) => {
      const { form } = control
      const type = (event: Event) => {
        // Half-entered letters of an input method are no word.
        if ((event as InputEvent).isComposing) return
        asks(form).search((event.target as HTMLInputElement).value, form)
      }
      return html`<span @input=${type} @compositionend=${type}>
        ${field.input!(control)}${own.box}
      </span>`
    },
  }
}
