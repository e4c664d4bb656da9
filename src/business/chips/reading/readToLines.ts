// What was read becomes lines, in which people correct what the reader counted.
import type { LineForm } from '#blocks/lineForm'
import type { ReadLine } from './findProducts'
import type { ProductReader } from './productReader'

/** To be called whenever the reader tells of a change. While the server is asked, the lines of the last reading stand. */
export function readToLines<Line extends object>(
  { read, reader }: ProductReader,
  form: LineForm<Line>,
  lineOf: (line: ReadLine) => Line,
): void {
  if (read) form.give(read.lines.map(lineOf), read)
  else if (reader.state === 'empty') form.give([])
}
