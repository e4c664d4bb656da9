// What a form holds: what the server has, and what the user has entered in its place. What is seen and sent, whether
// there is anything to lose and whether somebody else has changed the same follow from these.
//
//   edit = enter(edit, { price: '12' })  // typed, chosen or filled in; what is stored anyway isn't entered
//   edit = renew(edit, now)              // loaded again: what was entered stays, the rest is new
//   newsIn(edit, now)                    // asked before a save: what would be overwritten unseen

/** Under the names of fields. One that isn't there is as good as an empty one. */
export type Texts = Record<string, string | undefined>

export interface Edit {
  /** As the user has seen it. Where others have changed what is entered here, it is the value before that. */
  stored: Texts
  /** Only what differs from it; an emptied field has an empty text. */
  typed: Texts
  /** What went out, and may be stored without our hearing of it. */
  sent: Texts
}

export interface EditRules {
  /** Lists take up what others have added: `former` is the server's value before. */
  merge?: (name: string) => ((mine: string, now: string, former?: string) => string) | undefined
  /** Fields that are only true together, like a city and its province: who changes one has chosen all. */
  together?: string[][]
}

export const unedited = (stored: Texts): Edit => ({ stored, typed: {}, sent: {} })

/** What is seen, and sent. */
export const valuesOf = ({ stored, typed }: Edit): Texts => ({ ...stored, ...typed })

const isSame = (one?: string, other?: string) => (one ?? '') === (other ?? '')

export function enter(edit: Edit, entered: Texts, { together = [] }: EditRules = {}): Edit {
  const { stored, sent } = edit
  const values = { ...valuesOf(edit), ...entered }
  // What stood there before isn't stored any more if what was sent is.
  const isChanged = (name: string) =>
    !isSame(values[name], stored[name]) || !isSame(values[name], sent[name] ?? stored[name])
  const names = [
    ...Object.keys(values).filter(isChanged),
    ...together.filter((group) => group.some(isChanged)).flat(),
  ]
  return { ...edit, typed: Object.fromEntries(names.map((name) => [name, values[name] ?? ''])) }
}

/** `isTold`: the user has been told what `newsIn` has found, and decides by it from now on. */
export function renew(edit: Edit, now: Texts, rules: EditRules = {}, isTold = false): Edit {
  const stored = { ...now }
  const mine = { ...edit.typed }
  for (const [name, text = ''] of Object.entries(mine)) {
    const merge = rules.merge?.(name)
    if (merge) mine[name] = merge(text, now[name] ?? '', edit.stored[name])
    else if (!isTold && !isSame(text, now[name])) stored[name] = edit.stored[name]
  }
  return enter({ ...edit, stored, typed: {} }, mine, rules)
}

/** The names of what somebody else has changed; what this form has sent itself is no news. */
export function newsIn(edit: Edit, now: Texts): string[] {
  const values = valuesOf(edit)
  const isNews = (name: string) =>
    !isSame(now[name], edit.stored[name]) &&
    !isSame(now[name], values[name]) &&
    edit.sent[name] !== (now[name] ?? '')
  return Object.keys({ ...edit.stored, ...now }).filter(isNews)
}
