// What was read becomes lines, in which people correct what the reader counted.
import type { LineForm } from '#blocks/lineForm'
import type { ReadLine } from './findProducts'
import type { ProductReader } from './productReader'

/**
 * To be called whenever the reader tells of a change. What was read last takes the place of what was read before, which
 * stands until the server has told; an empty reader has read nothing. `lineUp` makes the lines of it.
 */
export function readToLines<Line extends object>(
  { read, reader }: ProductReader,
  form: LineForm<Line>,
  lineUp: (read: ReadLine[]) => Line[],
): void {
  if (read) form.give(lineUp(read.lines), read)
  else if (reader.stage.is === 'empty') form.give(lineUp([]), [])
}
