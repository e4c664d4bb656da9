// The register of chips: which piece of linen is what, in which storage, and in which pack.

import type { ComProductId, SysProductId } from '#business/products'
import { now } from './calendar'
import { type Pack, packsReady } from './dispatching'
import { type Chip, newProduct } from './linen'
import type { Person } from './people'
import { bringIn, countCollected } from './stock'
import { groupBy } from './table'
import type { World } from './world'

/** Codes come in capitals or not, as readers tell them. */
export const distinct = (codes: string[]) => [...new Set(codes.map((code) => code.toUpperCase()))]

interface ReadPieces {
  /** Pieces by the company product that they are. */
  kinds: Map<ComProductId, Chip[]>
  /** Codes that stand for no product: never booked in, or scrapped. */
  unknown: string[]
  /** Codes that are booked into no storage. */
  unbooked: string[]
  /** Pieces that have left the storage. */
  out: Chip[]
}

const isKnown = (chip: Chip | undefined): chip is Chip =>
  chip !== undefined && chip.state !== 3 && chip.productId !== 0

export function sortByProduct(world: World, codes: string[]): ReadPieces {
  const read = distinct(codes).map((code) => ({ code, chip: world.chips.get(code) }))
  const known = read.map(({ chip }) => chip).filter(isKnown)
  return {
    kinds: groupBy(known, (chip) => chip.productId),
    unknown: read.filter(({ chip }) => !isKnown(chip)).map(({ code }) => code),
    unbooked: read.filter(({ chip }) => !isKnown(chip) || !chip.storageId).map(({ code }) => code),
    out: known.filter(({ place }) => place === 'customer' || place === 'under way'),
  }
}

/** A company product by its own id, or by that of a template, which the company takes over if it hasn't yet. */
export function productChosen(
  world: World,
  comId: number,
  comProductId: ComProductId,
  sysProductId: SysProductId,
) {
  const own = world.companyProducts.get(comProductId)
  if (own) return own.comId === comId ? own : undefined
  const template = world.templates.get(sysProductId)
  if (!template) return undefined
  const { price, sysProductId: refSysProductId, ...kind } = template
  return (
    world.companyProducts.find(
      (each) => each.comId === comId && each.refSysProductId === refSysProductId,
    ) ??
    world.companyProducts.add(newProduct({ ...kind, comId, refSysProductId, costPrice: price }))
  )
}

/** Pieces are back at the laundry, whoever has brought them. */
export function reclaim(world: World, staff: Person, chips: Chip[]) {
  for (const [cusComId, pile] of groupBy(chips, (chip) => chip.cusComId)) {
    const chipCodes = pile.map(({ chipCode }) => chipCode)
    world.reclaims.add({ cusComId, createTime: now(), chipCodes })
  }
  bringIn(world, staff.comId, chips, 'washing')
}

// Packs

/** The packs that lie in a storage, or wait there for a driver. */
function packsHere(world: World): Pack[] {
  const ready = packsReady(world)
  return world.packs.where((pack) => pack.orderState === 0 || ready.has(pack.id))
}

/** Those of the pieces that are in a pack already. */
export function packed(world: World, codes: string[]): string[] {
  const inPacks = new Set(packsHere(world).flatMap((pack) => pack.chipCodes))
  return codes.filter((code) => inPacks.has(code))
}

/** Washed and counted, the pieces are a pack: one for each product. */
export function checkIn(world: World, staff: Person, kinds: ReadPieces['kinds']): Pack[] {
  countCollected(world, [...kinds.values()].flat())
  return [...kinds].map(([productId, pile]) => {
    bringIn(world, staff.comId, pile, 'storage')
    return world.packs.add({
      comId: staff.comId,
      productId,
      productName: world.companyProducts.get(productId)!.productName,
      totalQty: pile.length,
      orderState: 0,
      createTime: now(),
      createUser: staff.staffId,
      nickname: staff.nickname,
      chipCodes: pile.map(({ chipCode }) => chipCode),
    })
  })
}

/**
 * Pieces that were registered as the wrong product of their company. In a pack they become one of their own, unless it
 * is on a dispatch order: that stays as it was written.
 */
export function moveChips(
  world: World,
  codes: string[],
  from: ComProductId,
  to: Pick<Chip, 'productId' | 'refSysProductId'>,
): number {
  const { productName, comId } = world.companyProducts.get(to.productId)!
  const chips = [...(sortByProduct(world, codes).kinds.get(from) ?? [])]
  if (from === to.productId || world.companyProducts.get(from)?.comId !== comId) return 0
  for (const chip of chips) Object.assign(chip, to)
  const moved = new Set(chips.map(({ chipCode }) => chipCode))
  for (const pack of world.packs.where(({ orderState }) => orderState === 0)) {
    const chipCodes = pack.chipCodes.filter((code) => moved.has(code))
    if (!chipCodes.length) continue
    const as = { productId: to.productId, productName, chipCodes, totalQty: chipCodes.length }
    const rest = pack.chipCodes.filter((code) => !moved.has(code))
    if (rest.length) {
      const { id, ...shared } = pack
      world.packs.add({ ...shared, ...as })
      Object.assign(pack, { chipCodes: rest, totalQty: rest.length })
    } else Object.assign(pack, as)
  }
  return chips.length
}

/** Worn out: the pieces stand for no product from now on, and lie in no storage. */
export function scrap({ chips }: World, codes: string[]) {
  const unknown = { productId: 0, refSysProductId: 0, cusComId: 0, cusDeptId: 0, atComId: 0 }
  for (const chipCode of codes) {
    const chip = chips.get(chipCode) ?? { ...unknown, place: 'storage' as const }
    chips.put({ ...chip, chipCode, storageId: 0, state: 3 })
  }
}
