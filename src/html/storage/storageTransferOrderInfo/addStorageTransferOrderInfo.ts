// Linen is to move from one storage to another: as much of each product as the one holds.
import { pick } from '#blocks/form'
import { LineForm, numbered } from '#blocks/lineForm'
import { chosen, lines, part, picked, RecordForm, unseen } from '#blocks/recordScreen'
import type { ComProductId } from '#business/products'
import type { StorageTransferOrderInfo } from '#business/storages'
import { alert, confirm } from '#kit'
import { initWindowReady, t } from '#runtime'

const text = (key: string) => t(`addStorageTransferOrderInfo.${key}`)

interface Line {
  productId: ComProductId
  productName: string
  spec: string
  systemQty: number
  qty: string
}

initWindowReady({
  plusReady() {
    const products = new LineForm<Line>({
      title: ({ productName }) => productName,
      facts: [{ title: t('common.thInvQty'), kind: 'count', value: ({ systemQty }) => systemQty }],
      columns: [
        {
          ...{ name: 'qty', title: t('common.thQty'), kind: 'count', required: true, min: 1 },
          limit: { of: ({ systemQty }) => systemQty, text: text('msgQtyError') },
        },
      ],
      adding: {
        text: text('btnAddProduct'),
        choose: chooseProducts,
        id: ({ productId }) => productId,
      },
      fields: (rows) => ({
        ...numbered(
          'storageTransferOrderDetailList',
          rows.map(({ productId, qty }) => ({ productId, qty })),
        ),
        productName: rows.map(({ productName }) => productName),
      }),
    })

    async function chooseProducts(): Promise<Line[]> {
      const { outStorageId: storageId } = form.values
      if (storageId) {
        const found = await pick('storageProduct', { isMultiple: true, params: { storageId } })
        return found.map((product) => ({ ...product, qty: '' }))
      }
      await alert(text('msgNoOutStorage'))
      chooseStorage()
      return []
    }

    /** What was chosen from the former storage may not lie in another. */
    async function chooseStorage(): Promise<void> {
      const [{ storageId, storageName }] = await pick('storage')
      if (products.lines.length && String(storageId) !== form.values.outStorageId) {
        const title = t('common.msgTitle')
        if (!(await confirm(text('msgConfirmStorage'), { title, danger: true }))) return
        products.clear()
      }
      form.set({ outStorageId: storageId, outStorageName: storageName })
    }

    const form: RecordForm<StorageTransferOrderInfo> = new RecordForm<StorageTransferOrderInfo>({
      fields: [
        unseen('sourceType', { preset: 0 }),
        unseen('outStorageId'),
        chosen('outStorageName', text('lblOutStorageName'), {
          required: true,
          hint: text('txtOutStorageName'),
          open: chooseStorage,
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
      seenIn: '/html/storage/storageTransferOrderInfo/listStorageTransferOrderInfo.html',
    })
  },
})
