// /storage/productChipInfo/…: the register of chips.
import { countChips } from '../world/inventory'
import { distinct, moveChips, productChosen, scrap } from '../world/register'
import { type Calls, ok, refuse, save } from './call'

/**
 * Moves chips from one product to another, scraps them and counts those of a storage. The handlers
 * check the request and then leave the work to the functions of the world.
 */
export const productChipInfo: Calls = {
  '/storage/productChipInfo/ajax/updateProductIdNew': save(({ params, staff, world }) => {
    const ids = [params.number('newProductId'), params.number('sysProductId')] as const
    const product = productChosen(world, staff.comId, ...ids)
    // The new product has to be settled first, because its two ids are what the chips are given
    // below.
    if (!product) return refuse('请选择品类！')
    const { comProductId: productId, refSysProductId } = product
    const from = params.number('oldProductId')
    const moved = moveChips(world, params.split('chipIds'), from, { productId, refSysProductId })
    return moved ? ok() : refuse('没有该品类的标签！')
  }),

  '/storage/productChipInfo/updateStateByChipCodes': ({ params, world }) => {
    const codes = distinct(params.split('chipCodes'))
    // State 3 is the one change taken here; another state is refused just like an empty list of
    // codes.
    if (!codes.length || params.number('state') !== 3) return refuse('请先扫描标签！')
    scrap(world, codes)
    return ok()
  },

  '/storage/productChipInfo/countStorageData': ({ params, staff, world }) => {
    const storageInfo = world.storages.get(params.text('storageId'))
    // A storage that is not found gives undefined, so it is refused like another company's.
    if (storageInfo?.comId !== staff.comId) return refuse('仓库不存在！')
    return ok(countChips(world, storageInfo.storageId), { extra: { storageInfo } })
  },
}
