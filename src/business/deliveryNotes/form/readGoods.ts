// Linen is read by its chips and becomes lines of a delivery note, in which people correct what goes out.
import type { LineForm } from '#blocks/lineForm'
import { ReadingPart } from '#blocks/reading'
import { type Field, part } from '#blocks/recordScreen'
import {
  isKnown,
  lineList,
  lineText,
  ProductReader,
  type ProductReaderOptions,
  type ReadLine,
  readToLines,
} from '#business/chips/reading'
import type { NoteForm } from './noteForm'

export interface ReadGoodsOptions<Line extends object>
  extends Omit<ProductReaderOptions, 'onChange'> {
  lines: LineForm<Line>
  /** The lines as they stand after a reading of these products; of none when the reader is empty. */
  lineUp: (read: ReadLine[]) => Line[]
  /** Whether anything goes out; any line will do unless told otherwise. */
  hasGoods?: (lines: Line[]) => boolean
  /** Said when nothing does. */
  noGoods: string
  /** What else is to be there before what was read is looked at: why it can't go out yet. */
  lacks?: () => string | undefined
  /** Said when some of what was read isn't known as a product. */
  unknownGoods: string
  /** Of the button that books such pieces in. */
  bookInText: string
}

export class ReadGoods<Line extends object> {
  private products: ProductReader | undefined

  constructor(private readonly options: ReadGoodsOptions<Line>) {}

  get lines(): LineForm<Line> {
    return this.options.lines
  }

  /** The reader, then the lines. */
  get fields(): Field<NoteForm>[] {
    const reading = new ReadingPart<ProductReader>({
      make: (place, changed) => {
        const onChange = () => {
          const lineUp = (read: ReadLine[]) => this.options.lineUp(read.filter(isKnown))
          if (this.products) readToLines(this.products, this.lines, lineUp)
          changed()
        }
        this.products = new ProductReader(place, { ...this.options, onChange })
        return this.products
      },
      check: () => this.fault,
      comesFirst: true,
      fields: ({ reader }) => ({ chipIds: reader.codes.join() }),
      view: () => lineList(this.unknown.map(this.unknownLine)),
    })
    return [part(reading), part(this.lines)]
  }

  /** After something else than the chips has changed what is known of them. */
  lookUp = (): unknown => this.products?.lookUp()

  private get unknown(): ReadLine[] {
    return this.products?.lines.filter((line) => !isKnown(line)) ?? []
  }

  private get fault(): string | undefined {
    const { unknownGoods, noGoods, lacks, hasGoods = ({ length }) => length > 0 } = this.options
    const { length: unknown } = this.unknown
    if (!unknown && !hasGoods(this.lines.lines)) return noGoods
    return lacks?.() ?? (unknown ? unknownGoods : undefined)
  }

  private unknownLine = (line: ReadLine) => ({
    text: lineText(line, this.unknown),
    isKnown: false,
    action: this.products?.read?.unbooked.length
      ? {
          text: this.options.bookInText,
          tap: (button: HTMLElement) => this.products!.bookIn(button),
        }
      : undefined,
  })
}
