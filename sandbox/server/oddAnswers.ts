// Answers that no screen may stumble over: texts as somebody with bad intentions enters them, and nothing where lists,
// records and texts should be.

type Fields = Record<string, unknown>

/** Codes, dates and numbers steer a screen; people can't write them. */
const isText = (value: unknown): value is string =>
  typeof value === 'string' && !/^[A-Z\d\s_.,:/-]+$/.test(value)

const isRecord = (value: unknown): value is Fields => typeof value === 'object' && value !== null

const mapFields = (record: Fields, change: (value: unknown) => unknown): Fields =>
  Object.fromEntries(Object.entries(record).map(([name, value]) => [name, change(value)]))

/** Puts the next of these in the place of each text, however deep it lies. */
function replaceTexts(value: unknown, next: () => string): unknown {
  if (isText(value)) return next()
  if (Array.isArray(value)) return value.map((one) => replaceTexts(one, next))
  return isRecord(value) ? mapFields(value, (one) => replaceTexts(one, next)) : value
}

function hostile(answer: Fields, origin: string): unknown {
  const beginnings = [
    'Unbreakable'.repeat(12),
    'javascript:hacked=true//.html',
    // Another site, which must not learn who is signed in.
    `${origin.replace(/\/\/[^:]+/, '//elsewhere.localhost')}/static/images/logo.png?`,
  ]
  const markup = `'"><img src=x onerror="hacked = true"> O''Neil & Co`
  let place = 0
  return replaceTexts(answer, () => beginnings[place++ % beginnings.length]! + markup)
}

/** A page of a list is there, but not its rows. Some servers call every answer a success in words, too. */
const absent = (answer: Fields): unknown => ({
  ...mapFields(answer, (value) => {
    if (!isRecord(value)) return value
    return 'entities' in value ? { ...value, entities: null } : null
  }),
  message: answer.message || '操作成功',
})

/** Records are there, with nothing in them but numbers and codes. */
function hollow(answer: Fields): unknown {
  const empty = (record: unknown) =>
    isRecord(record)
      ? mapFields(record, (value) => (isRecord(value) || isText(value) ? null : value))
      : record
  const read = (data: unknown): unknown => {
    if (Array.isArray(data)) return data.map(empty)
    if (isRecord(data) && Array.isArray(data.entities)) {
      return { ...data, entities: data.entities.map(empty) }
    }
    return empty(data)
  }
  return mapFields(answer, read)
}

export const oddAnswers = { hostile, absent, hollow }
