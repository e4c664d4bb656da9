// What is collected: the linen that was read, and what the user has decided about it.
import { type LinenGroup, piecesOf, type ReadLinen } from '#business/chips/owners'
import { t } from '#runtime'
import type { Collected } from './collectReceipts'

/** Whom the pieces belong to that have no customer yet. */
export interface Owner {
  cusComId: string
  customer: string
}

export class Collection {
  /** What was read, as the server knows it; none until it has told. */
  linen: ReadLinen | undefined
  /** Customers whose linen is left where it is. More may be read meanwhile: the decision stands until all is cleared. */
  private readonly leftOut = new Set<string>()

  clear(): void {
    this.linen = undefined
    this.leftOut.clear()
  }

  /** For a draft. */
  get decisions(): string[] {
    return [...this.leftOut]
  }

  decide(cusComId: unknown, isLeftOut: boolean): void {
    if (isLeftOut) this.leftOut.add(String(cusComId))
    else this.leftOut.delete(String(cusComId))
  }

  isChosen = ({ cusInfo }: LinenGroup): boolean => !this.leftOut.has(String(cusInfo.cusComId))

  private get groups(): LinenGroup[] {
    return this.linen?.groups ?? []
  }

  get customers(): LinenGroup[] {
    return this.groups.filter(({ cusInfo }) => cusInfo.cusComId)
  }

  get chosen(): LinenGroup[] {
    return this.customers.filter(this.isChosen)
  }

  private get unknown(): number {
    return Math.max(0, this.linen?.notInQty ?? 0)
  }

  /** Pieces that somebody has to name a customer for. */
  get withoutCustomer(): number {
    const free = this.groups.filter(({ cusInfo }) => !cusInfo.cusComId)
    return free.reduce((sum, group) => sum + piecesOf(group), this.unknown)
  }

  /** What a save would be about, and what its receipts tell. */
  collected(owner: Owner | undefined): Collected[] {
    const collected: Collected[] = this.chosen.map(({ cusInfo, productList }) => {
      return { cusComId: cusInfo.cusComId!, customer: cusInfo.cusComName, productList }
    })
    if (!owner || !this.withoutCustomer) return collected
    const free = this.groups.filter(({ cusInfo }) => !cusInfo.cusComId)
    const productList = free.flatMap((group) => group.productList)
    const { unknown } = this
    if (unknown) productList.push({ productName: t('common.lblUnknownProduct'), qty: unknown })
    return [...collected, { ...owner, productList }]
  }
}
