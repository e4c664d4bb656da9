// What customers have complained about.
import type { ComComplaintInfo, ComplaintReply } from '#business/complaints'
import { type Calendar, now } from './calendar'
import type { People, Person } from './people'
import { Table } from './table'

/** Names of codes and people are added when it is sent. */
export type Complaint = Omit<
  ComComplaintInfo,
  | 'comName'
  | 'cusComName'
  | 'complaintTypeName'
  | 'complaintStateName'
  | 'currentNickname'
  | 'comComplaintLogList'
> & { replies: ComplaintReply[] }

/**
 * State that the complaints add to a world; replies have no table of their own and live inside
 * their complaint.
 */
export interface Complaints {
  complaints: Table<Complaint, 'id'>
}

/**
 * `given` is spread last, so whatever a caller passes wins over the defaults, even the state or
 * the time. The `id` is left out of the result because the table supplies it on adding.
 */
export const newComplaint = (
  given: Pick<Complaint, 'comId' | 'cusComId' | 'complaintType' | 'content'> & Partial<Complaint>,
): Omit<Complaint, 'id'> => ({
  complaintState: '0',
  images: '',
  currentStaffId: 0,
  parentId: 0,
  replayRefId: 0,
  state: 1,
  createTime: now(),
  replies: [],
  ...given,
})

/** Everybody's words stay as they were said; `id` counts within the complaint. */
export const addReply = (
  { replies }: Complaint,
  { nickname }: Pick<Person, 'nickname'>,
  reply: Partial<ComplaintReply>,
): void => {
  // The first reply gets 1, the next 2. As the number comes from the length, it stays unique only
  // while no reply is taken out of the list. `reply` is spread last and can replace anything here,
  // the time and nickname included.
  replies.push({
    id: replies.length + 1,
    nickname,
    createTime: now(),
    complaintStateName: '',
    content: '',
    currentNickname: '',
    ...reply,
  })
}

/**
 * Seeds three complaints, each at a different stage. `file` returns the row, and the later changes
 * to it count on that being the one the table holds.
 */
export function makeComplaints({ cast }: People, calendar: Calendar): Complaints {
  const complaints = new Table<Complaint, 'id'>('id', 1801)
  const { laundry, payer, large, guesthouse, manager, drivers } = cast
  const file = (cusComId: number, ago: number, complaintType: string, content: string) =>
    complaints.add(
      newComplaint({
        comId: laundry.comId,
        cusComId,
        complaintType,
        content,
        createTime: calendar.time(ago, '09:40:00'),
      }),
    )
  const settled = file(large.comId, 40, '2', '上周五的布草晚到了三个小时。')
  addReply(settled, manager, {
    createTime: calendar.time(39, '10:05:00'),
    complaintStateName: '已解决',
    content: '已调整配送路线，今后九点前送达。',
  })
  // `addReply` only appends to the replies, so the complaint's own state has to be set beside it.
  settled.complaintState = '2'

  const open = file(payer.comId, 3, '0', '有十二条浴巾带着黄斑，\n客人退了房。')
  const photo = `/sandbox/pictures/paper?title=${encodeURIComponent('黄斑浴巾')}`
  // The list starts with a comma, so splitting it gives an empty first entry. The second address
  // has a 2 at the end of its title, which keeps the two apart.
  open.images = `,${photo},${photo}2`
  addReply(open, manager, {
    createTime: calendar.time(2, '08:30:00'),
    complaintStateName: '处理中',
    content: '已请司机取回重洗。',
    currentNickname: drivers[0].nickname,
  })
  // The same driver as in the reply's `currentNickname`; the two must change together.
  Object.assign(open, { complaintState: '1', currentStaffId: drivers[0].staffId })

  // Answered, yet still in state '0', and its reply carries the time at which the world is made.
  const asked = file(guesthouse.comId, 1, '4', '司机来得太早，客人还没起床。')
  addReply(asked, manager, { content: '从明天起改到九点以后。' })
  return { complaints }
}
