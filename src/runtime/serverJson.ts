// What the server writes, as all screens read it: how it puts a thing down can differ from call to call, what it means can't.
import { format } from './values'

/** Names of what counts as a number: the keys of records, and what is counted or costs something. An account is a text. */
const NUMBER = /(id|qty|cnt|(^|[^c])count|price|amount)$/i

/** Longer ones are no numbers that could be kept exactly, and "01" is a code. */
const DIGITS = /^-?(0|[1-9]\d{0,14})(\.\d+)?$/

/** Names of dates. A bare `time` is the server's clock, which is reckoned with. */
const DATE = /\w(date|time|month)$/i

/** Rows of reports can have their dates in milliseconds, also as digits; records have them written out. */
const isMilliseconds = (value: unknown, name: string): boolean =>
  DATE.test(name) && /^\d{13}$/.test(String(value))

/** A number may come as its digits. Where `null` stands there is nothing. */
function plain(value: unknown, name = ''): unknown {
  // A payment request is signed, and goes on to WeChat as it came.
  if (name === 'payJson') return value
  if (value === null) return undefined
  if (isMilliseconds(value, name)) return format(new Date(Number(value)), 'yyyy-MM-dd HH:mm:ss')
  if (typeof value === 'string') {
    return NUMBER.test(name) && DIGITS.test(value) ? Number(value) : value
  }
  if (typeof value !== 'object') return value
  if (Array.isArray(value)) return value.map((one) => plain(one))
  // Left out, not undefined: `{ ...known, ...record }` would lose what is known.
  const record: Record<string, unknown> = {}
  for (const [key, one] of Object.entries(value)) {
    if (one !== null) record[key] = plain(one, key)
  }
  return record
}

/** What the server says may be written for a page. Of that its lines are kept; all other markup is text. */
const inLines = (message: string): string => message.replace(/<br\s*\/?>/gi, '\n')

// biome-ignore lint/suspicious/noExplicitAny: as with any JSON, whoever reads it knows what it is
export function parseServerJson(text: string): any {
  const answer = plain(JSON.parse(text)) as { message?: unknown } | undefined
  if (typeof answer?.message === 'string') answer.message = inLines(answer.message)
  return answer
}
