// The blocks at work, as a model for new screens. The list needs a sample user to be signed in (first page).

import { choiceRow, customerRow, dateRangeRow, FormSheet, noteField, pickerRow } from '#blocks/form'
import { ListScreen } from '#blocks/list'
import { drawMenu } from '#blocks/menu'
import { deleteByMerging } from '#blocks/merge'
import { photoRow, photos } from '#blocks/photos'
import { ChipReader } from '#blocks/reading'
import { ReceiptPrinter, receiptLines } from '#blocks/receipt'
import { figures, lineTable, recordRow } from '#blocks/record'
import { reportTable } from '#blocks/report'
import {
  approvalTabs,
  orderKey,
  orderTypeRow,
  type WorkOrderRow,
  workOrderRow,
} from '#business/workOrders/list'
import { html, icon, render, toast } from '#kit'
import { byId, dictName, initWindowReady, toFixed } from '#runtime'

// Draws the shared blocks with fixed sample data into the page's own elements `pieces`, `menu` and
// `list`. The sheet, the printer and the merge question are prepared first, because buttons in the
// big template hand control to them. That template also creates `taken` and `reader`, so the photo
// row and the chip reader can only be attached after it is rendered. The list at the end differs
// from the rest: its rows come from a server address.
initWindowReady({ plusReady })

