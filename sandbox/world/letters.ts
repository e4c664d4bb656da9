// Lists are grouped by the first letter of a name's sound.
import { groupBy } from './table'

// The first character of each letter in the order of Chinese sounds. No syllable begins with I, U or V.
const firstOfLetter = Object.entries({
  A: '阿',
  B: '八',
  C: '嚓',
  D: '哒',
  E: '妸',
  F: '发',
  G: '旮',
  H: '哈',
  J: '讥',
  K: '咔',
  L: '垃',
  M: '痳',
  N: '拏',
  O: '噢',
  P: '妑',
  Q: '七',
  R: '呥',
  S: '仨',
  T: '他',
  W: '穵',
  X: '夕',
  Y: '丫',
  Z: '帀',
}).reverse()
const bySound = new Intl.Collator('zh-Hans-CN-u-co-pinyin')

/** The letter under which a name stands; "#" for names that begin with anything else. */
export function initial(name: string): string {
  const first = name.trim().charAt(0).toUpperCase()
  if (/[A-Z]/.test(first)) return first
  if (!/[\u4e00-\u9fff]/.test(first)) return '#'
  return firstOfLetter.find(([, start]) => bySound.compare(first, start) >= 0)?.[0] ?? 'A'
}

/** A map from letter to rows, in the order of the alphabet, with `pinned` rows in a group of their own before it. */
export function byLetter<T>(
  rows: T[],
  letterOf: (row: T) => string,
  pinned: (row: T) => boolean = () => false,
): Record<string, T[]> {
  const groups = groupBy(rows, (row) => (pinned(row) ? '★' : letterOf(row)))
  const order = (letter: string) => (letter === '★' ? '' : letter === '#' ? '~' : letter)
  return Object.fromEntries([...groups].sort(([a], [b]) => (order(a) < order(b) ? -1 : 1)))
}
