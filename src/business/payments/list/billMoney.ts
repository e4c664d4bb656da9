/*
 * Formats an amount with two decimals, counting missing or non-numeric values as 0.
 */
import { toFixed } from '#runtime'

export const billMoney = (value: unknown): string => toFixed(Number(value) || 0, 2)
