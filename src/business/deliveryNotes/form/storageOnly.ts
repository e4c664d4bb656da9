import type { ProductReaderOptions } from '#business/chips/reading'
import { alert } from '#kit'
import { t } from '#runtime'

/** Makers send only what lies in the storage that they have chosen: it has to be known before anything is read. */
export const fromStorageOnly = (
  storageId: () => string | undefined,
): Pick<ProductReaderOptions, 'url' | 'fields' | 'onBeforeRead'> => ({
  url: '/washing/companyProductInfo/ajax/findByChipCodesForStorageOut',
  fields: () => ({ storageId: storageId() }),
  onBeforeRead() {
    if (storageId()) return true
    alert(t('makerOut.msgNoStorage'))
    return false
  },
})
