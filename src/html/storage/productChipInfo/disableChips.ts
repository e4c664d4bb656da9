// Worn linen is written off: its chips stand for no product until they are booked in again.
import { ReadingPart } from '#blocks/reading'
import { lines, part, RecordForm } from '#blocks/recordScreen'
import { lineText, ProductReader, readLines } from '#business/chips/reading'
import { html } from '#kit'
import { initWindowReady, t } from '#runtime'

/**
 * Reads chips and, after a question that lists what was read, sends their codes with state 3 and a
 * note. The reader is made inside the reading part but also kept in `products`, since the question
 * is built outside that part and needs the same reading.
 */
const text = (key: string, values = {}) => t(`disableChips.${key}`, values)

initWindowReady({
  plusReady() {
    const nothingRead = t('common.msgNotTag')
    let products: ProductReader | undefined
    const linen = new ReadingPart({
      make(place, onChange) {
        products = new ProductReader(place, {
          onChange,
          noProducts: nothingRead,
          takesAll: true,
          noNames: text('msgNoNames'),
        })
        return products
      },
      // This counts codes and not product lines, so a reading that has codes but no known product
      // still passes.
      check: ({ reader }) => (reader.codes.length ? undefined : nothingRead),
      fields: ({ reader }) => ({
        chipCodes: reader.codes.join(),
        state: 3,
        deviceName: reader.deviceName || t('common.optDevice'),
      }),
      view: (products) => readLines(products),
    })
    const advice = html`<section class="card">
      <p class="advice"><b class="bad">${text('txtUnknown')}<br />${text('txtAgain')}</b></p>
    </section>`
    new RecordForm<{ note: string }>({
      fields: [part({ view: () => advice }), part(linen), lines('note', text('lblNote'))],
      save: '/storage/productChipInfo/updateStateByChipCodes',
      stores: 'change',
      question() {
        // Without a reader both lists are empty, and the question is then only its first line.
        const { lines = [], codes = [] } = products?.read ?? {}
        const pieces = codes.length ? [text('txtCount', { count: codes.length })] : []
        const kinds = lines.map((line) => lineText(line, lines))
        // With 3 codes and 2 product lines, four texts are joined: the opening question, the count
        // of 3 and one text for each line.
        return [text('msgConfirmSave'), ...pieces, ...kinds].join('\n')
      },
      next: () => 'empty',
    })
  },
})
