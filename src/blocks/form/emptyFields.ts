// Which fields a closed form would hold. A panel that nobody has opened yet still has its fields sent, empty ones too;
// its rows tell their names, so that it needn't be drawn for that while the first records are waited for.
import type { TemplateResult } from '#kit'

const named = new WeakMap<TemplateResult, string[]>()

/** A row whose fields have these names and are empty until somebody fills them in. */
export function startsEmpty(row: TemplateResult, ...names: string[]): TemplateResult {
  named.set(row, names)
  return row
}

/** The names of all fields of some rows; nothing when one of them may hold something, or doesn't tell. */
export function emptyFields(rows: unknown): string[] | undefined {
  if (typeof rows !== 'object' || rows === null) return []
  const names = named.get(rows as TemplateResult)
  if (names) return names
  const { strings = [], values } = rows as Partial<TemplateResult>
  const parts = Array.isArray(rows) ? rows : values
  // Something that is drawn by other means, or a field that is written out.
  if (!parts || strings.some((text) => text.includes('name='))) return undefined
  const all = parts.map(emptyFields)
  return all.every((each) => each !== undefined) ? all.flat() : undefined
}
