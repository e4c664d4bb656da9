// What came into each storage, was taken back, went out and lies there now, kind by kind.
import { customerRow, dateRangeRow } from '#blocks/form'
import { type Report, type ReportColumn, ReportScreen } from '#blocks/report'
import { html } from '#kit'
import { type Answer, initWindowReady, t } from '#runtime'

/** One kind of linen in one storage. */
interface Figures {
  storage_id: number
  product_name: string
  inqty: number
  backqty: number
  outqty: number
  invqty: number
}

type Kind = Figures[]

const text = (key: string) => t(`showStorageInOutReport.${key}`)

const counts = [
  ['lblIn', 'inqty'],
  ['lblGet', 'backqty'],
  ['lblOut', 'outqty'],
  ['lblInv', 'invqty'],
] as const

initWindowReady({
  plusReady() {
    new ReportScreen<Kind>({
      url: '/storage/storageProductInventory/ajax/loadStorageInventoryReport',
      queryTitle: text('dlgTitle'),
      query: html`${dateRangeRow()} ${customerRow()}`,
      report,
      fileUrl: '/storage/storageProductInventory/ajax/exportStorageInventoryReport',
    })
  },
})

function report({ data, extra }: Answer): Report<Kind> {
  const storages: { storageId: number; storageName: string }[] = extra?.storageList ?? []
  const columns = storages.flatMap(({ storageId, storageName }) =>
    counts.map(
      ([title, name]): ReportColumn<Kind> => ({
        group: storageName,
        title: text(title),
        kind: 'count',
        numberCss: name === 'invqty' ? 'bad' : '',
        value(kind) {
          const found = kind.find((each) => isSame(each.storage_id, storageId))
          return found ? found[name] : ''
        },
      }),
    ),
  )
  const product: ReportColumn<Kind> = {
    title: t('common.thProduct'),
    pinned: 96,
    value: ([first]) => first?.product_name,
  }
  return { columns: [product, ...columns], bands: [{ rows: sorted(data) }] }
}

/** Ids can come as texts. */
const isSame = (one: unknown, other: unknown) => String(one) === String(other)

/** Each kind is known by its key and its place among the others: "401-12". */
const sorted = (kinds: Record<string, Kind> | null): Kind[] =>
  Object.entries(kinds ?? {})
    .map(([key, kind]) => ({ place: Number(key.split('-')[1]) || 0, kind: kind ?? [] }))
    .sort((a, b) => a.place - b.place)
    .map(({ kind }) => kind)
