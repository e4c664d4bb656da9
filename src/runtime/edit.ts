// What a form holds: what the server has, and what the user has entered in its place. What is seen and sent, and whether
// there is anything to lose, follow from these.
//
//   edit = enter(edit, { price: '12' })  // typed, chosen or filled in; what is stored anyway isn't entered
//   edit = renew(edit, now)              // loaded again: what was entered stays, the rest is new
import { lastingPart } from './values'

/** Under the names of fields. One that isn't there is as good as an empty one. */
export type Texts = Record<string, string | undefined>

export interface Edit {
  stored: Texts
  /** Only what differs from it; an emptied field has an empty text. */
  typed: Texts
}

export interface EditRules {
  /** Lists, joined by commas, take up what others have added to them and removed. */
  isList?: (name: string) => boolean | undefined
  /** Fields that are only true together, like a city and its province: who changes one has chosen all. */
  together?: string[][]
}

export const unedited = (stored: Texts): Edit => ({ stored, typed: {} })

/** What is seen, and sent. */
export const valuesOf = ({ stored, typed }: Edit): Texts => ({ ...stored, ...typed })

export function enter(edit: Edit, entered: Texts, { together = [] }: EditRules = {}): Edit {
  const { stored } = edit
  const values = { ...valuesOf(edit), ...entered }
  const isChanged = (name: string) => (values[name] ?? '') !== (stored[name] ?? '')
  const names = [
    ...Object.keys(values).filter(isChanged),
    ...together
      .filter((group) => group.some(isChanged))
      .flat()
      .filter((name) => name in values),
  ]
  return { stored, typed: Object.fromEntries(names.map((name) => [name, values[name] ?? ''])) }
}

const itemsIn = (joined = ''): string[] => joined.split(',').filter(Boolean)

const hasItem = (list: string[], item: string): boolean =>
  list.some((each) => lastingPart(each) === lastingPart(item))

/** What was added and removed here is added to and removed from what the server has now. */
function mergeList({ stored, typed }: Edit, name: string, now?: string): string {
  const [mine, theirs, before] = [typed[name], now, stored[name]].map(itemsIn)
  return [
    ...theirs!.filter((item) => hasItem(mine!, item) || !hasItem(before!, item)),
    ...mine!.filter((item) => !hasItem(theirs!, item) && !hasItem(before!, item)),
  ].join(',')
}

export function renew(edit: Edit, now: Texts, rules: EditRules = {}): Edit {
  const mine = { ...edit.typed }
  for (const name of Object.keys(mine)) {
    if (rules.isList?.(name)) mine[name] = mergeList(edit, name, now[name])
  }
  return enter(unedited(now), mine, rules)
}
