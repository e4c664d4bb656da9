// What the server writes, as all screens read it: how it puts a thing down can differ from call to call, what it means can't.

/** By their names: the keys of records, and what is counted or paid. */
const NUMBER = /(^|[a-z]_?)(id|Id|qty|Qty|cnt|Cnt|count|Count|price|Price|amount|Amount)$/

/** Longer ones are no numbers that could be kept exactly, and "01" is a code. */
const DIGITS = /^-?(0|[1-9]\d{0,14})(\.\d+)?$/

/** A number may come as its digits. Where `null` stands there is nothing. */
const plain = (name: string, value: unknown): unknown => {
  if (value === null) return undefined
  return typeof value === 'string' && NUMBER.test(name) && DIGITS.test(value)
    ? Number(value)
    : value
}

export const parseServerJson = (text: string) => JSON.parse(text, plain)
