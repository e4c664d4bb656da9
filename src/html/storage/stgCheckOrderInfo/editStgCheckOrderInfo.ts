// Changes what is known of a stock check besides its lines.
import { date, RecordForm, text, unseen } from '#blocks/recordScreen'
import type { StgCheckOrderInfo } from '#business/storages'
import { initWindowReady, t } from '#runtime'

const say = (key: string) => t(`editStgCheckOrderInfo.${key}`)

initWindowReady({
  plusReady() {
    new RecordForm<StgCheckOrderInfo>({
      load: '/storage/stgCheckOrderInfo/loadStgCheckOrderInfo',
      fields: [
        unseen('id'),
        date('checkDate', say('lblCheckDate')),
        text('checkState', say('lblCheckState')),
        text('comType', say('lblComType')),
        text('cusComId', say('lblCusComId')),
        text('storageId', say('lblStorageId')),
        text('totalQty', say('lblTotalQty')),
      ],
      defaults: { checkState: '0', comType: '0' },
      save: '/storage/stgCheckOrderInfo/updateStgCheckOrderInfo',
      list: '/html/storage/stgCheckOrderInfo/listStgCheckOrderInfo.html',
    })
  },
})
