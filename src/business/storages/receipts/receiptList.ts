// What came into a storage. Washing companies and linen makers see the same list with other lines and choices.
import { choiceRow, customerRow, dateRangeRow } from '#blocks/form'
import { ListScreen, type ListScreenOptions } from '#blocks/list'
import { type Fact, factLines } from '#blocks/record'
import type { ProductInOrder, ReceiptType } from '#business/storages'
import { html, nothing, type TemplateResult } from '#kit'
import { t, UrlParam } from '#runtime'
import './receiptList.css'

interface ReceiptListOptions extends Pick<ListScreenOptions<ProductInOrder>, 'open'> {
  /** Those that can be searched for. */
  types: ReceiptType[]
  /** What a row says below the kind of the receipt. */
  lines: (receipt: ProductInOrder) => Fact[]
  /** Stands at the right of a row. */
  side?: (receipt: ProductInOrder) => TemplateResult
  canDelete?: (receipt: ProductInOrder) => boolean
}

export const receiptText = (key: string): string => t(`listProductInOrder.${key}`)

export function showReceiptList({ types, lines, side, open, canDelete }: ReceiptListOptions): void {
  new ListScreen<ProductInOrder>({
    url: '/storage/productInOrder/ajax/loadProductInOrderList',
    key: ({ inOrderId }) => inOrderId,
    params: { storageId: UrlParam.param('storageId') },
    queryTitle: receiptText('dlgQueryTitle'),
    query: html`${dateRangeRow()}
      ${choiceRow({
        name: 'orderType',
        label: receiptText('lblOrderType'),
        choices: types.map((value) => ({ value, text: receiptText(`optOrderType${value}`) })),
        all: receiptText('optOrderTypeAll'),
      })}
      ${customerRow({ label: receiptText('lblComName'), sendsName: true })}`,
    row: (receipt) =>
      html`<div>
          <h3 class="receipt-type-${receipt.orderType}">${receipt.orderTypeName}</h3>
          ${factLines(lines(receipt))}
        </div>
        ${side ? html`<div class="side">${side(receipt)}</div>` : nothing}`,
    open,
    deletion: {
      about: ({ orderTypeName, createTime }) => `${orderTypeName} ${createTime}`,
      url: '/storage/productInOrder/ajax/updateState',
      data: ({ inOrderId }) => ({ inOrderId }),
      can: canDelete,
    },
  })
}
