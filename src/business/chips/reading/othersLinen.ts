// Linen is read for one customer, and some of it belongs to others.
import type { FormPart } from '#blocks/recordScreen'
import { type LinenGroup, linenOfOthers, piecesOf } from '#business/chips/owners'
import type { nothing, TemplateResult } from '#kit'
import { t } from '#runtime'
import { lineList } from './lineList'
import type { ProductReader } from './productReader'

const lineOf = (group: LinenGroup): string =>
  t('chips.txtOthers', { customer: group.cusInfo.cusComName, count: piecesOf(group) })

/** Stands below the reader, which has to find out the owners. */
export class OthersLinen implements FormPart {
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

  /** The last question before a save, which names them if there are any. */
  question(usual?: string): string | undefined {
    const { lines } = this
    if (!lines.length) return usual
    return [t('chips.msgOthers'), ...lines, usual ?? t('reader.askSave')].join('\n')
  }
}
