// /payment/payMerchantApplyment/…: companies apply for accounts into which their payments are collected.
import type { ApplyState, MerchantBank, PayMerchantApplyment } from '#business/merchants'
import { now } from '../world/calendar'
import { type Calls, forAdministrators, ok, page, type Request, refuse, save } from './call'
import { Download } from './download'
import { type Paragraph, pdf } from './pdf'

const path = '/payment/payMerchantApplyment/'

/**
 * Makes a one-column PDF: a centred title, then one paragraph for each line. The title also names
 * the downloaded file.
 */
const sheet = (title: string, lines: string[]) => {
  const paragraphs: Paragraph[] = [
    { text: title, size: 20, align: 'center' },
    ...lines.map((text) => ({ text, above: 12 })),
  ]
  return new Download(new Blob([pdf(paragraphs)], { type: 'application/pdf' }), `${title}.pdf`)
}

/**
 * Finds the application by company and not by an id from the request. `apply` uses this to decide
 * between changing a record and adding one.
 */
const ownApplyment = ({ world, staff }: Request) =>
  world.applyments.find(({ comId }) => comId === staff.comId)

/** Whoever applies again begins a new review. */
const apply = save((request) => {
  const { world, staff, params } = request
  const company = world.companies.get(staff.comId)
  if (!company) return refuse('您还没有加入公司！')
  // The sent id is dropped, or Object.assign below could give the company's record another id.
  const { id: _, ...sent } = params.texts()
  const begun = { comId: company.comId, comName: company.comName, createTime: now() }
  // Later spreads win, so the company's id and name come from its own record whatever the form
  // says. State 0 and an empty checkResult wipe out the last decision.
  const fields = { ...sent, ...begun, applyState: 0, checkResult: '' } as PayMerchantApplyment
  const own = ownApplyment(request)
  // A repeated application changes the record in place: it keeps its id, and the company doesn't
  // get a second one.
  if (own) Object.assign(own, fields)
  else world.applyments.add({ ...fields, payBank: '', wxMchId: '' })
  return ok()
})

/**
 * Looks an application up by the id sent, whichever company it belongs to. It is used in the
 * administrators' calls below, while companies reach theirs through ownApplyment.
 */
const asked = ({ world, params }: Request) => world.applyments.get(params.text('id'))

export const payMerchantApplyment: Calls = {
  // A company that hasn't applied gets a successful answer without data, not a refusal.
  [`${path}loadCompanyApplyment`]: (request) => ok(ownApplyment(request)),
  [`${path}savePayMerchantApplyment`]: apply,
  [`${path}savePersonApplyment`]: apply,
  '/payment/saveApplyment': apply,

  [`${path}downloadAuthDoc`]: () =>
    sheet('经办人授权书', [
      '兹授权　　　　　（身份证号　　　　　　　　）办理本公司的收款账户。',
      '公司（盖章）：',
    ]),

  ...forAdministrators({
    [`${path}loadPayMerchantApplymentList`]: ({ world, params }) => {
      const [start, end] = [params.text('startDate'), params.text('endDate')]
      // The state must match exactly, while a blank date sets no limit. Dates are compared as
      // texts, which works as long as both begin with year, month and day. Cutting createTime to
      // ten characters keeps the last day in: "2024-05-31 18:20" would sort after "2024-05-31".
      const isAsked = ({ createTime, applyState }: PayMerchantApplyment) =>
        applyState === params.number('applyState') &&
        (!start || createTime.slice(0, 10) >= start) &&
        (!end || createTime.slice(0, 10) <= end)
      return ok(page(world.applyments.where(isAsked), params))
    },

    [`${path}loadPayMerchantApplyment`]: (request) => {
      const applyment = asked(request)
      return applyment ? ok(applyment) : refuse('申请单不存在！')
    },

    [`${path}updateApplyState`]: save((request) => {
      const { params, world } = request
      const applyment = asked(request)
      if (!applyment) return refuse('申请单不存在！')
      const wxMchId = params.text('wxMchId')
      Object.assign(applyment, {
        applyState: params.number('applyState') as ApplyState,
        payBank: params.text('payBank') as MerchantBank,
        wxMchId,
        checkResult: params.text('checkResult'),
      })
      const company = world.companies.get(applyment.comId)
      // This reads applyState after the assignment above, so it sees the new decision. Only state
      // 2 with a merchant number passes it on to the company, as a number where the application
      // keeps text. Other decisions leave the company's number as it is.
      if (company && applyment.applyState === 2 && wxMchId) company.wxMchId = Number(wxMchId)
      return ok()
    }),

    [`${path}downloadApplymentInfo`]: (request) => {
      const applyment = asked(request)
      if (!applyment) return undefined
      const { comFullName, businessLicenseNo, legalPersonName } = applyment
      return sheet('商户申请资料', [comFullName, businessLicenseNo, legalPersonName])
    },
  }),
}
