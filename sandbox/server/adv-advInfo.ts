// /adv/advInfo/…: marketing messages.
import type { Advert } from '../world/advertising'
import { type Calls, ok, page, type Request, refuse, save } from './call'
import type { Params } from './params'

/**
 * Keeps each company's marketing messages in `world.adverts` and adds readable names when they are
 * shown. Lists and single records pass through `told`, while saving and updating share `read` for
 * the fields common to both forms. The code numbers stored in a record are positions in the two
 * arrays below, so their order must not change.
 */
const kinds = ['短信', '自媒体']
const media = ['头条', '抖音', '微信朋友圈']

/**
 * `sendMedia` holds codes joined by commas: '0,2' becomes '头条，微信朋友圈'. An empty code is turned into
 * -1, which finds nothing, because `Number('')` would be 0 and name the first medium.
 */
const told = (advert: Advert) => ({
  ...advert,
  advTypeName: kinds[advert.advType],
  advMediaName: advert.sendMedia
    .split(',')
    .map((code) => media[Number(code || -1)] ?? '')
    .join('，'),
  areaName: advert.orgInfo,
})

/**
 * Another company's advert counts as not found.
 */
const find = ({ world, staff }: Request, id: string) => {
  const advert = world.adverts.get(id)
  return advert?.comId === staff.comId ? advert : undefined
}

const missing = () => refuse('营销信息不存在！')

/** What both forms have. */
const read = (params: Params) => ({
  advType: params.number('advType') as Advert['advType'],
  title: params.text('title'),
  areaId: params.text('areaId'),
  orgInfo: params.text('orgInfo'),
  sendCount: params.number('sendCount'),
  sendTime: params.text('sendTime'),
})

export const advInfo: Calls = {
  '/adv/advInfo/loadAdvInfoList': ({ world, staff, params }) => {
    const own = world.adverts.where(({ comId }) => comId === staff.comId).reverse()
    return ok(page(own.map(told), params))
  },

  '/adv/advInfo/saveAdvInfo': save(({ world, staff, params: { json } }) => {
    const pictures = [json.text('imgUrl'), ...json.list('imgUrl')].filter(Boolean).join(',')
    return ok(
      world.adverts.add({
        ...read(json),
        comId: staff.comId,
        sendMedia: json.text('sendMedia'),
        content: json.text('content'),
        sendType: json.number('sendType') as Advert['sendType'],
        mobileList: json.text('mobileList'),
        imgUrl: pictures,
        advAttatch: pictures,
        checkState: '待审核',
      }),
    )
  }),

  '/adv/advInfo/ajax/loadAdvInfo': (request) => {
    const advert = find(request, request.params.text('id'))
    return advert ? ok(told(advert)) : missing()
  },

  '/adv/advInfo/ajax/updateAdvInfo': save((request) => {
    // Only the fields of `read` are overwritten; content, media, pictures and `checkState` stay.
    const { params } = request
    const advert = find(request, params.text('id'))
    return advert ? ok(Object.assign(advert, read(params))) : missing()
  }),
}
