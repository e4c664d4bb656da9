// Linen is to move from one storage to another: as much of each product as the one holds.
import { LineForm, numbered } from '#blocks/lineForm'
import { chosen, lines, part, picked, RecordForm, unseen } from '#blocks/recordScreen'
import type { StorageTransferOrderInfo } from '#business/storages'
import { chooseStorage, pickStored, type StockLine, stockCounts } from '#business/storages/goods'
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
      chooseOutStorage()
      return []
    }

    async function chooseOutStorage(): Promise<void> {
      const storage = await chooseStorage(form.values.outStorageId, products)
      if (!storage) return
      form.set({ outStorageId: storage.storageId, outStorageName: storage.storageName })
    }

    const form: RecordForm<StorageTransferOrderInfo> = new RecordForm<StorageTransferOrderInfo>({
      fields: [
        unseen('sourceType', { preset: 0 }),
        unseen('outStorageId'),
        chosen('outStorageName', text('lblOutStorageName'), {
          required: true,
          hint: text('txtOutStorageName'),
          open: chooseOutStorage,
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
      check({ outStorageId, inStorageId }) {
        if (outStorageId === inStorageId) return text('msgStorageError')
        return products.lines.length ? undefined : text('msgNoProduct')
      },
      savedText: '',
    })
  },
})
