// Where pieces of linen have been: those that are read here, or the one that the address names.
import { byContent } from '#blocks/list'
import { type FlowRow, pieceList } from '#business/chipReports/pieces'
import { appRuntime } from '#host'
import { html, nothing } from '#kit'
import { initWindowReady, t, UrlParam } from '#runtime'

/**
 * Each key is looked up under this screen's own prefix, so `text('txtTip')` reads
 * `showChipsFlowList.txtTip`.
 */
const text = (key: string) => t(`showChipsFlowList.${key}`)

initWindowReady({
  plusReady() {
    // Without a code in the address this is undefined, and the list starts with no preset piece.
    const { chipCode } = UrlParam.texts()
    pieceList<FlowRow>({
      url: '/storage/productChipInfo/ajax/queryChipFlowList',
      isWhole: true,
      key: byContent,
      field: 'chipCodes',
      limit: 10,
      presets: { chipCodes: chipCode },
      waits: appRuntime() ? text('txtTip') : t('reader.onlyInApp'),
      queryTitle: text('dlgTitle'),
      empty: t('chipReports.txtNothing'),
      // A missing product name becomes an empty text, so the heading doesn't read "null" or
      // "undefined" before the code.
      group: ({ product_name, chip_code }) => `${product_name ?? ''} ${chip_code}`,
      // Company and note are optional: null or an empty text leaves out the whole paragraph.
      row: ({ operType, create_time, COM_NAME, note }) =>
        html`<div>
            <h3>${operType}</h3>
            ${COM_NAME ? html`<p>${COM_NAME}</p>` : nothing}
            ${note ? html`<p class="bad">${note}</p>` : nothing}
          </div>
          <div class="side"><p>${create_time}</p></div>`,
    })
  },
})
