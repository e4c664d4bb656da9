// Linen leaves a storage by its number: which pieces go, people have said of some at most.
import type { ComProductId } from '#business/products'
import { isStock } from './inventory'
import type { Linen } from './linen'
import { looseIn, type Receipts } from './receipts'

/**
 * The chips that go along when so many pieces of a product leave: those that were read, then, once all pieces without
 * chips are gone, whichever lie there. Nothing when there isn't enough.
 */
export function chipsToGo(
  world: Linen & Receipts,
  storageId: number,
  productId: ComProductId,
  quantity: number,
  read: string[] = [],
): string[] | undefined {
  const codes = read.slice(0, quantity)
  const missing = quantity - codes.length - Math.max(0, looseIn(world, storageId, productId))
  if (missing <= 0) return codes
  const more = world.chips
    .where(isStock(storageId))
    .filter((chip) => chip.productId === productId && !codes.includes(chip.chipCode))
    .slice(0, missing)
  return more.length < missing ? undefined : [...codes, ...more.map(({ chipCode }) => chipCode)]
}
