// What a form holds: what the server has, and what the user has entered in its place. What is seen and sent, whether
// there is anything to lose and whether somebody else has changed the same follow from these.
//
//   edit = enter(edit, { price: '12' })  // typed, chosen or filled in; what is stored anyway isn't entered
//   edit = renew(edit, now)              // loaded again: what was entered stays, the rest is new
//   newsIn(edit, now)                    // asked before a save: what others have changed since the user saw it
//   edit = acceptNews(edit, now)         // the user has been told of it, and decides by it from now on
//   edit = hear(edit, 'sent')            // a save reports what becomes of it

import { lastingPart } from './values'

/** Under the names of fields. One that isn't there is as good as an empty one. */
export type Texts = Record<string, string | undefined>

export interface Edit {
  /** As the user has seen it. Where others have changed what is entered here, it is the value before that. */
  stored: Texts
  /** Only what differs from it; an emptied field has an empty text. */
  typed: Texts
  /** What was entered at each try to save it that got no answer: it may be what the server has by now. */
  inDoubt: Texts[]
}

export interface EditRules {
  /** Lists, joined by commas, take up what others have added to them. */
  isList?: (name: string) => boolean | undefined
  /** Fields that are only true together, like a city and its province: who changes one has chosen all. */
  together?: string[][]
}

export const unedited = (stored: Texts): Edit => ({ stored, typed: {}, inDoubt: [] })

/** What is seen, and sent. */
export const valuesOf = ({ stored, typed }: Edit): Texts => ({ ...stored, ...typed })

const isSame = (one?: string, other?: string) => (one ?? '') === (other ?? '')

/** What the server may have in a field, as far as it was sent from here. */
const triesOf = ({ inDoubt }: Edit, name: string): string[] =>
  inDoubt.flatMap((tried) => tried[name] ?? [])

export function enter(edit: Edit, entered: Texts, { together = [] }: EditRules = {}): Edit {
  const values = { ...valuesOf(edit), ...entered }
  // What stood there before isn't stored any more if what was sent is.
  const isChanged = (name: string) =>
    [edit.stored[name], ...triesOf(edit, name)].some((each) => !isSame(values[name], each))
  const names = [
    ...Object.keys(values).filter(isChanged),
    ...together
      .filter((group) => group.some(isChanged))
      .flat()
      .filter((name) => name in values),
  ]
  return { ...edit, typed: Object.fromEntries(names.map((name) => [name, values[name] ?? ''])) }
}

const itemsIn = (joined = ''): string[] => joined.split(',').filter(Boolean)

const hasItem = (list: string[], item: string): boolean =>
  list.some((each) => lastingPart(each) === lastingPart(item))

/** Of a list: what was added and removed here is added to and removed from what the server has now. */
function mergeList(edit: Edit, name: string, now?: string): string {
  const [mine, theirs, stored] = [edit.typed[name], now, edit.stored[name]].map(itemsIn)
  const tries = triesOf(edit, name).map(itemsIn)
  const isOwn = (item: string) => [stored!, ...tries].some((list) => hasItem(list, item))
  // The server may lack it because of a try from here: nobody else has removed it then, and the user wants it again.
  const isGivenBack = (item: string) => tries.some((list) => !hasItem(list, item))
  return [
    ...theirs!.filter((item) => hasItem(mine!, item) || !isOwn(item)),
    ...mine!.filter(
      (item) => !hasItem(theirs!, item) && (!hasItem(stored!, item) || isGivenBack(item)),
    ),
  ].join(',')
}

export function renew(edit: Edit, now: Texts, rules: EditRules = {}): Edit {
  const stored = { ...now }
  const mine = { ...edit.typed }
  for (const name of Object.keys(mine)) {
    if (rules.isList?.(name)) mine[name] = mergeList(edit, name, now[name])
    else if (!isSame(mine[name], now[name])) stored[name] = edit.stored[name]
  }
  return enter({ ...edit, stored, typed: {} }, mine, rules)
}

export const acceptNews = (edit: Edit, now: Texts, rules?: EditRules): Edit =>
  enter({ ...renew(edit, now, rules), stored: now }, {}, rules)

/** The server writes numbers in its own way: 3000.50 comes back as 3000.5. */
const asWritten = (value?: string): string =>
  lastingPart(value).replace(/^(-?\d+(\.\d*[1-9])?)\.?0*$/, '$1')

/** The names of what somebody else has changed; what this form has sent itself is no news. */
export function newsIn(edit: Edit, now: Texts, { isList }: EditRules = {}): string[] {
  const values = valuesOf(edit)
  // The server keeps lists in an order of its own.
  const told = (name: string, value?: string) =>
    isList?.(name) ? itemsIn(lastingPart(value)).sort().join() : asWritten(value)
  // An empty number that was sent comes back as 0.
  const isSentEmpty = (name: string) =>
    edit.inDoubt.length > 0 && !values[name] && now[name] === '0'
  const isNews = (name: string) =>
    !isSentEmpty(name) &&
    ![edit.stored[name], values[name], ...triesOf(edit, name)]
      .map((value) => told(name, value))
      .includes(told(name, now[name]))
  return Object.keys({ ...edit.stored, ...now }).filter(isNews)
}

/** From `sent` on it may be stored, until the server has refused it. */
export function hear(edit: Edit, news: 'sent' | 'refused', rules?: EditRules): Edit {
  const { inDoubt, typed } = edit
  return enter(
    { ...edit, inDoubt: news === 'sent' ? [...inDoubt, typed] : inDoubt.slice(0, -1) },
    {},
    rules,
  )
}
