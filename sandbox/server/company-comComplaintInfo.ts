// /company/comComplaintInfo/…: complaints of customers, with the words that both sides have for them.
import type { ComComplaintInfo } from '#business/complaints'
import type { World } from '../world'
import { addReply, type Complaint, newComplaint } from '../world/complaints'
import { termsOf } from '../world/people'
import { type Calls, ok, page, type Request, refuse, save } from './call'

/**
 * An unknown dictionary or code gives an empty name instead of an error, so saveLog can record a
 * reply that moves the complaint to no new state.
 */
const nameOf = ({ dicts }: World, dict: string, code: string) =>
  dicts[dict]?.find(({ dictValue }) => dictValue === code)?.dictName ?? ''

/**
 * Builds the answer as a new object, so the stored complaint gains no extra fields. The replies
 * are taken out of the spread and handed over under comComplaintLogList. Names are looked up at
 * each call, so an answer shows the names that hold at that moment.
 */
function named(world: World, { replies, ...complaint }: Complaint): ComComplaintInfo {
  const { comId, cusComId, complaintType, complaintState, currentStaffId } = complaint
  return {
    ...complaint,
    comName: world.companies.get(comId)!.comName,
    cusComName: world.companies.get(cusComId)!.comName,
    complaintTypeName: nameOf(world, 'complaint_type', complaintType),
    complaintStateName: nameOf(world, 'complaint_state', complaintState),
    currentNickname: world.people.get(currentStaffId)?.nickname ?? '',
    comComplaintLogList: replies,
  }
}

/** Those that the user's company has received, or filed. */
const complaintsOf = ({ staff, world }: Request): Complaint[] =>
  world.complaints.where(
    ({ comId, cusComId, state }) =>
      state !== 3 && (comId === staff.comId || cusComId === staff.comId),
  )

/**
 * Searches only what complaintsOf lets through, so a complaint of other companies, or one in state
 * 3, looks just like one that does not exist. Ids are compared as text because the request brings
 * them as text.
 */
const find = (request: Request, id: string): Complaint | undefined =>
  complaintsOf(request).find((each) => String(each.id) === id)

/** Only who has filed a complaint can change it. */
const findOwn = (request: Request, id = ''): Complaint | undefined => {
  const complaint = find(request, id)
  // The filing company stands in cusComId. The company complained about can read the complaint,
  // but gets undefined here and so the same refusal as for an unknown id.
  return complaint?.cusComId === request.staff.comId ? complaint : undefined
}

const missing = () => refuse('投诉不存在！')

/** How many wait for the company's answer. */
export const openComplaints = ({ complaints }: World, comId: number): number =>
  complaints.where(
    (each) => each.comId === comId && each.state === 1 && each.complaintState !== '2',
  ).length

export const comComplaintInfo: Calls = {
  '/company/comComplaintInfo/loadComComplaintInfoList': (request) => {
    const { params, world } = request
    // A filter that the request leaves out lets each complaint pass; one that is sent must match
    // exactly.
    const isAsked = (name: 'complaintType' | 'complaintState', complaint: Complaint) =>
      !params.has(name) || complaint[name] === params.text(name)
    const found = complaintsOf(request).filter((complaint) => {
      // Days are compared as text, which follows the calendar for dates written year first with
      // padded zeros: 2024-05-09 comes before 2024-05-10. An empty end date is replaced by the
      // complaint's own day, so the range stays open.
      const day = complaint.createTime.slice(0, 10)
      return (
        isAsked('complaintType', complaint) &&
        isAsked('complaintState', complaint) &&
        day >= params.text('startDate') &&
        day <= (params.text('endDate') || day)
      )
    })
    // The reversal happens in place, but on the new array that filter made, so the order of the
    // table is untouched.
    const rows = found.reverse().map((complaint) => named(world, complaint))
    return ok(page(rows, params))
  },

  '/company/comComplaintInfo/loadComComplaintInfo': (request) => {
    const complaint = find(request, request.params.text('id'))
    return complaint ? ok(named(request.world, complaint)) : missing()
  },

  '/company/comComplaintInfo/saveComComplaintInfo': save(({ params, staff, world }) => {
    const comId = params.number('comId')
    // A complaint needs terms in which the user's company is the customer of the company
    // complained about.
    if (!termsOf(world, { comId, cusComId: staff.comId })) return refuse('请选择洗涤公司！')
    const [complaintType, content] = [params.text('complaintType'), params.text('content')]
    if (!complaintType || !content) return refuse('请填写投诉类型和投诉详情！')
    const images = params.text('images')
    // The filing company comes from the user's record and not from the form, so nobody can file in
    // another company's name.
    const given = { comId, cusComId: staff.comId, complaintType, content, images }
    return ok({ id: world.complaints.add(newComplaint(given)).id })
  }),

  /** A customer's answer changes nothing but the log. */
  '/company/comComplaintInfo/saveLog': save((request) => {
    const { params, staff, world } = request
    const complaint = find(request, params.text('complaintId'))
    if (!complaint) return missing()
    // Only the company complained about may set a state or a handler. For the customer both stay
    // empty, whatever the request says.
    const isWasher = complaint.comId === staff.comId
    const complaintState = isWasher ? params.text('complaintState') : ''
    const handler = isWasher ? world.people.get(params.text('currentStaffId')) : undefined
    if (complaintState) complaint.complaintState = complaintState
    // A named handler takes over. Without one, state '2' resets the handler to 0, and any other
    // reply leaves the earlier handler in place.
    if (handler || complaintState === '2') complaint.currentStaffId = handler?.staffId ?? 0
    addReply(complaint, staff, {
      complaintStateName: nameOf(world, 'complaint_state', complaintState),
      content: params.text('content'),
      currentNickname: handler?.nickname ?? '',
    })
    return ok()
  }),

  '/company/comComplaintInfo/updateComComplaintInfo': save((request) => {
    const { params } = request
    const complaint = findOwn(request, params.text('id'))
    if (!complaint) return missing()
    // Both fields are overwritten with what the request says, whereas saveLog keeps the old state
    // when none is sent.
    complaint.complaintType = params.text('complaintType')
    complaint.complaintState = params.text('complaintState')
    return ok()
  }),

  '/company/comComplaintInfo/updateState': save((request) => {
    const { params } = request
    // Only the first id of the list counts. An empty list gives undefined, for which findOwn falls
    // back to an empty id.
    const complaint = findOwn(request, params.list('id')[0])
    if (!complaint) return missing()
    // Whatever is not 2 becomes 3, and complaintsOf hides state 3, so from then on neither side
    // can load, answer or change the complaint.
    complaint.state = params.number('state') === 2 ? 2 : 3
    return ok()
  }),
}
