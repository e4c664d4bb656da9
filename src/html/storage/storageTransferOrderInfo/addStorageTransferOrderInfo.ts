// Linen is to move from one storage to another: as much of each product as the one holds.
import { pickInto } from '#blocks/form'
import { LineForm, numbered } from '#blocks/lineForm'
import { lines, part, picked, RecordForm, unseen } from '#blocks/recordScreen'
import type { StorageTransferOrderInfo } from '#business/storages'
import { pickStored, type StockLine, stockCounts } from '#business/storages/goods'
import { alert } from '#kit'
import { initWindowReady, t } from '#runtime'

const text = (key: string) => t(`addStorageTransferOrderInfo.${key}`)

initWindowReady({
  plusReady() {
    const products = new LineForm<StockLine>({
      ...stockCounts(text('msgQtyError')),
      adding: {
        text: text('btnAddProduct'),
        choose: chooseProducts,
      },
      fields: (rows) => ({
        ...numbered(
          'storageTransferOrderDetailList',
          rows.map(({ productId, qty }) => ({ productId, qty })),
        ),
        productName: rows.map(({ productName }) => productName),
      }),
    })

    async function chooseProducts(): Promise<StockLine[]> {
      const { outStorageId } = form.values
      if (outStorageId) {
        return (await pickStored(outStorageId)).map((product) => ({ ...product, qty: '' }))
      }
      await alert(text('msgNoOutStorage'))
      pickInto('storage', { key: 'outStorageId', name: 'outStorageName' })
      return []
    }

    const form: RecordForm<StorageTransferOrderInfo> = new RecordForm<StorageTransferOrderInfo>({
      fields: [
        unseen('sourceType', { preset: 0 }),
        picked('outStorageId', text('lblOutStorageName'), {
          from: 'storage',
          shows: 'outStorageName',
          required: true,
          hint: text('txtOutStorageName'),
        }),
        picked('inStorageId', text('lblInStorageName'), {
          from: 'storage',
          shows: 'inStorageName',
          required: true,
        }),
        part(products),
        lines('note', text('lblNote'), { max: 200 }),
      ],
      save: '/storage/storageTransferOrderInfo/saveStorageTransferOrderInfo',
      check: ({ outStorageId, inStorageId }) =>
        outStorageId === inStorageId ? text('msgStorageError') : undefined,
      savedText: '',
    })
  },
})
