// /storage/productChipInfo/…: the register of chips.
import { countChips } from '../world/inventory'
import { moveChips, productChosen } from '../world/register'
import { type Calls, ok, refuse } from './call'

export const productChipInfo: Calls = {
  '/storage/productChipInfo/ajax/updateProductIdNew': ({ params, staff, world }) => {
    const ids = [params.number('newProductId'), params.number('sysProductId')] as const
    const product = productChosen(world, staff.comId, ...ids)
    if (!product) return refuse('请选择品类！')
    const { comProductId: productId, refSysProductId } = product
    const from = params.number('oldProductId')
    const moved = moveChips(world, params.split('chipIds'), from, { productId, refSysProductId })
    return moved ? ok() : refuse('没有该品类的标签！')
  },

  '/storage/productChipInfo/countStorageData': ({ params, staff, world }) => {
    const storageInfo = world.storages.get(params.text('storageId'))
    if (storageInfo?.comId !== staff.comId) return refuse('仓库不存在！')
    return ok(countChips(world, storageInfo.storageId), { extra: { storageInfo } })
  },
}
