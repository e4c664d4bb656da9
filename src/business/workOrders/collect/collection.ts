// What is collected: the linen that was read, and what the user has decided about it.
import { type LinenGroup, piecesOf, type ReadLinen } from '#business/chips/owners'
import { t } from '#runtime'
import type { Collected } from './collectReceipts'

/** Who gets the pieces that have no customer yet, or an order without any piece. */
export interface Owner {
  cusComId: string | number
  cusComName: string
  cusDeptId?: string
  cusDeptName?: string
}

export class Collection {
  /** What was read, as the server knows it; none until it has told. */
  linen: ReadLinen | undefined
  /** Customers whose linen is left where it is. More may be read meanwhile: the decision stands until all is cleared. */
  private readonly leftOut = new Set<string>()
  owner: Owner | undefined

  /** The same decisions about what the linen has become. */
  about(linen: ReadLinen): Collection {
    return Object.assign(Object.create(Collection.prototype), this, { linen })
  }

  clear(): void {
    this.linen = undefined
    this.leftOut.clear()
    this.owner = undefined
  }

  /** For a draft. */
  get decisions(): string[] {
    return [...this.leftOut]
  }

  leaveOut(cusComId: unknown): void {
    this.leftOut.add(String(cusComId))
    if (this.isOwner(cusComId)) this.owner = undefined
  }

  takeAlong(cusComId: unknown): void {
    this.leftOut.delete(String(cusComId))
  }

  isOwner = (cusComId: unknown): boolean =>
    !!this.owner && String(this.owner.cusComId) === String(cusComId)

  /** All linen of a customer goes into one order: whoever gets the pieces of nobody isn't left out for as long. */
  isChosen = ({ cusInfo: { cusComId } }: LinenGroup): boolean =>
    !this.leftOut.has(String(cusComId)) || this.isOwner(cusComId)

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
  get collected(): Collected[] {
    const collected: Collected[] = this.chosen.map(({ cusInfo, productList }) => {
      return { cusComId: cusInfo.cusComId!, customer: cusInfo.cusComName, productList }
    })
    if (!this.owner || !this.withoutCustomer) return collected
    const { cusComId, cusComName, cusDeptName = '' } = this.owner
    const free = this.groups.filter(({ cusInfo }) => !cusInfo.cusComId)
    const productList = free.flatMap((group) => group.productList)
    const { unknown } = this
    if (unknown) productList.push({ productName: t('common.lblUnknownProduct'), qty: unknown })
    return [...collected, { cusComId, customer: `${cusComName} ${cusDeptName}`, productList }]
  }
}
