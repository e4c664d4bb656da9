// Asks the server which products read chips stand for.

import { isSorted, type ReadLinen, sortReadLinen } from '#business/chips/owners'
import type { ComProductId, SysProductId } from '#business/products'
import { alert } from '#kit'
import { type Answer, ajax, isOk, refusal, t } from '#runtime'

/** The pieces of one product, or those that stand for none. */
export interface ReadLine {
  /** Empty for pieces that stand for no product. */
  comProductId: ComProductId | ''
  productName: string
  qty: number
  spec?: string
  color?: string
  unit?: string
  salePrice?: number
  refSysProductId?: SysProductId
}

export const isKnown = ({ comProductId }: ReadLine): boolean => !!comProductId

export interface ReadProducts {
  /** The codes that this is about. */
  codes: string[]
  lines: ReadLine[]
  /** Codes that are in no storage. */
  unbooked: string[]
  notStorageQty: number
  /** Codes that have left the storage. */
  outCodes: string[]
  /** Whose it is, where that was asked for and the server tells. */
  owners?: ReadLinen | undefined
  /** Why the server doesn't tell; there is nothing else then. */
  refusal?: string
}

export interface FindOptions {
  /** The call that tells, unless it is the usual one. */
  url?: string
  /** What it is told besides the codes. */
  fields?: () => Record<string, unknown>
  /** Also finds out whose it is. */
  findsOwners?: true
  /** Said when no answer came. */
  failure?: string
  /** Takes the place of what is said then. */
  tellFailure?: (message: string) => unknown
}

interface Found extends Answer<ReadLine[]> {
  notInChipList?: string[]
  outStateChipList?: string[]
  notStorageQty?: number | string
  /** Those who got the linen that was read. */
  cusList?: string[]
}

/** Nothing when no answer came, which the user has been told. */
export async function findProducts(
  codes: string[],
  options: FindOptions = {},
): Promise<ReadProducts | undefined> {
  const { url = '/washing/companyProductInfo/ajax/loadProductByChipCodes', fields } = options
  const { tellFailure = (message) => alert(options.failure ?? message) } = options
  const [found, owners] = await Promise.all([
    ajax<ReadLine[]>({
      url,
      type: 'post',
      data: { chipCodes: codes.join(), ...fields?.() },
      tellFailure,
    }),
    options.findsOwners && sortReadLinen(codes, tellFailure),
  ])
  if (!found || (options.findsOwners && !owners)) return undefined
  const answer: Found = found
  const told = isOk(answer)
  const lines = (told && answer.data) || []
  return {
    codes,
    lines: lines.map((line) => ({ ...line, qty: Number(line.qty) || 0 })),
    unbooked: answer.notInChipList ?? [],
    notStorageQty: Number(answer.notStorageQty) || 0,
    outCodes: answer.outStateChipList ?? [],
    ...(owners && isSorted(owners) && { owners }),
    ...(told ? {} : { refusal: refusalIn(answer) }),
  }
}

const refusalIn = (answer: Found): string =>
  refusal(answer) +
  (answer.cusList ? t('chips.txtCustomers', { customers: answer.cusList.join() }) : '')
