// Small operations on numbers, dates, lists, records and texts, each with its value first.

/** Of most records: 1 active, 2 stopped, 3 deleted. */
export type RecordState = 1 | 2 | 3

/** A number as text with exactly so many decimals, rounded half up on its absolute value. Every amount is shown by it. */
export function toFixed(value: number, decimals: number): string {
  const factor = 10 ** decimals
  const rounded = Math.floor(Math.abs(value) * factor + 0.5) / factor
  return (value < 0 ? '-' : '') + rounded.toFixed(decimals)
}

/** An amount of money as people read it. Where the server names none, it is nothing. */
export const money = (value: unknown): string => toFixed(Number(value) || 0, 2)

/** Whether an amount of money was typed, perhaps one below zero. */
export const isAmount = (typed = ''): boolean => /^-?\d+(\.\d{1,2})?$/.test(typed)

/** Amounts are added in cents: what a fraction can't hold must not pile up. */
export const addAmounts = (amounts: unknown[]): number =>
  amounts.reduce<number>((sum, amount) => sum + Math.round((Number(amount) || 0) * 100), 0) / 100

/** What people list has the commas of their own keyboard; the server knows one. */
export const withCommas = (list = ''): string => list.trim().replace(/\s*[,，、]\s*/g, ',')

/** The day in a time as the server writes it. */
export const dayIn = (time: unknown): string => String(time ?? '').split(' ')[0]!

/**
 * The server's date texts name local days and moments; the language itself would read a bare day as UTC, and some web
 * views no moment with a space in it.
 */
export function toDate(date: Date | string | number): Date {
  if (typeof date !== 'string' || date.includes('T')) return new Date(date)
  // Milliseconds may come as text.
  return new Date(/^\d{10,}$/.test(date) ? Number(date) : date.replace(/-/g, '/'))
}

/**
 * A date by a pattern: "yyyy-MM-dd HH:mm:ss", "Y-M-d", "M月d日". A doubled letter fills up with zeros,
 * q is the quarter, S the milliseconds; each token counts once, and everything else stays as it is.
 */
export function format(date: Date, pattern: string): string {
  const year = String(date.getFullYear())
  const tokens: [RegExp, number][] = [
    [/M+/, date.getMonth() + 1],
    [/d+/, date.getDate()],
    [/H+/, date.getHours()],
    [/m+/, date.getMinutes()],
    [/s+/, date.getSeconds()],
    [/q+/, Math.floor(date.getMonth() / 3) + 1],
  ]
  return tokens
    .reduce(
      (text, [token, value]) =>
        text.replace(token, (run) => String(value).padStart(run.length > 1 ? 2 : 1, '0')),
      pattern.replace(/y+/, (run) => year.slice(-run.length)).replace('Y', year),
    )
    .replace('S', String(date.getMilliseconds()))
}

export const getFirstDayOfMonth = (): string => format(new Date(), 'yyyy-MM-01')

/** The default for a value that is absent, null or not a number; 0, false and the empty text are values. */
export const empty = <T, D = ''>(value: T, standard = '' as D): NonNullable<T> | D =>
  value === undefined || value === null || Number.isNaN(value)
    ? standard
    : (value as NonNullable<T>)

/** The value itself, or 0 when it is no number. No screen calls this today. */
export const toNumber = <T>(value: T): T | 0 => (Number.isNaN(Number(value)) ? 0 : value)

export const isJson = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' &&
  value !== null &&
  !Array.isArray(value) &&
  !(value instanceof Date) &&
  !(value as { length?: unknown }).length

export const isJsonEmpty = (value: unknown): boolean =>
  !isJson(value) || Object.keys(value).length === 0

export const distinct = <T>(list: readonly T[]): T[] => [...new Set(list)]

/** No screen calls this today. */
export const contains = (list: readonly unknown[], value: unknown): boolean =>
  list.indexOf(value) >= 0

/** Its other name, which no screen uses either. */
export const isInArray = contains

/**
 * Takes the elements from one index to another, both included, out of the list; -1 is the last. Gives the new length. No
 * screen calls this today.
 */
export function remove(list: unknown[], from: number, to = from): number {
  const [first, last] = [from, to].map((index) => (index < 0 ? list.length + index : index))
  const start = Math.max(first!, 0)
  list.splice(start, last! - start + 1)
  return list.length
}

/** A short name for a text, as a signed 32-bit number: windows are called by that of their address. */
export function hashCode(text: string): number {
  let hash = 0
  for (let i = 0; i < text.length; i++) hash = (Math.imul(31, hash) + text.charCodeAt(i)) | 0
  return hash
}

/** A "<" that begins no markup: "below 1 °C". */
const LESS_THAN = /<(?!!--|\/?[a-z][a-z0-9]*(?:\s[^<>]*)?\/?>)/gi

/** Some names and messages come with markup, of which only the text counts. Line breaks stay. */
export function plainText(markup: string | null | undefined): string {
  if (!markup?.includes('<') && !markup?.includes('&')) return markup ?? ''
  const { body } = new DOMParser().parseFromString(markup.replace(LESS_THAN, '&lt;'), 'text/html')
  for (const element of body.querySelectorAll('br, p, div, li')) element.after('\n')
  for (const element of body.querySelectorAll('script, style')) element.remove()
  return body.textContent.trim().replace(/\s*\n\s*/g, '\n')
}

/** What an address says each time anew: who may load it, and until when. */
const PASSING = /[?&][\w-]*(sign|token|expire|until|credential|accesskey|date)[\w-]*=[^&,\s]*/gi

/** A picture's address without that is the same one. */
export const lastingPart = (value: unknown): string =>
  String(value ?? '')
    .replace(/(\.(?:png|jpe?g|gif|webp|bmp))\?[^,]*/gi, '$1')
    .replace(PASSING, '')
