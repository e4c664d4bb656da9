// Changes what is known of a stock check besides its lines.
import { date, RecordForm, text, unseen } from '#blocks/recordScreen'
import type { StgCheckOrderInfo } from '#business/storages'
import { initWindowReady, t } from '#runtime'

/**
 * Called label because text is already the imported maker of text fields here.
 */
const label = (key: string) => t(`editStgCheckOrderInfo.${key}`)

initWindowReady({
  plusReady() {
    // Loads the record, shows it and sends it to the update address. The id is a field that isn't
    // displayed, so that the update can still tell which check it belongs to. State and company
    // type have 0 as their default.
    new RecordForm<StgCheckOrderInfo>({
      load: '/storage/stgCheckOrderInfo/loadStgCheckOrderInfo',
      fields: [
        unseen('id'),
        date('checkDate', label('lblCheckDate')),
        text('checkState', label('lblCheckState')),
        text('comType', label('lblComType')),
        text('cusComId', label('lblCusComId')),
        text('storageId', label('lblStorageId')),
        text('totalQty', label('lblTotalQty')),
      ],
      defaults: { checkState: '0', comType: '0' },
      save: '/storage/stgCheckOrderInfo/updateStgCheckOrderInfo',
      list: '/html/storage/stgCheckOrderInfo/listStgCheckOrderInfo.html',
    })
  },
})
