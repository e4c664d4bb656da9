// What belongs to a record that goes (stock, prices, orders under way) passes to another one of its kind.
import { asSeen, type Found } from '#blocks/decision'
import { type ChoiceSheetOptions, openChoices } from '#blocks/form'
import { mayBeDone, type StateChange, updateState } from '#blocks/list'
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
  /** Loads its list again, and shows it. Nothing when it can't be loaded, of which the user has been told. */
  reload: () => Promise<T[] | undefined>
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
  const { nothingChosen, otherName, closesOnRefusal, reload, questionTitle, ...change } = merging
  const fullName = (each: T) => [name(each), note?.(each)].filter(Boolean).join(' ')
  const find = (records: T[], one: T) =>
    records.find((each) => String(id(each)) === String(id(one)))
  const isGone = async () => {
    const now = await reload()
    return now !== undefined && !find(now, record)
  }
  return new Promise((resolve) => {
    const end = (isDeleted: boolean) => {
      close()
      resolve(isDeleted)
    }
    /** An earlier try that got no answer may have merged it into another one than is chosen now. */
    async function isMergedInto(other: T): Promise<boolean> {
      if (!(await isGone())) return false
      await alert(t('merge.msgMerged', { record: name(record), into: name(other) }))
      return true
    }
    /** Both as they are by now. If one isn't what was chosen, the choice closes: the list behind it is up to date. */
    async function lookAgain(into: T): Promise<Found<T>[] | undefined> {
      const now = await reload()
      return (
        now &&
        [record, into].map((each) => {
          const found = find(now, each)
          const over = t('decision.txtGone', { name: fullName(each) })
          // An own try would have taken the other one.
          const isOthers = each === into
          return { ...(found ? { now: found } : { over }), isOthers, end: () => end(false) }
        })
      )
    }
    async function take([into]: T[], button: HTMLElement): Promise<void> {
      if (!into) return alert(nothingChosen)
      const other = others.find(
        (each) => each !== into && mayBeDone({ ...change, data: data(record, each) }),
      )
      if (other && (await isMergedInto(other))) return end(true)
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
        isAsSeen: asSeen(
          () => [record, into],
          (each) => ({ content: [[t('merge.lblName'), fullName(each)]] }),
          () => lookAgain(into),
        ),
        afterRefusal: () => closesOnRefusal && end(false),
        // Nobody could tell by which of the tries.
        isDone: other ? undefined : isGone,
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
