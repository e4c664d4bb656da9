// The linen that a contract is about, with its prices.
import { type Column, lineTable } from '#blocks/record'
import type { Field } from '#blocks/recordScreen'
import { productTitle } from '#business/products'
import { t } from '#runtime'
import type { ShownContract } from './shownContract'

interface Line {
  productName: string
  spec: string
  color: string
  price: number
  qty: number
  washingPrice?: number
}

const text = (key: string) => t(`showContractInfo.${key}`)

export function goodsField(
  linesOf: (contract: ShownContract) => Line[] | undefined,
  { withWashing }: { withWashing?: boolean } = {},
): Field<ShownContract> {
  // Built every time but put among the columns only with withWashing.
  const washing: Column<Line> = {
    title: text('thWashingPrice'),
    kind: 'amount',
    // Only a price that is null or undefined becomes blank; a price of 0 stays 0.
    value: ({ washingPrice }) => washingPrice ?? '',
  }
  const columns: Column<Line>[] = [
    { title: t('common.thProduct'), value: productTitle },
    { title: text('thPrice'), kind: 'amount', value: ({ price }) => price ?? '' },
    { title: text('thQty'), kind: 'count', value: ({ qty }) => qty },
    ...(withWashing ? [washing] : []),
  ]
  return {
    label: text('lblGoods'),
    look: 'wide',
    // Undefined from linesOf means there is no table at all, whereas an empty array still goes to
    // lineTable. Which lines are shown is up to the caller, since a contract can carry them in
    // more than one place.
    read: (_, contract) => {
      const lines = linesOf(contract)
      return lines && lineTable(lines, columns)
    },
  }
}
