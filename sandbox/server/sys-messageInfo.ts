// /sys/messageInfo/…: what people are told, and the notices that the platform writes.
import type { MessageInfo } from '#business/platform'
import { now } from '../world/calendar'
import { type Calls, forAdministrators, ok, page, type Request, refuse, save } from './call'
import { customersOf } from './company-companyInfo-customers'
import { companiesOf } from './people'

/**
 * Shows people their own messages, counts the unread ones and lets administrators send notices. A
 * message has `messageState` 0 until it is read and 1 afterwards; `readMessage` sets this when a
 * record is opened from a message, `updateMessageStaffState` on request. Single messages are found
 * through `ownMessage`, for which a message to somebody else does not exist.
 */
const ownMessage = ({ params, staff, world }: Request, name = 'refId') => {
  const message = world.messages.get(params.text(name))
  return message?.staffId === staff.staffId ? message : undefined
}

/** Whoever opens a record from a message has read it. Answers the message if that is news. */
export function readMessage(request: Request): MessageInfo | undefined {
  const message = ownMessage(request, 'msgRefId')
  // Stops for a message that was not found, since undefined is not 0, as well as for one already
  // read.
  if (message?.messageState !== 0) return undefined
  message.messageState = 1
  return message
}

const missing = () => refuse('消息不存在！')
const path = '/sys/messageInfo/ajax/'

export const messageInfo: Calls = {
  [`${path}loadStaffMessageCount`]: ({ staff, world }) => {
    // Unread messages are gathered over all companies first, then counted for each company that
    // the person can act for.
    const unread = world.messages.where(
      (message) => message.staffId === staff.staffId && message.messageState === 0,
    )
    const countIn = (comId: number) => unread.filter((message) => message.comId === comId).length
    return ok(
      companiesOf(world, staff).map(({ comId }) => ({ com_id: comId, cnt: countIn(comId) })),
      { currMessageCount: countIn(staff.comId) },
    )
  },

  [`${path}loadMessageInfoList`]: ({ params, staff, world }) => {
    const own = world.messages.where(
      (message) => message.staffId === staff.staffId && message.comId === staff.comId,
    )
    // Messages written at the same moment are ordered by `refId`, the higher first, which keeps
    // the pages stable.
    return ok(
      page(
        own.sort((a, b) => b.createTime.localeCompare(a.createTime) || b.refId - a.refId),
        params,
      ),
    )
  },

  [`${path}updateMessageStaffState`]: save((request) => {
    const message = ownMessage(request)
    if (!message) return missing()
    // Anything but 1 marks the message as unread again.
    message.messageState = request.params.number('messageState') === 1 ? 1 : 0
    return ok()
  }),

  [`${path}updateState`]: save((request) => {
    const message = ownMessage(request)
    if (!message) return missing()
    // Takes away this person's copy only, as a notice is stored once for each receiver.
    request.world.messages.remove(message.refId)
    return ok()
  }),

  ...forAdministrators({
    /** To the company's own staff, or to those of its customers. */
    [`${path}sendWarnMessage`]: save((request) => {
      const { params, world } = request
      const comId = params.number('comId')
      const content = params.text('content')
      if (!world.companies.get(comId) || !content) return refuse('请选择洗涤公司并填写消息内容！')
      const chosen = params.split('cusComIds').map(Number)
      // No choice means all customers; a chosen id that is not a customer of this company drops
      // out.
      const customers = customersOf(request, comId)
        .map((customer) => customer.comId)
        .filter((id) => !chosen.length || chosen.includes(id))
      // Without the flag the notice goes to the company itself, and `cusComIds` has no effect.
      const receivers = params.number('sendCusFlag') === 1 ? customers : [comId]
      const messageId = Math.max(...world.messages.rows.map((message) => message.messageId)) + 1
      // `comId` is now the member's company, not the one asked for, so each copy counts as unread
      // in the right company. All copies share one `messageId`.
      for (const { comId, staffId } of world.members.where(
        (member) => receivers.includes(member.comId) && member.state === 1,
      )) {
        world.messages.add({
          messageId,
          comId,
          staffId,
          content,
          createTime: now(),
          businessId: 0,
          businessUrl: '',
          messageType: 0,
          messageState: 0,
        })
      }
      return ok()
    }),
  }),
}
