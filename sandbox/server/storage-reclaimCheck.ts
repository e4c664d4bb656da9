// /storage/reclaimCheck/…: linen that is back at the laundry, told in a signed request.
import { md5 } from 'js-md5'
import { reclaim, sortByProduct } from '../world/register'
import { type Calls, ok, refuse } from './call'

/** The key that only a company's own staff are told. */
export const appKeyOf = ({ comId }: { comId: number }) => md5(`sandbox ${comId}`)

export const reclaimCheck: Calls = {
  '/storage/reclaimCheck/checkChip': ({ params, staff, world }) => {
    const [tm, comId] = [params.text('tm'), params.text('comId')]
    const sign = md5(`${appKeyOf(staff)}comId${comId}tm${tm}`)
    if (params.text('sign') !== sign || Number(comId) !== staff.comId) return refuse('签名不正确！')
    reclaim(world, staff, sortByProduct(world, params.json.split('')).out)
    return ok()
  },
}
