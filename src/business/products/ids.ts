// Fields of one name hold ids of different records: `productId` is a customer's product on work orders and in the
// product picker, but the company's product on packs, delivery notes and in a storage. Each id has a type of its own,
// so that a mix-up doesn't compile; a plain number fits them all.

declare const of: unique symbol
type Id<Kind> = number & { readonly [of]?: Kind }

/** One kind of linen of a company. */
export type ComProductId = Id<'company product'>
/** A company product as one customer, or one department of it, uses it. */
export type ProductId = Id<'customer product'>
/** What the platform offers companies to begin their catalogue with. */
export type SysProductId = Id<'template'>
