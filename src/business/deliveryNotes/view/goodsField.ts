import type { Facts } from '#blocks/decision'
import { lineTable } from '#blocks/record'
import type { Field } from '#blocks/recordScreen'
import { type ContractOrderInfo, lineTitle, sentOf } from '#business/deliveryNotes'
import { plainText, t } from '#runtime'

/** What is on a note: how much of each product was sent. */
export const goodsField = <T extends Pick<ContractOrderInfo, 'contractOrderDetailList'>>(
  label: string,
  countTitle = t('common.thRealQty'),
): Field<T> => ({
  label,
  look: 'wide',
  read: (_, { contractOrderDetailList }) =>
    lineTable(contractOrderDetailList ?? [], [
      {
        title: t('common.thProduct'),
        value: lineTitle,
      },
      { title: countTitle, kind: 'count', value: sentOf },
    ]),
})

/** The same for whoever signs for it. */
export const noteGoods = ({
  contractOrderDetailList: lines,
}: Pick<ContractOrderInfo, 'contractOrderDetailList'>): Facts =>
  (lines ?? []).map((line) => [plainText(line.productName), sentOf(line)])
