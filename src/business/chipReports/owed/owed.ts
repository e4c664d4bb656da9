import { customerRow, pickerRow } from '#blocks/form'
import type { ReportColumn } from '#blocks/report'
import { html, type TemplateResult } from '#kit'
import { json2parameter, t, UrlParam } from '#runtime'

/** How many pieces of a customer's linen are missing. */
export interface OwedRow {
  cusComId: number
  cusComName: string
  /** The company's own product. */
  productId: number
  productName: string
  /** Collected, and never found among the clean ones. */
  getCnt: number
  /** Sent, and not there. */
  sendCnt: number
  /** Only where they are told by driver. */
  staffId?: number
  nickname?: string
}

export const owedText = (key: string, values: Record<string, unknown> = {}): string =>
  t(`owedLinen.${key}`, values)

export const owedQuery = (): TemplateResult => html`${customerRow({ sendsName: true })}
  ${pickerRow({
    kind: 'product',
    key: 'productId',
    name: 'productName',
    sendsName: true,
    label: t('common.thProduct'),
    // Kinds of linen with chips come first.
    params: { workType: 0 },
  })}`

export const owedColumns = (getTitle: string, sendTitle: string): ReportColumn<OwedRow>[] => [
  // What is missing has to be seen on a narrow phone, too.
  { title: owedText('thCustomer'), pinned: 92, value: ({ cusComName }) => cusComName },
  { title: t('common.thProduct'), pinned: 80, value: ({ productName }) => productName },
  { title: getTitle, kind: 'count', value: ({ getCnt }) => getCnt },
  { title: sendTitle, kind: 'count', value: ({ sendCnt }) => sendCnt },
]

/** The work orders with which the pieces of a row went missing. */
export const lostOrders = ({ productId, cusComId, staffId }: OwedRow): string =>
  `/html/washing/workOrderInfo/listLostChipWorkOrderInfo.html?${json2parameter({
    ...UrlParam.texts(),
    productId,
    cusComId,
    ...(staffId !== undefined && { staffId }),
  })}`
