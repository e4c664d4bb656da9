// How values travel in an address or in the body of a request.

export const isJsonType = (contentType = ''): boolean => /application\/json/i.test(contentType)

/** "a=1". What has no text of its own is a mistake of the screen, which the server would read as "[object Object]". */
export function pair(name: string, value: unknown): string {
  if (/object|function/.test(typeof value) && value)
    throw new TypeError(`${name} can't be sent as a text`)
  return `${encodeURIComponent(name)}=${encodeURIComponent(String(value ?? ''))}`
}

const isRecord = (value: unknown): value is object => {
  if (typeof value !== 'object' || !value) return false
  const kind = Object.getPrototypeOf(value)
  // Also one that a picker has made in its own frame.
  return !kind || !Object.getPrototypeOf(kind)
}

/**
 * A record as the fields of a form. A list repeats its name with "[]"; records within are told by points, and rows by
 * their place: "cus.name=…", "detailList[0].qty=…".
 */
export function formText(record: object): string {
  const pairs: string[] = []
  const add = (name: string, value: unknown): void => {
    if (value === undefined) return
    if (Array.isArray(value)) {
      const repeated = name.endsWith('[]') ? name : `${name}[]`
      value.forEach((one, index) => {
        if (isRecord(one)) add(`${name}[${index}]`, one)
        else pairs.push(pair(repeated, one))
      })
    } else if (isRecord(value)) {
      for (const [key, one] of Object.entries(value)) add(`${name}.${key}`, one)
    } else {
      pairs.push(pair(name, value))
    }
  }
  for (const [name, value] of Object.entries(record)) add(name, value)
  return pairs.join('&')
}

/** "a=1&b=2" of a record; absent values are left out, lists give their plain name several times. */
export const json2parameter = (record: object): string =>
  Object.entries(record)
    .filter(([, value]) => value !== undefined && value !== null)
    .flatMap(([name, value]) => [value].flat().map((one) => pair(name, one)))
    .join('&')

/** The same fields with others in their place, or behind them. */
export const replaceFields = (text: string, fields: object): string =>
  [
    ...text
      .split('&')
      .filter((each) => each && !(decodeURIComponent(each.split('=')[0]!) in fields)),
    ...[json2parameter(fields)].filter(Boolean),
  ].join('&')
