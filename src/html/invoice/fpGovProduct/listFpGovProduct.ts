// What the invoices of a washing company can name.
import { textRow } from '#blocks/form'
import { ListScreen } from '#blocks/list'
import { listRow, text } from '#blocks/recordScreen'
import type { FpGovProduct } from '#business/invoices'
import { syncGovProduct } from '#business/invoices/taxPlatform'
import { html } from '#kit'
import { byId, initWindowReady, t } from '#runtime'

/**
 * Lists the goods, searchable by three fields, and refreshes after a successful sync. Unlike the
 * form for goods, it builds its own row fields, so a change to goodsFields does not show up here.
 */
const label = (name: string) => t(`fpGovProduct.${name}`)

initWindowReady({
  plusReady() {
    const list = new ListScreen<FpGovProduct>({
      url: '/invoice/fpGovProduct/ajax/loadFpGovProductList',
      query: html`${['spmc', 'spbm', 'spbmjc'].map((name) => textRow({ name, label: label(name) }))}`,
      queryTitle: label('dlgQuery'),
      row: listRow<FpGovProduct>(
        [
          text('spmc', label('spmc')),
          text('spbmjc', label('lblShortName')),
          ...(['spbm', 'jm', 'dw', 'sl', 'hsbz', 'hsdj'] as const).map((name) =>
            text<FpGovProduct>(name, label(name)),
          ),
        ],
        'spmc',
      ),
    })
    // Waits for the sync before it refreshes, since an earlier refresh could still bring the old
    // goods.
    byId('btnSync').onclick = async () => {
      if (await syncGovProduct()) list.refresh()
    }
  },
})
