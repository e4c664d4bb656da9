// What people ask about the platform's own projects, and who solves it.
import type {
  PmCategoryInfo,
  PmProjectInfo,
  PmQuestionInfo,
  PmQuestionLog,
} from '#business/questions'
import { type Calendar, now } from './calendar'
import type { People } from './people'
import { Table } from './table'

/** Names of codes are added when it is sent, and so are the steps. */
export type Question = Omit<
  PmQuestionInfo,
  'catName' | 'levelName' | 'questionStateName' | 'pmQuestionLogList'
>
export type Step = Omit<PmQuestionLog, 'questionStateName'>

export interface Questions {
  pmProjects: Table<PmProjectInfo, 'id'>
  pmCategories: Table<PmCategoryInfo, 'id'>
  pmQuestions: Table<Question, 'id'>
  pmSteps: Table<Step, 'id'>
}

/**
 * Projects, categories, questions and steps made here all carry this `comId`.
 */
const comId = -1

/**
 * A question starts in state '0' with nobody bound to it. `given` comes last, so a `createTime` in
 * it replaces the present one.
 */
export const newQuestion = (given: Partial<Question>): Omit<Question, 'id'> => ({
  comId,
  pmId: 0,
  catId: '',
  level: '',
  questionState: '0',
  title: '',
  description: '',
  attachments: '',
  reporter: '',
  bindStaffId: '',
  bindStaffName: '',
  questionDate: '',
  requireDate: '',
  planStartDate: '',
  planEndDate: '',
  realStartDate: '',
  realEndDate: '',
  publishTime: '',
  createTime: now(),
  ...given,
})

/**
 * The order matters: categories and questions carry the id of a project, and steps that of a
 * question, so each is added after the row that it points to.
 */
export function makeQuestions(people: People, calendar: Calendar): Questions {
  const pmProjects = new Table<PmProjectInfo, 'id'>('id', 8101)
  const pmCategories = new Table<PmCategoryInfo, 'id'>('id', 8201)
  const pmQuestions = new Table<Question, 'id'>('id', 8301)
  const pmSteps = new Table<Step, 'id'>('id', 8401)

  // At least two people need `superStaff` 1: the first manages the projects, the second solves
  // questions. With fewer, reading `staffId` below fails.
  const [administrator, support] = people.people.where(({ superStaff }) => superStaff === 1)
  const project = (projectName: string, description: string, projectState: string) =>
    pmProjects.add({
      comId,
      projectName,
      description,
      projectState,
      projectManagerStaffId: String(administrator!.staffId),
      projectManagerStaffName: administrator!.nickname,
      createTime: calendar.time(200, '09:00:00'),
    })
  const client = project('移动客户端', '手机、手持机和微信里的页面。', '维护中')
  const server = project('账单与支付', '月账单、在线支付和分账。', '开发中')
  project('门店大屏', '前台墙上的当日收送看板。', '')

  for (const [sort, catName] of ['扫描与打印', '工单', '其他'].entries()) {
    pmCategories.add({
      comId,
      pmId: client.id,
      catName,
      sort,
      description: `${catName}方面的问题`,
      createTime: calendar.time(190, '10:00:00'),
    })
  }

  // `daysAgo` sets both `questionDate` and `createTime`. Questions go to the client project unless
  // `given` has another `pmId`, as the one about the bill does.
  const ask = (daysAgo: number, given: Partial<Question>) =>
    pmQuestions.add(
      newQuestion({
        pmId: client.id,
        questionDate: calendar.day(daysAgo),
        createTime: calendar.time(daysAgo, '11:20:00'),
        ...given,
      }),
    )
  // Spread into a question, this assigns it; questions without it keep an empty `bindStaffId`.
  const mine = { bindStaffId: String(support!.staffId), bindStaffName: support!.nickname }
  // Encoding turns a comma in a title into %2C, so it can't be taken for one that separates
  // attachments.
  const screenshot = (title: string) => `/sandbox/pictures/paper?title=${encodeURIComponent(title)}`
  // Asked 6 days ago, planned to start 5 days ago and due in 4, as negative days lie ahead.
  // `attachments` starts with a comma, so splitting it at commas gives an empty first entry.
  const blurred = ask(6, {
    catId: '1',
    level: '2',
    questionState: '1',
    ...mine,
    title: '小屏手持机上看不全合计',
    description: '收货单超过八行时，\n合计被键盘挡住。',
    reporter: '杭州工厂收货组',
    requireDate: calendar.day(-4),
    planStartDate: calendar.day(5),
    attachments: `,${screenshot('收货单')},${screenshot('键盘')}`,
  })
  const done = { comId, questionId: blurred.id, ...mine, nickname: administrator!.nickname }
  pmSteps.add({
    ...done,
    questionState: '0',
    description: '请先在手持机上重现。',
    createTime: calendar.time(6, '14:00:00'),
  })
  // `nickname` has to follow the spread, or the administrator's would stay. State '1' is also what
  // the question itself was given; nothing here derives one from the other, so change both
  // together.
  pmSteps.add({
    ...done,
    questionState: '1',
    description: '',
    nickname: support!.nickname,
    createTime: calendar.time(5, '09:30:00'),
  })
  ask(12, { catId: '2', level: '0', title: '客户列表按区域分组', reporter: '市场部' })
  ask(3, { catId: '4', level: '1', title: '如何更换打印机？', reporter: '湖州工厂', ...mine })
  ask(30, { catId: '1', level: '1', questionState: '5', title: '扫码页不能返回', ...mine })
  ask(2, {
    pmId: server.id,
    catId: '3',
    level: '2',
    title: '上月账单少一张工单',
    reporter: '财务部',
  })
  ask(1, {
    catId: '1',
    level: '0',
    title: '返回后列表跳到顶部',
    description: '看完一张工单再回来，又要从头翻。',
    reporter: '配送部',
  })
  return { pmProjects, pmCategories, pmQuestions, pmSteps }
}
