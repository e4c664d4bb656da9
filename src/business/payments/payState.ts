import { isZero } from '#runtime'

/**
 * How far a payable order is paid. Supply orders and their instalments count the other way round (`FacPayState`):
 * written as these names the two can't be mixed up.
 */
export enum PayState {
  Unpaid = 0,
  Paid = 1,
  Partly = 2,
}

/** That is 0 in both. */
export const isUnpaid = ({ payState }: { payState?: unknown }): boolean => isZero(payState)
