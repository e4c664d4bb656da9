// /member/…: the older profile form, which reads its answers in a way of its own.
import { type Calls, ok } from './call'
import { receivePicture } from './upload'

export const member: Calls = {
  '/member/updateLogo': (request) => {
    const imgUrl = receivePicture(request)
    if (!imgUrl) return { state: false, message: '只能上传图片！' }
    request.staff.headimgurl = imgUrl
    return { state: true, imgUrl }
  },

  '/member/updateMemberInfo': ({ params, staff }) => {
    const nickname = params.text('nickName')
    if (!nickname) return ok(undefined, { state: false, msg: '姓名不能为空！' })
    staff.nickname = nickname
    if (params.has('sex')) staff.sex = params.number('sex') === 1 ? 1 : 0
    return ok(undefined, { state: true, msg: '更新成功！' })
  },
}
