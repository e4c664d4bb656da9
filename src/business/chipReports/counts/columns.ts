import type { ReportColumn } from '#blocks/report'
import { t } from '#runtime'

/** Pieces of a kind, with what else a report tells of them; calls differ in how they name the count. */
export interface KindRow {
  product_name: string
  /** The company's own product. */
  product_id?: number
  chips_count?: number
  cnt?: number
  /** Where they are, in the server's words. */
  chip_state?: string
  com_name?: string
  /** For how long nothing has happened to them. */
  days?: number
}

export const countText = (key: string): string => t(`chipCounts.${key}`)

export const productColumn = (pinned?: number): ReportColumn<KindRow> => ({
  title: t('common.thProduct'),
  pinned,
  value: ({ product_name }) => product_name,
})

export const countOf = (open?: ReportColumn<KindRow>['open']): ReportColumn<KindRow> => ({
  title: t('common.thQty'),
  kind: 'count',
  value: ({ chips_count, cnt }) => chips_count ?? cnt,
  open,
})

export const idleColumn = (): ReportColumn<KindRow> => ({
  title: countText('thIdle'),
  kind: 'count',
  value: ({ days }) => days,
})
