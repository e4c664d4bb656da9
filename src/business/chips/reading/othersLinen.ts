// Linen is read for one customer, and some of it belongs to others.
import type { FormPart } from '#blocks/recordScreen'
import { type LinenGroup, linenOfOthers, piecesOf } from '#business/chips/owners'
import type { nothing, TemplateResult } from '#kit'
import { t } from '#runtime'
import { lineList } from './lineList'
import type { ProductReader } from './productReader'

const lineOf = (group: LinenGroup): string =>
  t('chips.txtOthers', { customer: group.cusInfo.cusComName, count: piecesOf(group) })

/** Stands below the reader, which has to find out the owners. The user is told of them once more before it is saved. */
export class OthersLinen implements FormPart {
  private toldOf = ''

  constructor(
    private readonly products: () => ProductReader | undefined,
    private readonly cusComId: () => unknown,
  ) {}

  private get lines(): string[] {
    return linenOfOthers(this.products()?.read?.owners, this.cusComId()).map(lineOf)
  }

  view(): TemplateResult | typeof nothing {
    return lineList(this.lines.map((text) => ({ text, isKnown: false })))
  }

  doubts(): string[] {
    const { lines } = this
    if (this.toldOf === lines.join()) return []
    this.toldOf = lines.join()
    return lines.length ? [t('chips.msgOthers'), ...lines] : []
  }
}
