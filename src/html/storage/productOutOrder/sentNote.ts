// What is known of a delivery note that was sent: how far it has come, who signed for it, and what is on it.
import { lineTable } from '#blocks/record'
import type { Field } from '#blocks/recordScreen'
import type { ContractInfo } from '#business/contracts'
import {
  type ContractOrderDetail,
  type ContractOrderInfo,
  feeText,
  sentOf,
} from '#business/deliveryNotes'
import { mergedField } from '#business/deliveryNotes/view'
import { html, nothing } from '#kit'
import { addAmounts, isMaker, isZero, plainText, t } from '#runtime'

const text = (key: string) => t(`listOutOrderDetail.${key}`)

/** As it is told with its lines. */
export interface SentNote extends ContractOrderInfo {
  /** Its receipt. */
  contractInfo?: ContractInfo
  /** The notes that have become this one. */
  mergeOrders?: Pick<ContractOrderInfo, 'id' | 'createTime'>[]
}

/**
 * The reader gets the whole note and not a single value, so one field can be put together from
 * several properties.
 */
const fact = (key: string, value: (note: SentNote) => unknown): Field<SentNote> => ({
  label: text(key),
  read: (_, note) => value(note),
})

/**
 * Builds the fields anew at each call. It uses merged, a const further down, so it can't be called
 * before this module has finished loading. The customer's name is joined from the parts that
 * exist, which leaves no stray space without a department. The fee needs a customer and a viewer
 * who isn't a maker.
 */
export const sentNoteFields = (): Field<SentNote>[] => [
  fact('lblOrderId', ({ id }) => id),
  fact('lblCusComName', ({ cusComId, cusComName, cusDeptName }) =>
    cusComId ? [cusComName, cusDeptName].filter(Boolean).join(' ') : '',
  ),
  fact('lblTotalQty', ({ totalQty }) => totalQty),
  fact('lblOrderTypeName', ({ orderTypeName }) => orderTypeName),
  fact('lblOrderFrom', ({ mergeOrders }) => (mergeOrders?.length ? text('txtOrderFromMerge') : '')),
  fact('lblFacOrderId', ({ refFacOrderId: id }) =>
    id ? html`<a url="/html/fac/order/showOrderInfo.html?id=${id}">${id}</a>` : '',
  ),
  fact('lblCreateTime', ({ createTime }) => createTime),
  fact('lblFeeFlag', (note) => (note.cusComId && !isMaker() ? feeText(note) : '')),
  fact('lblNickname', ({ nickname }) => nickname),
  fact('lblSendStaffName', ({ sendStaffName }) => sendStaffName),
  fact('lblSendTime', ({ sendTime }) => sendTime),
  fact('lblOrderStateName', ({ orderStateName }) => orderStateName),
  mergedField(),
  fact('lblReceiveTime', ({ receiveTime }) => receiveTime),
  fact('lblNote', ({ note }) => note),
  { ...fact('lblSignature', signature), look: 'wide' },
  { ...fact('lblGoods', goods), look: 'wide' },
  { ...fact('lblMergeTip', merged), look: 'wide' },
]

/** Signed by hand. */
function signature({ receiveStaffId, receiveStaffName, receiveTime, signContent }: SentNote) {
  // The receiver decides whether there is a signature at all: without one, even existing content
  // isn't shown.
  if (!receiveStaffId) return nothing
  // Only content that is itself an image address of the data: kind is drawn. Anything else is left
  // out, and the name and time stand alone.
  const isPicture = /^data:image\//i.test(signContent ?? '')
  return html`${isPicture ? html`<img src=${signContent} width="80" alt="" />` : nothing}
    <p>${receiveStaffName}<br />${receiveTime}</p>`
}

/**
 * Everything but the name and the two counts may be absent, so that a row can be made up for
 * pieces without a product. The missing id is what marks such a row below.
 */
type Line = Pick<ContractOrderDetail, 'productName' | 'qty' | 'realQty'> &
  Partial<ContractOrderDetail>

/**
 * Lists the note's lines and adds a row for the difference when the total is larger than their
 * sum.
 */
function goods({ contractOrderDetailList: lines, totalQty }: SentNote) {
  // With a total of 50 and lines that add up to 47, 3 pieces are unknown. At zero or below no row
  // is added.
  const unknown = totalQty - addAmounts(lines.map(sentOf))
  // A copy, because the push would otherwise lengthen the note's own list, and a second drawing
  // would count the added row too.
  const all: Line[] = [...lines]
  // What is on the note and belongs to no product.
  if (unknown > 0)
    all.push({ productName: t('common.lblUnknownProduct'), qty: unknown, realQty: 0 })
  return lineTable(
    all,
    [
      {
        title: t('common.thProduct'),
        value: ({ productName, skuName }) => `${plainText(productName)} ${skuName ?? ''}`,
      },
      { title: t('common.lblSendQty'), kind: 'count', value: ({ qty }) => qty },
      {
        title: t('common.thRealQty'),
        kind: 'count',
        // The made-up row has no id and counts 0 here; its pieces appear only in the column
        // before.
        value: (line) => (line.id ? sentOf(line) : 0),
      },
    ],
    {
      css: ({ id }) => (id ? '' : 'bad'),
      // There is a page of chips only for a real line whose source type isn't zero; other rows
      // don't open.
      open: ({ id, sourceType }) =>
        id && !isZero(sourceType)
          ? `/html/storage/productOutOrder/listOutChipDetail.html?detailId=${id}`
          : undefined,
    },
  )
}

/**
 * An absent list and an empty one both leave the place blank.
 */
const merged = ({ mergeOrders }: SentNote) =>
  mergeOrders?.length
    ? lineTable(mergeOrders, [
        { title: text('lblOrderId'), value: ({ id }) => id },
        { title: text('lblCreateTime'), value: ({ createTime }) => createTime },
      ])
    : nothing
