// The linen of a customer is counted by its chips; people correct what the reader has missed.
import { LineForm, numbered } from '#blocks/lineForm'
import { ReadingPart } from '#blocks/reading'
import { date, part, RecordForm, warning } from '#blocks/recordScreen'
import { ProductReader, readToLines } from '#business/chips/reading'
import { customerChoice } from '#business/companies/customerChoice'
import { nameAmong } from '#business/products'
import type { StgCheckOrderDetail, StgCheckOrderInfo } from '#business/storages'
import { format, initWindowReady, t } from '#runtime'

const text = (key: string) => t(`addStgCheckOrderInfo.${key}`)

initWindowReady({
  plusReady() {
    // Made before the reading part, whose callbacks fill these lines and clear what was typed in
    // them.
    const counted = new LineForm<StgCheckOrderDetail>({
      title: ({ productName }) => productName,
      id: ({ productId }) => productId,
      facts: [{ title: t('common.thScanQty'), kind: 'count', value: ({ scanQty }) => scanQty }],
      columns: [{ name: 'checkQty', title: text('thCheckQty'), kind: 'count', required: true }],
      // The name is only for the screen and is taken out; the product, the count read and the
      // corrected count are sent.
      fields: (lines) =>
        numbered(
          'stgCheckOrderDetailList',
          lines.map(({ productName, ...line }) => line),
        ),
    })
    const linen = new ReadingPart({
      make(place, changed) {
        // The type is written out because onChange mentions the const within its own initial
        // value, where TypeScript can't infer it.
        const products: ProductReader = new ProductReader(place, {
          noProducts: text('msgNoTag'),
          onClear: () => counted.forgetTyped(),
          onChange() {
            // Each product read becomes a line whose two counts start out equal: 12 chips give 12
            // and 12. Only checkQty has a field to correct, so the difference from the reader
            // stays visible in what is saved.
            readToLines(products, counted, (read) =>
              read.map((line) => ({
                productId: line.comProductId ?? '',
                productName: nameAmong(line, read),
                scanQty: line.qty,
                checkQty: line.qty,
              })),
            )
            // Reported last, when the lines already match the reading.
            changed()
          },
        })
        return products
      },
      // The chips go along as one text with commas, besides the counts for each product.
      fields: ({ reader }) => ({ chipIds: reader.codes.join() }),
    })
    // Today is filled in as the date but can be changed. The reading and the lines are parts of
    // this form, so one save sends everything.
    new RecordForm<StgCheckOrderInfo>({
      fields: [
        warning(text('txtNote')),
        date('checkDate', text('lblCheckDate'), {
          preset: format(new Date(), 'yyyy-MM-dd'),
          required: true,
        }),
        ...customerChoice<StgCheckOrderInfo>({ text, required: true }),
        part(linen),
        part(counted),
      ],
      save: '/storage/stgCheckOrderInfo/saveStgCheckOrderInfo',
      list: '/html/storage/stgCheckOrderInfo/listStgCheckOrderInfo.html',
    })
  },
})
