// /washing/companyProductInfo/…ByChipCodes: which products read chips stand for.
import { sortByProduct } from '../world/register'
import { type Calls, ok, refuse } from './call'

/**
 * Both calls have sortByProduct divide the chip codes into piles by company product and turn a
 * pile into one row with its size as qty: 5 chips of one product become that product's fields plus
 * qty 5.
 */
export const productsOfChips: Calls = {
  '/washing/companyProductInfo/ajax/loadProductByChipCodes': ({ params, world }) => {
    const { kinds, unknown, unbooked, out } = sortByProduct(world, params.split('chipCodes'))
    // A single piece under way refuses the whole request before any row is built. The Set then
    // names a customer once, however many of its pieces are among them.
    const underWay = out.filter(({ place }) => place === 'under way')
    if (underWay.length) {
      const customers = new Set(
        underWay.map(({ atComId }) => world.companies.get(atComId)!.comName),
      )
      return refuse(`有${underWay.length}件布草已经配货，正在配送途中`, { cusList: [...customers] })
    }
    const known = [...kinds].map(([comProductId, pile]) => ({
      ...world.companyProducts.get(comProductId)!,
      qty: pile.length,
    }))
    // Unknown chips share one row with an empty comProductId, added last and only when there are
    // some.
    const rest = { comProductId: '', productName: '未知品类', qty: unknown.length }
    return ok(unknown.length ? [...known, rest] : known, {
      notInChipList: unbooked,
      notStorageQty: unbooked.length,
      outStateChipList: out.map(({ chipCode }) => chipCode),
    })
  },

  /** What of it lies in the storage that it shall leave. */
  '/washing/companyProductInfo/ajax/findByChipCodesForStorageOut': ({ params, staff, world }) => {
    const storage = world.storages.get(params.text('storageId'))
    // A storageId that finds nothing gives undefined, which differs from the staff's comId, so an
    // absent storage is refused here too and storage.state is read only when there is one.
    if (storage?.comId !== staff.comId || storage.state !== 1) return refuse('请选择仓库！')
    const { kinds, unknown, unbooked } = sortByProduct(world, params.split('chipCodes'))
    const known = [...kinds].flatMap(([comProductId, pile]) => {
      // Pieces of the pile that lie elsewhere are not counted, and a product with none here gives
      // no row, as flatMap drops the empty array.
      const here = pile.filter(
        ({ place, storageId }) => place === 'storage' && storageId === storage.storageId,
      )
      const product = world.companyProducts.get(comProductId)!
      return here.length ? { ...product, qty: here.length } : []
    })
    const rest = { comProductId: '', productName: '未知品类', qty: unknown.length }
    return ok(unknown.length ? [...known, rest] : known, { notInChipList: unbooked })
  },
}
