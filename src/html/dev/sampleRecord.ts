// An invented record with a field of every kind, and with lines.
import { LineForm, numbered } from '#blocks/lineForm'
import {
  advice,
  amount,
  area,
  choice,
  count,
  date,
  type Field,
  lines,
  part,
  picked,
  pictures,
  place,
  radio,
  secret,
  section,
  text,
  ticks,
  toggle,
  unseen,
} from '#blocks/recordScreen'
import { isCode } from '#runtime'

/**
 * The keys are the names that sampleFields uses. What is picked is kept twice, as an id and as the
 * name to be shown for it: cusComId with cusComName, cusDeptId with cusDeptName, areaId with
 * areaNames.
 */
interface SampleRecord {
  id: number
  name: string
  mobile: string
  password: string
  note: string
  rooms: number
  price: number
  payType: string
  deduct: 0 | 1
  dayAmount: number
  complaints: string
  isOpen: 0 | 1
  startDate: string
  visitTime: string
  cusComId: number
  cusComName: string
  cusDeptId: number
  cusDeptName: string
  areaId: string
  areaNames: string
  gps: string
  licence: string
  photos: string
  createTime: string
}

/**
 * qty and price are strings because they hold what is typed; stock is a number because nobody
 * edits it and the limit compares with it.
 */
interface SampleLine {
  name: string
  stock: number
  qty: string
  price: string
}

/**
 * The quantity starts empty, so a new line doesn't pass the required check until somebody types
 * one. The price starts filled.
 */
const sampleLine = (name: string, stock: number): SampleLine => ({
  name,
  stock,
  qty: '',
  price: '2.6',
})

/**
 * The name is both the title and the id of a line, so two lines with one name couldn't be told
 * apart.
 */
function sampleLines(): LineForm<SampleLine> {
  const form = new LineForm<SampleLine>({
    title: ({ name }) => name,
    id: ({ name }) => name,
    facts: [
      { title: '库存', kind: 'count', value: ({ stock }) => stock },
      {
        title: '小计',
        kind: 'amount',
        // Both are typed strings. An empty quantity becomes 0, so the subtotal starts at 0; a
        // quantity of 5 at 2.6 gives 13.
        value: ({ qty, price }) => Number(qty) * Number(price),
        sum: true,
      },
    ],
    columns: [
      {
        name: 'qty',
        title: '数量',
        kind: 'count',
        required: true,
        min: 1,
        limit: { of: ({ stock }) => stock, text: '数量不能大于库存！' },
      },
      { name: 'price', title: '单价', kind: 'amount', required: true },
    ],
    adding: {
      text: 'LineForm：新增',
      // The choice is an array even for one line, and a promise, as a real chooser would have to
      // wait for the user.
      choose: async () => [sampleLine('浴巾', 8)],
    },
    fields: (rows) => numbered('detailList', rows),
  })
  // The lines are given before the form is handed out, so the record starts with two of them.
  form.give([sampleLine('1.8米床单', 120), sampleLine('台布', 30)])
  return form
}

/**
 * A function and not a constant: it builds a new LineForm with its own lines at every call, so the
 * form and the view that call it share no state.
 */
export const sampleFields = (): Field<SampleRecord>[] => [
  unseen('id', { on: ['edit'] }),
  advice('说明文字：红色星号的项目必填。'),
  text('name', 'text', { required: true, max: 20 }),
  text('mobile', 'text：手机号', { check: 'mobile' }),
  secret('password', 'secret'),
  count('rooms', 'count', { required: true, min: 1, max: 500 }),
  amount('price', 'amount', { min: 0.01 }),
  lines('note', 'lines', { max: 200 }),

  section('代码'),
  choice('payType', 'choice：字典', 'fin_pay_type', { required: true }),
  radio('deduct', 'radio', [
    { value: 0, text: '按工单' },
    { value: 1, text: '按天' },
  ]),
  amount('dayAmount', 'when：按天才出现', {
    // The daily amount belongs to the second choice of `deduct`: with 1 it appears and is
    // required, with 0 it is absent.
    when: ({ deduct }) => isCode(deduct, 1),
    required: true,
  }),
  ticks('complaints', 'ticks', 'complaint_type'),
  toggle('isOpen', 'toggle'),

  section('选择'),
  date('startDate', 'date', { required: true }),
  date('visitTime', 'date：时间', { type: 'datetime', notBefore: 'startDate' }),
  picked('cusComId', 'picked：客户', {
    from: 'customer',
    shows: 'cusComName',
    required: true,
    // The departments are asked for by customer. Without this reset, a department of the former
    // customer would stay beside the new one. The id and the shown name have to go together.
    changed: (_, form) => form.set({ cusDeptId: '', cusDeptName: '' }),
  }),
  picked('cusDeptId', 'picked：部门', {
    from: 'dept',
    shows: 'cusDeptName',
    // Hands the chosen customer to the department picker, which is why a change of customer clears
    // the department above.
    params: ({ cusComId }) => ({ cusComId }),
  }),
  area('areaId', 'area', { shows: 'areaNames' }),
  place('gps', 'place', { keyword: ({ areaNames = '' }) => areaNames }),

  section('图片'),
  pictures('licence', 'pictures：一张', { single: true }),
  pictures('photos', 'pictures', { required: true }),
  part(sampleLines()),
  text('createTime', 'fixed', { fixed: true, on: ['edit', 'show'] }),
]
