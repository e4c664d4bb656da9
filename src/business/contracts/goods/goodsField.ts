/*
 * Builds the read-only field that lists a contract's goods as a wide table: product, price and
 * quantity, with the washing price as a last column on request. Rows come from `goods` as
 * `fullContract` prepared them, so a delivery's quantities are already those that were sent.
 */
import { type Column, lineTable } from '#blocks/record'
import type { Field } from '#blocks/recordScreen'
import { productTitle } from '#business/products'
import { t } from '#runtime'
import type { FullContract } from './fullContract'

type Line = FullContract['goods'][number]

const text = (key: string) => t(`showContractInfo.${key}`)

export function goodsField({ withWashing }: { withWashing?: boolean } = {}): Field<FullContract> {
  const washing: Column<Line> = {
    title: text('thWashingPrice'),
    kind: 'amount',
    value: ({ washingPrice }) => washingPrice,
  }
  const columns: Column<Line>[] = [
    { title: t('common.thProduct'), value: productTitle },
    { title: text('thPrice'), kind: 'amount', value: ({ price }) => price },
    { title: text('thQty'), kind: 'count', value: ({ qty }) => qty },
    ...(withWashing ? [washing] : []),
  ]
  return {
    label: text('lblGoods'),
    look: 'wide',
    // Without goods it gives undefined instead of a table that has nothing but headings.
    read: (_, { goods }) => (goods.length ? lineTable(goods, columns) : undefined),
  }
}
