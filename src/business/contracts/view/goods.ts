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

const label = (key: string) => t(`showContractInfo.${key}`)

export function goodsField(
  linesOf: (contract: ShownContract) => Line[] | undefined,
  { withWashing }: { withWashing?: boolean } = {},
): Field<ShownContract> {
  const washing: Column<Line> = {
    title: label('thWashingPrice'),
    kind: 'amount',
    value: ({ washingPrice }) => washingPrice ?? '',
  }
  const columns: Column<Line>[] = [
    { title: t('common.thProduct'), value: productTitle },
    { title: label('thPrice'), kind: 'amount', value: ({ price }) => price ?? '' },
    { title: label('thQty'), kind: 'count', value: ({ qty }) => qty },
    ...(withWashing ? [washing] : []),
  ]
  return {
    label: label('lblGoods'),
    look: 'wide',
    read: (_, contract) => {
      const lines = linesOf(contract)
      return lines && lineTable(lines, columns)
    },
  }
}
