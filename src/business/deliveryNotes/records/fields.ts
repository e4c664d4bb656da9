/*
 * Describes the fields of a note, of its lines and of its pieces for the record screens. Lines and
 * pieces end with the same block of fields, which is there only for showing. Each call builds a
 * new array and looks its labels up at that moment.
 */
import { advice, choice, count, date, type Field, picked, text, unseen } from '#blocks/recordScreen'
import type {
  ContractOrderChipDetail,
  ContractOrderDetail,
  ContractOrderInfo,
} from '#business/deliveryNotes'
import { t } from '#runtime'

const label = (key: string) => t(`contractOrder.${key}`)

/** Who changed it last, and when, the server knows by itself. */
const kept = <T extends ContractOrderChipDetail | ContractOrderDetail>(): Field<T>[] => {
  // Typed for pieces, but used for lines too: these names all come from `Kept`, which both types
  // extend.
  const fields: Field<ContractOrderChipDetail>[] = [
    text('comId', label('lblComId'), { on: ['show'] }),
    text('createTime', label('lblCreateTime'), { on: ['show'] }),
    text('createUser', label('lblCreateUser'), { on: ['show'] }),
    text('updateTime', label('lblUpdateTime'), { on: ['show'] }),
    text('updateUser', label('lblUpdateUser'), { on: ['show'] }),
    text('state', label('lblState'), { on: ['show'] }),
    text('note', t('common.lblNote'), { on: ['show'] }),
  ]
  // The cast switches off the check of names against `T`. A field such as `chipCode` added above
  // would compile, and then turn up on lines, which have no such value.
  return fields as unknown as Field<T>[]
}

export const noteFields = (): Field<ContractOrderInfo>[] => [
  advice(label('txtAbout')),
  unseen('id', { on: ['edit'] }),
  picked('cusComId', label('lblCusComId'), {
    from: 'customer',
    shows: 'cusComName',
    required: true,
  }),
  date('orderDate', label('lblOrderDate')),
  count('totalQty', label('lblTotalQty')),
  picked('staffId', label('lblStaffId'), { from: 'staff', shows: 'sendStaffName' }),
]

/**
 * The id is listed twice on purpose: hidden while editing, and as readable text while showing.
 */
export const lineFields = (): Field<ContractOrderDetail>[] => [
  unseen('id', { on: ['edit'] }),
  text('id', label('lblId'), { on: ['show'] }),
  count('orderId', label('lblOrderId')),
  picked('productId', label('lblProductId'), { from: 'product', shows: 'productName' }),
  count('skuId', label('lblSkuId')),
  count('qty', t('common.thQty'), { preset: 0 }),
  ...kept<ContractOrderDetail>(),
]

/**
 * The value is part of the text key, 0 giving `optChipState0`, so a further state needs a text of
 * that name.
 */
export const chipFields = (): Field<ContractOrderChipDetail>[] => [
  unseen('id', { on: ['edit'] }),
  text('id', label('lblId'), { on: ['show'] }),
  count('detailId', label('lblDetailId')),
  text('chipCode', label('lblChipCode')),
  choice(
    'chipState',
    label('lblChipState'),
    [0, 1].map((value) => ({ value, text: label(`optChipState${value}`) })),
    { preset: 0 },
  ),
  ...kept<ContractOrderChipDetail>(),
]