function plusReady() {
  // The submit button reads `sheet` inside its own definition; that works because `tap` runs on a
  // later press, when the constant is already set.
  const sheet = new FormSheet({
    title: '登记破损',
    fields: html`<div class="fields">
      ${noteField({ name: 'note', label: '说明' })}
    </div>`,
    buttons: [{ text: '提交', tap: () => toast(JSON.stringify(sheet.values)) }],
  })
  // The receipt, both tables and the merge question share these rows. The amounts come to 120 ×
  // 2.6 = 312 and 80 × 1.3 = 104, so a summed column has 416 to show. Both quantities are above
  // 50, so `look` marks both totals as bad.
  const products = [
    { name: '1.8米床单', qty: 120, price: 2.6 },
    { name: '浴巾', qty: 80, price: 1.3 },
  ]
  // One printer object serves every press of the button, as it is made outside `print`.
  const printer = new ReceiptPrinter()
  const print = async () => {
    const receipt = receiptLines({
      title: '清波洗涤有限公司收货单',
      customer: '杭州西溪云舍酒店 客房部',
      time: '时间：2026-01-01 09:30:00',
      products,
    })
    // The success message depends on a truthy answer; on a falsy one this function stays silent.
    if (await printer.print(receipt)) toast('打印完成', 'success')
  }
  // The first product is the one to go, and the whole list is offered as `records`.
  const merge = () =>
    deleteByMerging({
      record: products[0]!,
      records: products,
      // The samples have no number of their own, so the name doubles as the key and must be unique
      // among them.
      id: ({ name }) => name,
      name: ({ name }) => name,
      url: '/test/saveSampleRecord',
      // With the towel chosen as the target, this gives `{ id: '1.8米床单', into: '浴巾' }`.
      data: (record, into) => ({ id: record.name, into: into.name }),
      title: '选择品类',
      tip: ['删除的品类是：', '，请选择合并到哪个新品类下'],
      nothingChosen: '请选择一个品类！',
      otherName: { question: '品类名称不一致，是否要合并？' },
    })
  // `sheet.open` is passed as a bare function, so it has to work without being called on `sheet`.
  // The empty remark row is there to show what `recordRow` does with an empty value.
  render(
    html`<form class="card">
        ${dateRangeRow({ startDate: '2026-01-01' })} ${customerRow()}
        ${pickerRow({ kind: 'staff', label: '员工', key: 'workStaffId', name: 'staffPicker' })}
        ${choiceRow({
          name: 'payState',
          label: '是否支付',
          all: '全部',
          choices: [
            { value: 0, text: '未支付' },
            { value: 1, text: '已支付' },
          ],
        })}
        ${choiceRow({ name: 'payType', label: '付款方式', all: '全部', choices: 'fin_pay_type' })}
      </form>
      <section class="card">
        ${figures([
          { label: '提交数', value: 200 },
          { label: '实收数', value: 198 },
          { label: '差异', value: 2, css: 'bad' },
        ])}
        ${lineTable(products, [
          { title: '品类', value: (row) => row.name },
          { title: '数量', kind: 'count', sum: true, value: (row) => row.qty },
          { title: '金额', kind: 'amount', sum: true, value: (row) => row.qty * row.price },
        ])}
        ${reportTable({
          title: 'reportTable',
          columns: [
            { title: '品类', pinned: 90, value: (row) => row.name },
            { title: '单价', group: '金额', kind: 'amount', value: (row) => row.price },
            {
              title: '合计',
              group: '金额',
              kind: 'amount',
              sum: true,
              matters: true,
              value: (row) => row.qty * row.price,
              look: (row) => (row.qty > 50 ? 'bad' : undefined),
            },
            {
              title: '数量',
              kind: 'count',
              value: (row) => row.qty,
              open: () => '/html/privacy.html',
            },
          ],
          bands: [{ title: '客房', rows: products }],
        })}
        ${recordRow('付款方式', dictName('fin_pay_type', 'BANK'))} ${recordRow('备注', '轻柔洗涤')}
        ${recordRow('没有值的行不出现', '')}
        ${photos('/sandbox/pictures/head?name=A,/sandbox/pictures/head?name=B')}
        <div id="taken"></div>
        <button type="button" class="row" @click=${sheet.open}><span>FormSheet</span></button>
        <button type="button" class="row" @click=${print}><span>ReceiptPrinter</span></button>
        <button type="button" class="row" @click=${merge}><span>deleteByMerging</span></button>
      </section>
      <div id="reader"></div>`,
    byId('pieces'),
  )
  // Needs the `taken` element, which exists only since the render above.
  photoRow('taken')
  new ChipReader('reader', { onRead: (codes) => toast(`${codes.length}`) })

  // The last argument describes the user the menu is drawn for. One entry asks for `ROLE_FINANCE`
  // while this user has `ROLE_MANAGER`, which gives the role rule a case to decide.
  drawMenu(
    byId('menu'),
    [
      {
        title: 'drawMenu',
        entries: [
          {
            text: '回收洗涤',
            icon: icon('washing-machine'),
            url: '/html/privacy.html',
            daily: true,
          },
          {
            text: '审批工单',
            icon: icon('stamp'),
            tap: () => toast('审批'),
            badge: 3,
            daily: true,
          },
          { text: '仓库管理', icon: icon('warehouse'), url: '/html/privacy.html' },
          { text: '财务可见', icon: icon('banknote'), roles: ['ROLE_FINANCE'] },
        ],
      },
      { layout: 'list', entries: [{ text: '帮助', icon: icon('circle-question-mark') }] },
    ],
    { comType: '01', roles: 'ROLE_MANAGER' },
  )

  // The preset order type 0 is also the type that `ticks.can` accepts, so the list opens on orders
  // that can be ticked.
  new ListScreen<WorkOrderRow>({
    box: byId('list'),
    url: '/washing/workOrderInfo/ajax/loadWorkOrderInfoList',
    key: orderKey,
    params: { showAll: 1 },
    tabs: approvalTabs(),
    query: html`${dateRangeRow()} ${customerRow()} ${orderTypeRow()}
      ${choiceRow({ name: 'payType', label: '付款方式', all: '全部', choices: 'fin_pay_type' })}`,
    // Usually from the address: `UrlParam.texts()`.
    presets: { orderType: 0 },
    row: workOrderRow,
    actions: (order) => [{ text: '打印', tap: () => toast(String(order.orderId)) }],
    deletion: {
      url: '/washing/workOrderInfo/ajax/updateState',
      data: ({ orderId }) => ({ orderId }),
      // The comparison is strict: a state that arrived as the string '0' would not count.
      can: (order) => order.checkState === 0,
    },
    ticks: {
      name: 'orderId',
      value: (order) => order.orderId,
      can: (order) => order.orderType === 0,
      // Adding starts at 0, so an empty selection is no special case. Rounding comes once, after
      // the sum: 12.5 and 7.25 make 19.75.
      sum: (orders) =>
        toFixed(
          orders.reduce((sum, order) => sum + order.washingAmount, 0),
          2,
        ),
      nothingTicked: '请先选择工单！',
      actions: [{ text: '批量支付', tap: (orders) => toast(`${orders.length}`) }],
    },
  })
}
