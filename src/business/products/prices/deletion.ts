// A product goes by being merged into another one, which takes over its linen, its prices and what is owed of it.
import { deleteByMerging, type Merging } from '#blocks/merge'
import { nameNote } from '#business/products'
import { t } from '#runtime'

type Product = { productName: string; spec: string; color: string }

export const deleteProduct = <T extends Product>(
  merging: Pick<Merging<T>, 'record' | 'records' | 'id' | 'url' | 'data'> & Partial<Merging<T>>,
): Promise<boolean> =>
  deleteByMerging<T>({
    name: ({ productName }) => productName,
    note: nameNote,
    title: t('listProductInfo.dlgTitle'),
    tip: [t('listProductInfo.lblDeleteTip1'), t('listProductInfo.lblDeleteTip2')],
    nothingChosen: t('listProductInfo.msgMustSelectOne'),
    otherName: { question: t('listProductInfo.msgConfirmMerge') },
    done: t('common.msgDeleteSuccess'),
    ...merging,
  })
