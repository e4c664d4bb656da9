// What belongs to a record that goes (stock, prices, orders under way) passes to another one of its kind.
import { type StateChange, updateState } from '#blocks/list'
import { alert, confirm, html, nothing, openSheet, render, type TemplateResult } from '#kit'
import { t } from '#runtime'
import './merge.css'

export interface Merging<T>
  extends Pick<StateChange, 'url' | 'question' | 'yes' | 'no' | 'done' | 'recover'> {
  /** The one that goes. */
  record: T
  /** Its list; the record itself is never offered. */
  records: T[]
  id: (record: T) => unknown
  name: (record: T) => string
  /** What a choice shows besides its name. */
  note?: (record: T) => string
  /** Names both for the call; `into` is the one that stays. */
  data: (record: T, into: T) => Record<string, unknown>
  title: string
  /** Stand before and behind the name of the record that goes. */
  tip: [before: string, behind: string]
  nothingChosen: string
  /** Asked first when the chosen one has another name; without it names don't matter. */
  otherName?: { question: string; yes?: string; no?: string }
  /** Said in the place of the choice when there is no other record. */
  onlyOne?: string
  /** Stands below the choices, for example a way to a new record. */
  more?: TemplateResult
  /** A refusal closes the choice, too; otherwise the user can choose another record. */
  closesOnRefusal?: boolean
}

/** A list is searched when it is longer than a look. */
const SEARCHED_FROM = 13

/** Answers whether the record is deleted. */
export async function deleteByMerging<T>(merging: Merging<T>): Promise<boolean> {
  const { record, records, id, onlyOne } = merging
  const others = records.filter((each) => String(id(each)) !== String(id(record)))
  if (others.length || !onlyOne) return chooseAndMerge(merging, others)
  await alert(onlyOne)
  return false
}

function chooseAndMerge<T>(merging: Merging<T>, others: T[]): Promise<boolean> {
  const { record, id, note, data, title, tip, nothingChosen, otherName } = merging
  const name = (one: T) => merging.name(one) ?? ''
  const { more = nothing, closesOnRefusal, ...change } = merging
  let chosen: T | undefined
  let words = ''
  let isMerging = false

  return new Promise((resolve) => {
    const end = (isDeleted: boolean) => {
      sheet.close()
      resolve(isDeleted)
    }

    async function merge({ currentTarget }: Event): Promise<void> {
      const button = currentTarget as HTMLElement
      if (!chosen) return alert(nothingChosen)
      if (otherName && name(chosen).trim() !== name(record).trim()) {
        const { question, yes: ok, no: cancel } = otherName
        const isSure = await confirm(question, { title: t('common.msgTitle'), ok, cancel })
        if (!isSure) return
      }
      isMerging = true
      const afterRefusal = () => closesOnRefusal && end(false)
      const isDone = await updateState({
        ...change,
        data: data(record, chosen),
        button,
        afterRefusal,
      })
      isMerging = false
      if (isDone) end(true)
    }

    const choice = (other: T) =>
      html`<label class="list-item" ?hidden=${!name(other).toLowerCase().includes(words)}>
        <input
          type="radio"
          name="mergeInto"
          value=${String(id(other))}
          @change=${() => {
            chosen = other
          }}
        />
        <span class="grow">${name(other)}<p>${note?.(other)}</p></span>
      </label>`
    const search = html`<div class="search-bar">
      <input
        type="search"
        placeholder=${t('kit.search')}
        @input=${({ target }: Event) => {
          words = (target as HTMLInputElement).value.trim().toLowerCase()
          draw()
        }}
      />
    </div>`
    const draw = () =>
      render(
        html`<p class="merge-tip">${tip[0]}<b class="bad">${name(record)}</b>${tip[1]}</p>
          ${others.length < SEARCHED_FROM ? nothing : search}
          <div class="choices">${others.map(choice)}</div>
          ${more}
          <div class="actions">
            <button type="button" class="btn btn-primary" id="btnMerge" @click=${merge}>
              ${t('common.btnOK')}
            </button>
          </div>`,
        sheet.element,
      )
    // How a merge goes has to be learnt by whoever began it.
    const onClose = () => (isMerging ? false : resolve(false))
    const sheet = openSheet(html``, { title, onClose })
    draw()
  })
}
