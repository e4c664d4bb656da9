import { productTitle } from '#business/products'
import type { TemplateResult } from '#kit'
import { plainText } from '#runtime'
import type { ContractOrderDetail } from './note'

/** What a line of a note is about. */
export const lineTitle = ({ productInfo, ...line }: ContractOrderDetail): TemplateResult =>
  productTitle({ ...line, productName: plainText(line.productName ?? productInfo?.productName) })
