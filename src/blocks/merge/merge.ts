// What belongs to a record that goes (stock, prices, orders under way) passes to another one of its kind.
import { type ChoiceSheetOptions, openChoices } from '#blocks/form'
import { type StateChange, updateState } from '#blocks/list'
import { alert, confirm, html } from '#kit'
import { t } from '#runtime'
import './merge.css'

export interface Merging<T>
  extends Pick<StateChange, 'url' | 'question' | 'yes' | 'no' | 'done'>,
    Pick<ChoiceSheetOptions<T>, 'id' | 'name' | 'title' | 'more'> {
  /** The one that goes. */
  record: T
  /** Its list; the record itself is never offered. */
  records: T[]
  /** Tells records of one name apart. */
  note?: (record: T) => string
  /** Stands above the last question. */
  questionTitle?: string
  /** Names both for the call; `into` is the one that stays. */
  data: (record: T, into: T) => Record<string, unknown>
  /** Stand before and behind the name of the record that goes. */
  tip: [before: string, behind: string]
  nothingChosen: string
  /** Asked first when the chosen one has another name; without it names don't matter. */
  otherName?: { question: string; yes?: string; no?: string }
  /** Said in the place of the choice when there is no other record. */
  onlyOne?: string
  /** A refusal closes the choice, too; otherwise the user can choose another record. */
  closesOnRefusal?: boolean
}

/** Answers whether the record is deleted. */
export async function deleteByMerging<T extends object>(merging: Merging<T>): Promise<boolean> {
  const { record, records, id, onlyOne } = merging
  const others = records.filter((each) => String(id(each)) !== String(id(record)))
  if (others.length || !onlyOne) return chooseAndMerge(merging, others)
  await alert(onlyOne)
  return false
}

function chooseAndMerge<T extends object>(merging: Merging<T>, others: T[]): Promise<boolean> {
  const { record, id, name, note, title, more, tip, data } = merging
  const { nothingChosen, otherName, closesOnRefusal, questionTitle, ...change } = merging
  const fullName = (each: T) => [name(each), note?.(each)].filter(Boolean).join(' ')
  return new Promise((resolve) => {
    const end = (isDeleted: boolean) => {
      close()
      resolve(isDeleted)
    }
    async function take([into]: T[], button: HTMLElement): Promise<void> {
      if (!into) return alert(nothingChosen)
      const about = `${fullName(record)} → ${fullName(into)}`
      if (otherName && name(into)?.trim() !== name(record)?.trim()) {
        const { question, yes: ok, no: cancel } = otherName
        if (!(await confirm([question, about], { title: t('common.msgTitle'), ok, cancel }))) return
      }
      const isDone = await updateState({
        ...change,
        title: questionTitle,
        about,
        data: data(record, into),
        button,
        afterRefusal: () => closesOnRefusal && end(false),
      })
      if (isDone) end(true)
    }
    const close = openChoices({
      title,
      records: others,
      id,
      name,
      note,
      more,
      take,
      tip: html`<p class="merge-tip">${tip[0]}<b class="bad">${name(record)}</b>${tip[1]}</p>`,
      onClose: () => resolve(false),
    })
  })
}
