// /payment/payShareUser/…: distributors and their registration at the payment provider.
import type { PayShareUser } from '#business/distributors'
import { now } from '../world/calendar'
import { newRegistration, registrationOf } from '../world/distributors'
import { type Answer, type Calls, ok, page, type Request, refuse, save } from './call'
import type { Params } from './params'
import { receivePicture } from './upload'

const missing = () => refuse('分销员申请不存在！')

/** People know their own registration, the platform all of them. */
const isKnownTo = ({ staff }: Request, user: PayShareUser) =>
  user.state === 1 && (staff.superStaff === 1 || user.staffId === staff.staffId)

/**
 * Finds the registration named by `id` and runs the given step on it only if the user may see it.
 * An unknown id and somebody else's registration get the same answer, so the refusal doesn't tell
 * which it was.
 */
function change(request: Request, run: (user: PayShareUser) => Answer): Answer {
  const user = request.world.payShareUsers.get(request.params.text('id'))
  return user && isKnownTo(request, user) ? run(user) : missing()
}

/**
 * The fields that a form may set. Owner, company, state, wxMchId and mchTokenNo are left out, so a
 * form can't change them through readForm.
 */
const entered = [
  'name',
  'certType',
  'certNo',
  'certValidityType',
  'certBeginDate',
  'certEndDate',
  'certPic1',
  'certPic1FileId',
  'certPic2',
  'certPic2FileId',
  'cardType',
  'cardNo',
  'cardPic1',
  'cardPic1FileId',
  'cardPic2',
  'cardPic2FileId',
  'provId',
  'areaId',
  'bankCode',
  'bankName',
  'branchCode',
  'branchName',
  'mobileNo',
  'loginName',
  'email',
]

/**
 * The result has an entry for each listed name, sent or not. Saving an existing registration
 * therefore replaces all of these fields, and a client has to send the whole form.
 */
const readForm = (params: Params): Partial<PayShareUser> =>
  Object.fromEntries(entered.map((name) => [name, params.text(name)]))

/** The provider takes nobody whose papers it can't look at. */
function register(user: PayShareUser): void {
  const papers = [
    user.certPic1FileId,
    user.certPic2FileId,
    user.cardPic1FileId,
    user.cardPic2FileId,
  ]
  // All four file ids and both bank codes must be there; otherwise the registration stays as it
  // was, without an error. Callers that need to know must look at the fields afterwards.
  if (papers.every(Boolean) && user.bankCode && user.branchCode) {
    // An existing number is kept, so registering again is harmless to it. Id 42 becomes
    // "1600000042".
    user.wxMchId ||= `16${String(user.id).padStart(8, '0')}`
  }
}

const openAccount = (user: PayShareUser): void => {
  // The token is built from wxMchId, so register has to come first. Without a number nothing
  // happens; "1600000042" gives "T1600000042".
  if (user.wxMchId) user.mchTokenNo ||= `T${user.wxMchId}`
}

/** What stands on the papers: always the same here, whatever is photographed. */
const readings: Record<string, object> = {
  F02: { name: '顾安然', idNo: '320611190002020037' },
  F03: { signDate: '2021.06.18', expireDate: '2041.06.18' },
  F13: { cardNo: '6200 3301 0012 3456 789' },
}

export const payShareUser: Calls = {
  '/payment/payShareUser/uploadFile': (request) => {
    const { params, site } = request
    const imgurl = receivePicture(request)
    if (!imgurl) return { state: false, message: '只能上传图片！' }
    // Readings go along only if the client asks for them with isOcr "1" and the file type has one.
    const extra = params.text('isOcr') === '1' ? readings[params.text('fileType')] : undefined
    // The file id comes from the number of pictures, counted after receivePicture has run.
    return { state: true, imgurl, fileId: `F${site.pictures.length}`, extra }
  },

  '/payment/payShareUser/loadSelfPayShareUser': ({ world, staff }) =>
    ok(registrationOf(world, staff.staffId)),

  '/payment/payShareUser/loadPayShareUser': (request) => change(request, (user) => ok(user)),

  '/payment/payShareUser/loadPayShareUserList': (request) => {
    const { params, world } = request
    const fields = ['branchName', 'cardNo', 'certNo', 'loginName', 'mobileNo', 'name', 'wxMchId']
    // A registration must contain the text of each search field somewhere. A field left blank
    // narrows nothing, since any text contains the empty one.
    const found = world.payShareUsers.where(
      (user) =>
        isKnownTo(request, user) &&
        fields.every((name) =>
          String(user[name as keyof PayShareUser]).includes(params.text(name)),
        ),
    )
    return ok(page(found.reverse(), params))
  },

  '/payment/payShareUser/savePayShareUser': save((request) => {
    const { params, world, staff } = request
    if (params.has('id')) {
      return change(request, (user) => {
        // Object.assign returns the same user, so register already judges the new papers.
        register(Object.assign(user, readForm(params)))
        return ok()
      })
    }
    const isPlatform = staff.superStaff === 1
    // The platform may register somebody else. If the person it names isn't found, or the user
    // isn't the platform, the registration belongs to the user.
    const owner = (isPlatform && world.people.get(params.text('staffId'))) || staff
    const company = isPlatform ? world.companies.get(params.text('comId')) : undefined
    const user = world.payShareUsers.add(
      newRegistration({
        ...readForm(params),
        staffId: owner.staffId,
        staffName: owner.nickname,
        createTime: now(),
        comId: company?.comId ?? 0,
        comName: company?.comName ?? '',
      }),
    )
    // The number is made from the id, so register works on the row that the table returned and not
    // on the form.
    register(user)
    return ok()
  }),

  /** Asks the provider how far it is. */
  '/payment/payShareUser/queryAndUpdateInfo': save(({ params, world, staff }) => {
    // Registrations without a number are left out first, so a blank huifuId can't match one of
    // them.
    const user = world.payShareUsers.find(
      ({ wxMchId, state }) => state === 1 && !!wxMchId && wxMchId === params.text('huifuId'),
    )
    if (staff.superStaff !== 1 || !user) return refuse('没有平台账号，请在详情中重新提交进件！')
    openAccount(user)
    return ok()
  }),

  '/payment/payShareUser/saveReRegPayShareUser': save((request) =>
    change(request, (user) => {
      register(user)
      openAccount(user)
      // Success is judged by the token: it is there if the papers sufficed now or an earlier
      // attempt had already brought it.
      return user.mchTokenNo ? ok() : refuse('资料不完整，请修改后重新提交！')
    }),
  ),

  '/payment/payShareUser/updateState': save((request) => {
    const { params, world } = request
    const ids = params.list('id')
    const ended = world.payShareUsers.where(
      (user) => isKnownTo(request, user) && ids.includes(String(user.id)),
    )
    // State 3 fails isKnownTo from here on, so ended registrations vanish from the lists and can't
    // be changed again. Ids that aren't found are passed over as long as one was.
    for (const user of ended) user.state = 3
    return ended.length ? ok() : missing()
  }),
}
