// …/viewPdf/…: contracts, delivery notes and supply orders as the server's PDF documents.
import { type Answer, type Calls, open, type Request, type Visit } from './call'
import { tellNote } from './contractOrders'
import { Download } from './download'
import { type Paragraph, pdf } from './pdf'

/**
 * Order counts: `contract` numbers clauses and sentences by their position, so inserting one
 * renumbers those after it.
 */
const clauses: [heading: string, ...sentences: string[]][] = [
  [
    '服务内容',
    '甲方委托乙方洗涤酒店布草，包括床单、被套、枕套、毛巾、浴巾、地巾、台布和口布，具体品类与单价见附件。',
    '乙方负责布草的收取、分拣、洗涤、烘干、整烫、折叠、打包和送回。',
    '每件布草缝有芯片，双方以芯片读取的数量为准；无芯片的布草以双方签字的手工清点单为准。',
  ],
  [
    '收送时间',
    '乙方每日 08:30 前到甲方布草房收取脏布草，并在 24 小时内送回洗净的布草。',
    '法定节假日和入住率超过 90% 的日期，甲方应提前两日通知，乙方应安排加班洗涤。',
  ],
  [
    '质量要求',
    '布草洗后应洁白、柔软、无异味、无污渍、无破损，pH 值在 6.5 至 7.5 之间。',
    '甲方发现不合格布草，应在送达当日登记返洗；返洗不另收费，并优先安排送回。',
    '因洗涤造成的破损，由乙方按附件所列重置价的折余价值赔偿。自然损耗不在赔偿范围内。',
  ],
  [
    '结算与付款',
    '洗涤费按月结算。乙方每月 5 日前提交上月对账单，甲方应在五个工作日内确认。',
    '甲方应在确认后十日内付款。逾期付款的，每日按应付金额的 0.05% 支付违约金。',
    '乙方收款后开具增值税发票，税率为 6%。',
  ],
  [
    '布草的保管与丢失',
    '布草在乙方场所期间由乙方保管，在甲方场所期间由甲方保管。交接时以双方签收的工单为界。',
    '芯片超过 90 日没有被读取的布草视为丢失，由最后签收的一方承担重置费用。',
  ],
  [
    '合同期限与解除',
    '本合同自签字之日起生效，有效期两年。期满前三十日内双方均未提出异议的，自动顺延一年。',
    '任何一方解除合同，应提前三十日书面通知对方，并结清全部费用、归还对方的布草。',
  ],
  ['争议解决', '因本合同产生的争议，由双方协商解决；协商不成的，提交乙方所在地人民法院诉讼解决。'],
]

/**
 * The id goes into the contract number and decides the length of the price list; no stored
 * contract is looked up. `LONG` is declared further down, which works because it is read when a
 * request comes, after the module has loaded.
 */
function contract({ world, params }: Visit): Paragraph[] {
  const washer = world.cast.laundry.comName
  const customer = world.companies.find((company) => company.comType === '02')?.comName ?? ''
  const id = params.number('id')
  // Has to be at least as long as `clauses`; with a tenth clause the heading would read
  // "undefined". The third clause is headed 第三条, and its second sentence starts with 3.2.
  const numbers = ['一', '二', '三', '四', '五', '六', '七', '八', '九']
  return [
    { text: '布草洗涤服务合同', size: 22, align: 'center' },
    { text: `合同编号：HT-${world.calendar.day(30)}-${id}`, align: 'center', above: 8 },
    { text: `甲方（委托方）：${customer}`, above: 24 },
    { text: `乙方（洗涤方）：${washer}` },
    { text: '甲乙双方本着平等自愿、诚实信用的原则，就布草洗涤服务达成如下协议：', above: 16 },
    ...clauses.flatMap(([heading, ...sentences], clause) => [
      { text: `第${numbers[clause]}条　${heading}`, size: 14, above: 18 },
      ...sentences.map((text, index) => ({
        text: `${clause + 1}.${index + 1}　${text}`,
        above: 6,
      })),
    ]),
    { text: '甲方（签章）：　　　　　　　　　　　乙方（签章）：', above: 48 },
    { text: '日期：　　　　　　　　　　　　　　　日期：', above: 24 },
    ...priceList(id === LONG ? 1390 : 60),
  ]
}

/** The document of this id has some fifty pages. */
const LONG = 50

/**
 * Made by remainders, so the same row always reads the same. Row 0 is 床单, 120 wide, at 2.50; row
 * 16 reaches the highest price, 2.5 + 16 × 0.35 = 8.10; row 17 is 口布, 135 wide, at 2.50 again.
 */
function priceList(lines: number): Paragraph[] {
  const kinds = ['床单', '被套', '枕套', '浴巾', '面巾', '地巾', '浴袍', '台布', '口布']
  const rows = Array.from({ length: lines }, (_, row) => {
    const kind = kinds[row % kinds.length]
    const price = (2.5 + (row % 17) * 0.35).toFixed(2)
    return {
      text: `${row + 1}　${kind}　规格 ${120 + (row % 8) * 15} × 200 cm　洗涤单价 ${price} 元`,
    }
  })
  return [{ text: '附件：品类与单价', size: 14, above: 32 }, ...rows]
}

/**
 * Shared by contracts and supply orders, which therefore get the same text for the same id. Zero,
 * a negative id or NaN gives undefined instead of a document.
 */
const view = (request: Visit): Answer | Download | undefined =>
  request.params.number('id') > 0 ? sheet(contract(request)) : undefined

/** What the customer signs for. */
function signSheet({ world, staff, params }: Request): Answer | Download | undefined {
  const note = world.notes.get(params.text('id'))
  // Both sides of the note can open it, sender and customer; for others it is as if there were
  // none.
  if (!note || ![note.comId, note.cusComId].includes(staff.comId)) return undefined
  const { comName, contractOrderDetailList: lines } = tellNote(world, note)
  // The name on the customer's credentials is preferred to its ordinary name. The first line of
  // goods stands 18 below what precedes it, the others 4.
  return sheet([
    { text: '签收单', size: 22, align: 'center' },
    { text: `单号：${note.id}　　日期：${note.orderDate}`, align: 'center', above: 8 },
    { text: `发货方：${comName}`, above: 24 },
    { text: `收货方：${note.cusCredentialName || note.cusComName}　${note.cusDeptName}` },
    ...lines.map(({ productName, spec, realQty, unit, price }, index) => ({
      text: `${index + 1}　${productName}　${spec}　${realQty}${unit}　单价 ${price.toFixed(2)} 元`,
      above: index ? 4 : 18,
    })),
    { text: `合计：${note.totalQty}件`, above: 12 },
    { text: '收货人（签字）：　　　　　　　　日期：', above: 48 },
  ])
}

/**
 * No name is given to `Download`, so it sets no `content-disposition` and the PDF is shown, not
 * saved as an attachment.
 */
const sheet = (paragraphs: Paragraph[]) =>
  new Download(new Blob([pdf(paragraphs)], { type: 'application/pdf' }))

/**
 * `signSheet` needs the signed-in person to tell whose note it is, so it isn't wrapped in `open`.
 */
export const documents: Calls = {
  /** Signers come from outside. */
  '/company/contractInfo/viewPdf/:id': open(view),
  '/company/contractOrderInfo/viewPdf/:id': signSheet,
  '/fac/facOrderInfo/viewPdf/:id': view,
}
