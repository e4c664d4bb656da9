// Linen that is read by its chips, from the reader to the lines of products that it stands for. Pieces that are in no
// storage can be booked in, and pieces that were registered as a wrong product can be moved to another.
//
// A screen's own lines, such as those added by hand, stand beside these: a reading never touches them.

import { pick } from '#blocks/form'
import { ChipReader, type ChipReaderOptions, type ReadingDraft } from '#blocks/reading'
import { type ComProductId, nameAmong, type SysProductId } from '#business/products'
import { confirm } from '#kit'
import { endDoubts, type Held, isButtonEnabled, save, t } from '#runtime'
import { type FindOptions, findProducts, type ReadLine, type ReadProducts } from './findProducts'

export interface ProductReaderOptions
  extends Pick<
      ChipReaderOptions,
      'device' | 'takesAll' | 'onBeforeRead' | 'noNames' | 'faultyText' | 'onClear'
    >,
    FindOptions {
  /** What was read, or what is known of it, has changed. */
  onChange: () => void
  /** Said when something was read and the server knows no products for it. */
  noProducts: string
  /** Why what was read can't be used at all: it is cleared then, here and in the reader. */
  refuse?: (read: ReadProducts) => string | undefined
  /** What the user should know of what was read; nothing where there is nothing to say. */
  warn?: (read: ReadProducts) => (string | undefined)[]
}

/** A choice of the product picker, with the ids that it is known by. */
interface ChosenProduct {
  productName: string
  spec?: string
  color?: string
  refProductId: ComProductId | ''
  refSysProductId: SysProductId | ''
}

export const pickProduct = async (params?: Record<string, unknown>): Promise<ChosenProduct> =>
  (await pick('product', { params }))[0]

/** What the user says that linen is. */
export interface KnownAs {
  productId: ComProductId | ''
  /** The template of the product. */
  sysProductId: SysProductId | ''
  productName: string
}

interface ProductDraft extends ReadingDraft {
  named?: KnownAs
}

export class ProductReader implements Held {
  readonly reader: ChipReader<ReadProducts>
  private naming: { codes: string[]; as: KnownAs } | undefined

  constructor(
    place: HTMLElement | string,
    private readonly options: ProductReaderOptions,
  ) {
    const onChange = () => this.reader && options.onChange()
    this.reader = new ChipReader<ReadProducts>(place, {
      ...options,
      onRead: onChange,
      lookUp: (codes) => findProducts(codes, options),
      onFound: this.take,
      onClear: () => {
        options.onClear?.()
        onChange()
      },
      onChange,
    })
  }

  /** What may be saved: the codes of a complete reading together with the products that they were looked up as. */
  get read(): ReadProducts | undefined {
    const { stage } = this.reader
    return stage.is === 'known' ? stage.found : undefined
  }

  /** What was read of each product; none until the server has told. */
  get lines(): ReadLine[] {
    return this.reader.found?.lines ?? []
  }

  /** What the user has said that all of it is; void once anything else is read. */
  get named(): KnownAs | undefined {
    return this.naming?.codes === this.reader.codes ? this.naming.as : undefined
  }

  name(as: KnownAs): void {
    this.naming = { codes: this.reader.codes, as }
    this.options.onChange()
  }

  hold(): Promise<boolean> {
    return this.reader.hold()
  }

  async saved(): Promise<void> {
    await this.reader.saved()
    this.options.onChange()
  }

  letGo(): void {
    this.reader.letGo()
  }

  get draft(): ProductDraft | undefined {
    const { draft } = this.reader
    return draft && { ...draft, named: this.named }
  }

  restore(draft: ProductDraft | undefined): void {
    this.reader.restore(draft)
    if (draft?.named) this.name(draft.named)
  }

  private readonly take = (read: ReadProducts): string[] => {
    const { refuse, warn, noProducts, onChange } = this.options
    const reason = refuse?.(read)
    if (reason) {
      this.reader.clear()
      onChange()
      return [reason]
    }
    onChange()
    // What has to be done begins at the line of unknown pieces, which can be below the edge of a small screen.
    document.querySelector('.read-lines .bad')?.scrollIntoView({ block: 'center' })
    const warnings = (warn?.(read) ?? []).filter((text) => text !== undefined)
    return warnings.length || read.lines.length ? warnings : [noProducts]
  }

  /** Books the pieces that are in no storage into one, as a product that the user picks. */
  async bookIn(button: HTMLElement, params?: Record<string, unknown>): Promise<void> {
    const chipIds = this.read?.unbooked
    if (!chipIds?.length) return
    const { refProductId: productId, refSysProductId } = await pickProduct(params)
    const [{ storageId }] = await pick('storage')
    await this.bookAs(button, { productId, refSysProductId, storageId }, chipIds)
  }

  /** The same for a product that is known. Where no storage is named, the server decides on it. */
  async bookAs(
    button: HTMLElement,
    product: Booking,
    chipIds = this.read?.unbooked,
  ): Promise<void> {
    if (!chipIds?.length) return
    const url = '/storage/productInOrder/ajax/saveProductInOrderByProductId'
    await this.change(button, chipIds, url, product)
  }

  /** Moves the pieces of a line to another product that the user picks. */
  async move(button: HTMLElement, line: ReadLine): Promise<void> {
    const { comProductId: oldProductId, refSysProductId: template, qty } = line
    const chipIds = this.read?.codes
    if (!chipIds || !isButtonEnabled(button)) return
    const chosen = await pickProduct()
    const { refProductId: newProductId, refSysProductId: sysProductId } = chosen
    // One that is chosen as the platform's template has no other number.
    const [one, other] = newProductId ? [newProductId, oldProductId] : [sysProductId, template]
    if (Number(one) === Number(other)) return
    const kinds = [...this.lines, chosen]
    const [from, to] = [line, chosen].map((kind) => nameAmong(kind, kinds))
    const question = t('addWorkCheckOrderByBleNew.msgConfirmUpdateProductId', { qty, from, to })
    if (!(await confirm(question, { title: t('common.msgTitle') }))) return
    const url = '/storage/productChipInfo/ajax/updateProductIdNew'
    await this.change(button, chipIds, url, { newProductId, sysProductId, oldProductId })
  }

  /** Changes what the server knows of some chips, and then asks it again what was read. */
  private async change(
    button: HTMLElement,
    codes: string[],
    url: string,
    fields: object,
  ): Promise<void> {
    if (!isButtonEnabled(button)) return
    await save({ url, data: { chipIds: codes.join(), ...fields }, button })
    // Also after a try without an answer: the pieces themselves tell what has become of it.
    endDoubts(url)
    await this.lookUp()
  }

  /** Asks the server again, after something has changed what is known of the pieces. */
  lookUp = async (): Promise<void> => {
    const answer = this.reader.lookUp()
    this.options.onChange()
    await answer
  }
}

/** As what pieces are booked in, and where. */
interface Booking {
  productId: ComProductId | ''
  refSysProductId?: SysProductId | ''
  storageId?: string | number
}
