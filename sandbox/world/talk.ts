// What the platform keeps: names of codes, messages, articles.
import type { ArticleInfo, MessageInfo } from '#business/platform'
import type { DictItem } from '#runtime'
import type { Calendar } from './calendar'
import type { People } from './people'
import { Table } from './table'
import type { Work } from './work'

/**
 * Fills the platform's side of the sample world. The code names are fixed, the messages are drawn
 * from the submits, orders and people that exist already, and the articles are written out here.
 * `makeTalk` therefore needs finished people and work before it runs, and it returns the names
 * together with two new tables.
 */
export interface Talk {
  dicts: Record<string, DictItem[]>
  messages: Table<MessageInfo, 'refId'>
  articles: Table<ArticleInfo, 'articleId'>
}

/**
 * The value of a code is its position, counted from `first` and written as a string. A name put in
 * between would shift the codes of those after it; new ones belong at the end.
 */
const dictFrom = (first: number, ...names: string[]): DictItem[] =>
  names.map((dictName, index) => ({ dictValue: String(first + index), dictName }))
const dict = (...names: string[]) => dictFrom(0, ...names)

/**
 * One object for the whole module: each call of `makeTalk` hands out the same one, so a change to
 * it would show in every world made. Payment types have words as values and are therefore spelled
 * out.
 */
const dicts: Talk['dicts'] = {
  yes_no: dict('否', '是'),
  fin_pay_type: [
    { dictValue: 'WEIXIN', dictName: '微信支付' },
    { dictValue: 'BANK', dictName: '银行转账' },
    { dictValue: 'MANUAL', dictName: '手工入账' },
    { dictValue: 'BALANCE', dictName: '余额支付' },
  ],
  flow_fin_type: dict('洗涤费', '布草采购', '充值', '分佣', '其他'),
  complaint_type: dict('洗涤质量', '数量差异', '配送时效', '服务态度', '其他'),
  complaint_state: dict('待处理', '处理中', '已解决'),
  book_cus_ref_state: dict('未分配', '已分配'),
  book_cus_book_state: dict('已报备', '待洽谈', '洽谈中', '已签约', '已取消'),
  pm_question_cat: dictFrom(1, '功能缺陷', '新需求', '数据问题', '使用咨询'),
  pm_question_level: dict('一般', '重要', '紧急'),
  pm_question_state: dict('待处理', '处理中', '待测试', '待发布', '挂起', '已完成', '已关闭'),
}

/**
 * Messages have two numbers: the table gives each row its own `refId`, while `messageId` is set by
 * hand and can be shared by several rows.
 */
export function makeTalk({ people, cast }: People, work: Work, calendar: Calendar): Talk {
  const messages = new Table<MessageInfo, 'refId'>('refId', 900001)
  const articles = new Table<ArticleInfo, 'articleId'>('articleId', 51)

  // Rows come in the order in which they were added, so these are the last four submits with
  // `checkState` 0, or fewer. Each one's order must exist, as its customer and type go into the
  // text.
  const waiting = work.submits.where((each) => each.checkState === 0).slice(-4)
  for (const [index, { submitId, orderId }] of waiting.entries()) {
    const order = work.workOrders.get(orderId)!
    messages.add({
      messageId: 9501 + index,
      comId: cast.laundry.comId,
      staffId: cast.manager.staffId,
      businessId: orderId,
      messageType: 1,
      messageState: 0,
      createTime: order.createTime,
      businessUrl: `/html/washing/workOrderInfo/checkWorkOrderInfo.html?submitId=${submitId}`,
      content: `${order.cusComName}的${order.orderType === 0 ? '收货单' : '送货单'}等待您审批`,
    })
  }
  const { staffId: driver } = cast.drivers[0]
  // Orders on which the first driver assisted and which have at least one submit with `checkState`
  // 1.
  const decided = work.workOrders.where(
    ({ orderId, assistList }) =>
      assistList.some(({ staffId }) => staffId === driver) &&
      !!work.submits.find((each) => each.orderId === orderId && each.checkState === 1),
  )
  // Taking a slice instead of an index means that no message is made when there is no such order.
  for (const order of decided.slice(-1)) {
    messages.add({
      messageId: 9541,
      comId: cast.laundry.comId,
      staffId: driver,
      businessId: order.orderId,
      messageType: 3,
      messageState: 0,
      createTime: calendar.time(1, '18:00:00'),
      businessUrl: '/html/washing/workOrderInfo/showWorkOrderInfo.html',
      content: `${order.cusComName}的工单已审批`,
    })
  }
  // The applicant is looked up by login name; if nobody has it, the loop doesn't run and the
  // manager gets no message.
  for (const { staffId } of people.where(({ loginName }) => loginName === '13800005001')) {
    messages.add({
      messageId: 9551,
      comId: cast.laundry.comId,
      staffId: cast.manager.staffId,
      businessId: staffId,
      messageType: 2,
      messageState: 0,
      createTime: calendar.time(1, '09:20:00'),
      businessUrl: `/html/company/staffInfo/editStaffInfo.html?staffId=${staffId}`,
      content: `${people.get(staffId)!.nickname}申请加入公司，等待您审核`,
    })
  }
  const notices = ['本周六凌晨1点到3点系统维护，期间无法使用。', '新版手持机应用已发布，扫描更快。']
  for (const [index, content] of notices.entries()) {
    // Each notice goes to every person with a `goodFor`, as a row of their own under the notice's
    // `messageId`, so that `messageState` is kept per person. The first notice has state 0, the
    // second 1.
    for (const person of people.where((each) => each.goodFor !== undefined)) {
      messages.add({
        messageId: 9601 + index,
        comId: person.comId,
        staffId: person.staffId,
        businessId: 0,
        messageType: 0,
        messageState: index === 0 ? 0 : 1,
        createTime: calendar.time(1 + index * 6, '10:00:00'),
        businessUrl: '',
        content,
      })
    }
  }

  // These carry their text in `content` and leave `url` empty; the article after them does the
  // opposite. The picture's title is encoded because it stands in the query of an address.
  for (const [title, summary, content] of [
    [
      '三分钟学会用手持机收布草',
      '连接读卡器，扫描，选择客户，保存：收一车布草只要三分钟，不用再一件件数。',
      `<h3>第一步</h3><p>打开手持机上的读卡器。</p><img src="/sandbox/pictures/paper?title=${encodeURIComponent('读卡器')}"><h3>第二步</h3><p>点<b>回收洗涤</b>，按住扫描键。</p>`,
    ],
    [
      '怎样让配货数量不出错',
      '洗净的布草按捆入库，配货时扫描整捆，系统会核对合同数、欠数和推荐数。',
      '<p>每捆不超过十件，同一捆只放一种布草。</p><ul><li>先入库</li><li>再配货</li><li>最后领单配送</li></ul>',
    ],
    [
      '酒店如何查看账单并在线支付',
      '酒店管理员可以随时查看每张工单和每月账单，支持微信支付和余额抵扣。',
      '<p>在首页打开<b>查看工单</b>，勾选未支付的工单后点批量支付。</p>',
    ],
  ] as const) {
    articles.add({ title, summary, content, url: '' })
  }
  articles.add({
    title: '认识一下我们',
    summary: '十二张图，一分钟，看看布草怎样从收货、洗涤走到送达和结账。',
    content: '',
    url: 'html/cms/intro.html',
  })
  return { dicts, messages, articles }
}
