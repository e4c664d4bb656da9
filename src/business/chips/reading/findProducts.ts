// Asks the server which products read chips stand for.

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
}

export interface FindOptions {
  /** The call that tells, unless it is the usual one. */
  url?: string
  /** What it is told besides the codes. */
  fields?: () => Record<string, unknown>
  /** Said when no answer came. */
  failure?: string
}

interface Found extends Answer<ReadLine[]> {
  notInChipList?: string[]
  outStateChipList?: string[]
  notStorageQty?: number | string
  /** Those who got the linen that was read. */
  cusList?: string[]
}

/** Nothing when no answer came, or a refusal; the user has been told. */
export async function findProducts(
  codes: string[],
  options: FindOptions = {},
): Promise<ReadProducts | undefined> {
  const { url = '/washing/companyProductInfo/ajax/loadProductByChipCodes', fields } = options
  const found: Found | undefined = await ajax<ReadLine[]>({
    url,
    type: 'post',
    data: { chipCodes: codes.join(), ...fields?.() },
    tellFailure: (message) => alert(options.failure ?? message),
  })
  if (!found) return undefined
  if (!isOk(found)) {
    await alert(refusalIn(found))
    return undefined
  }
  return {
    codes,
    lines: (found.data ?? []).map((line) => ({ ...line, qty: Number(line.qty) || 0 })),
    unbooked: found.notInChipList ?? [],
    notStorageQty: Number(found.notStorageQty) || 0,
    outCodes: found.outStateChipList ?? [],
  }
}

const refusalIn = (answer: Found): string =>
  refusal(answer) +
  (answer.cusList ? t('chips.txtCustomers', { customers: answer.cusList.join() }) : '')
