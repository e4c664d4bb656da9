// What the screen and its pieces hand each other.
import type { Held } from '#runtime'
import type { Pack } from './packRows'
import type { Chosen } from './recipient'

export interface PackEvents {
  changed: () => void
}

/** Where packs come from. */
export interface PackSource {
  /** Those that may be saved now. */
  readonly packs: Pack[]
  /** The chips by which they were found. */
  readonly chipCodes?: string[]
  /** Why nothing may be saved now, if so. */
  readonly fault?: string | undefined
  /** What changes by itself, like linen under a reader. */
  readonly holds?: Held
  readonly draft: unknown
  // biome-ignore lint/suspicious/noExplicitAny: each source gets back what it gave
  restore(draft: any): void
  /** Somebody else may have been faster: asks the server again which packs there are. */
  lookUp?(): void
  /** They are stored. */
  clear?(): void
}

/** An order as it went out, with what its slip tells. */
export interface PackedOrder extends Chosen {
  packs: Pack[]
  /** The server's number. It isn't told again where the first answer was lost. */
  id?: number
}

/** What follows once an order is stored, before the next one is asked for. */
export type AfterSave = (order: PackedOrder) => Promise<unknown>
