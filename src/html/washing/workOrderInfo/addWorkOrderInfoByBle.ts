// Collecting soiled linen: its chips are read, the server tells whose it is, and each customer gets an order.

import { pickDeptInto, pickInto } from '#blocks/form'
import { addPhotos, photoRow, takenPhotos } from '#blocks/photos'
import { ChipReader, type ReadingDraft } from '#blocks/reading'
import { ReceiptPrinter } from '#blocks/receipt'
import { lineTable } from '#blocks/record'
import {
  type Collected,
  collectReceipts,
  isSorted,
  type LinenGroup,
  linenGroups,
  piecesOf,
  printSaved,
  type ReadLinen,
  sortReadLinen,
} from '#business/workOrders/collect'
import { rememberForm } from '#business/workOrders/form'
import type { PrintLine } from '#devices'
import {
  alert,
  confirm,
  hideProgress,
  html,
  nothing,
  openSheet,
  render,
  showProgress,
  stateBox,
} from '#kit'
import {
  ajax,
  byId,
  checkForm,
  fillNodeData,
  formFields,
  getLoginInfo,
  initWindowReady,
  isApp,
  isCode,
  openUrl,
  save,
  t,
  Unsaved,
} from '#runtime'

const field = (id: string) => byId<HTMLInputElement>(id)
const text = (key: string, values = {}) => t(`addWorkOrderInfoByBle.${key}`, values)

let reader: ChipReader
let printer: ReceiptPrinter
/** What the server was asked about last, with its answer. One that met no server has to be asked again. */
let lookUp: { codes: string[]; linen?: ReadLinen; isLost?: boolean } | undefined
/** Customers whose linen is left where it is, until the reading is saved or cleared. */
const leftOut = new Set<string>()
/** The user wants an order without any piece. */
let isBlank = false
/** Of the orders that go out, or went out last. */
let receipts: PrintLine[][] = []
const customerFields = ['cusComId', 'cusComName', 'cusDeptId', 'cusDeptPicker']
const unsaved = new Unsaved(draft)

initWindowReady({ plusReady, onBack: unsaved.onBack })

function plusReady() {
  const login = getLoginInfo()
  if (login.comType === '02') {
    openUrl('/html/washing/customerOrderInfo/listCustomerOrderInfo.html', true)
    return
  }
  fillNodeData(login)
  reader = new ChipReader('reader', {
    onRead: loadProductByChipCodes,
    onClear: clear,
    onChange: draw,
    faultyText: (count) => text('errorTagQty') + count,
  })
  printer = new ReceiptPrinter()
  photoRow('photos', {
    onPosition: (gps) => {
      field('gps').value = gps
    },
  })
  byId('btnBlankOrder').onclick = () => {
    isBlank = true
    draw()
  }
  byId('cusComName').onclick = chooseCustomer
  byId('cusDeptPicker').onclick = chooseDept
  byId('staffPicker').onclick = () =>
    pickInto('staff', { key: 'assistId', name: 'staffPicker' }, { isMultiple: true })
  byId('btnSave').onclick = saveData
  byId('formData').addEventListener('change', () => unsaved.keep())
  draw()
  if (unsaved.kept) restore(unsaved.kept)
}

// What was read

/** What belongs to what was cleared must not be saved with the next. */
function clear() {
  lookUp = undefined
  leftOut.clear()
  isBlank = false
  forgetCustomer()
  draw()
  unsaved.keep()
}

function forgetCustomer() {
  for (const id of customerFields) field(id).value = ''
  byId('cusDeptBox').hidden = true
}

async function loadProductByChipCodes(codes: string[]) {
  const asked: typeof lookUp = { codes }
  lookUp = asked
  unsaved.keep()
  draw()
  if (!codes.length) return
  showProgress(text('txtQuery'))
  const found = await sortReadLinen(codes)
  hideProgress()
  if (lookUp !== asked) return
  if (!found) {
    // Nobody reads 300 pieces again because the connection was lost.
    lookUp.isLost = true
    return draw()
  }
  const refusal = !isSorted(found)
    ? text('msgQueryTagError') + (found.message ?? '')
    : found.hasInQty === codes.length
      ? text('msgTagNotSend')
      : ''
  if (refusal) {
    lookUp = undefined
    reader.forget()
    draw()
    return alert(refusal)
  }
  lookUp.linen = found as ReadLinen
  // All that was read has a customer of its own.
  if (!withoutCustomer()) forgetCustomer()
  draw()
  if (!groups().length) await alert(text('msgTagNotIn'))
}

const lookUpAgain = () => loadProductByChipCodes(reader.codes)

const groups = () => lookUp?.linen?.groups ?? []
const hasCustomer = ({ cusInfo }: LinenGroup) => !!cusInfo.cusComId
const isTicked = ({ cusInfo }: LinenGroup) => !leftOut.has(String(cusInfo.cusComId))
const chosenGroups = () => groups().filter((each) => hasCustomer(each) && isTicked(each))
/** Pieces that somebody has to name a customer for. */
const withoutCustomer = () =>
  groups()
    .filter((group) => !hasCustomer(group))
    .reduce((sum, group) => sum + piecesOf(group), Math.max(0, lookUp?.linen?.notInQty ?? 0))

function tick({ cusInfo }: LinenGroup, isTicked: boolean) {
  if (isTicked) leftOut.delete(String(cusInfo.cusComId))
  else leftOut.add(String(cusInfo.cusComId))
  draw()
}

function draw() {
  const { linen } = lookUp ?? {}
  const { unknownQty = 0, notInQty = 0, hasInQty = 0, alreadyIn = [] } = linen ?? {}
  render(
    html`${linen ? linenGroups(linen, isTicked, tick) : nothing}
      ${lookUp?.isLost ? stateBox('failed', text('msgLookUpAgain'), lookUpAgain) : nothing}
      ${
        unknownQty > 0 || hasInQty > 0
          ? html`<p class="linen-rest">
              ${unknownQty > 0 ? html`<span>${text('unknownTagQty')}：<b>${notInQty}</b></span>` : nothing}
              ${hasInQty > 0 ? html`<span>${text('hasGetTagQty')}：<b>${hasInQty}</b></span>` : nothing}
            </p>`
          : nothing
      }`,
    byId('cusProductListBox'),
  )
  render(
    alreadyIn.length
      ? html`<section class="card">
          <h3>${text('lblHasGet')}</h3>
          ${lineTable(alreadyIn, [
            {
              title: t('common.lblCusComName'),
              value: ({ cusComName, cusDeptName }) => `${cusComName} ${cusDeptName}`,
            },
            { title: t('common.thProduct'), value: ({ productName }) => productName },
            { title: t('common.thQty'), kind: 'count', value: ({ qty }) => qty },
          ])}
        </section>`
      : nothing,
    byId('hasGetProductListBox'),
  )
  const rest = withoutCustomer()
  const hasNone = reader.state === 'empty'
  const asksCustomer = rest > 0 || (hasNone && (isBlank || !!field('cusComId').value))
  byId('cusBox').hidden = !asksCustomer
  byId('btnBlankOrder').hidden = asksCustomer || !hasNone
  byId('cusBoxHint').textContent = rest
    ? text('lblWhoseChips', { count: rest })
    : text('lblBlankOrder')
  drawChosen()
}

/** What a save would be about. */
function drawChosen() {
  const chosen = reader.state === 'complete' ? chosenGroups() : []
  const rest = field('cusComId').value ? withoutCustomer() : 0
  const count = chosen.reduce((sum, group) => sum + piecesOf(group), rest)
  const customers = new Set(chosen.map(({ cusInfo }) => String(cusInfo.cusComId)))
  if (rest) customers.add(field('cusComId').value)
  render(
    count
      ? html`<b>${text('txtChosen', { count })}</b> ${text('txtCustomers', { count: customers.size })}`
      : nothing,
    byId('chosenQty'),
  )
}

// Whose the remaining pieces are

/** Mostly it is one of those whose linen was read together with them. */
function chooseCustomer() {
  const known = groups().filter(hasCustomer)
  if (!known.length) return pickCustomer()
  const sheet = openSheet(
    html`<div id="dlgSelectCustomer">
      <div id="ulSelectCustomerBox">
        ${known.map(
          ({ cusInfo: { cusComId, cusComName } }) =>
            html`<button
              type="button"
              class="choice btnCustomer"
              data=${cusComId!}
              @click=${() => {
                sheet.close()
                field('cusComId').value = String(cusComId)
                field('cusComName').value = cusComName
                loadCustomerDeptList(cusComId!)
              }}
            >${cusComName}</button>`,
        )}
      </div>
      <button
        type="button"
        class="choice"
        @click=${() => {
          sheet.close()
          pickCustomer()
        }}
      >${text('btnOtherCustomer')}…</button>
    </div>`,
    { title: t('common.dlgSelectCustomer') },
  )
}

async function pickCustomer() {
  const [customer] = await pickInto('customer', { key: 'cusComId', name: 'cusComName' })
  loadCustomerDeptList(customer.comId)
}

let deptsOf: unknown

async function loadCustomerDeptList(cusComId: string | number) {
  if (Number(deptsOf) !== Number(cusComId)) {
    for (const id of ['cusDeptId', 'cusDeptPicker']) field(id).value = ''
  }
  deptsOf = cusComId
  draw()
  const answer = await ajax<unknown[]>({
    url: '/company/deptInfo/ajax/loadDeptInfoListForPicker',
    data: { comId: cusComId, pageSize: 100 },
  })
  if (answer && deptsOf === cusComId) byId('cusDeptBox').hidden = !answer.data?.length
}

const chooseDept = () =>
  pickDeptInto({ key: 'cusDeptId', name: 'cusDeptPicker' }, { cusComId: field('cusComId').value })

// Saving

async function saveData() {
  const saved = await save({
    url: '/washing/workOrderInfo/ajax/saveChipWorkOrderInfo',
    button: '#btnSave',
    data: saveRequest,
    seenIn: '/html/washing/workOrderInfo/listWorkOrderInfo.html',
    ask: ({ message }) => confirm(`${message}\n${text('msgAddNew')}`),
    // The next order begins with the screen loaded afresh.
    keepLocked: true,
  })
  if (!saved) return
  unsaved.end()
  await reader.clear()
  rememberForm('addWorkOrderInfoByBle')
  if (isApp() && isCode(getLoginInfo().workOrderPrintFlag, 1)) {
    return printSaved(printer, receipts)
  }
  const { notStorageChipList: isNew = [], hasGetChipCodeList: again = [] } = saved.extra ?? {}
  const result = isNew.length
    ? isNew.length + text('msgTagNotInQty')
    : again.length
      ? again.length + text('msgTagGotQty')
      : text('msgSaveSuccess')
  if (await confirm(result + text('msgAddNew'))) location.reload()
  else openUrl('/html/washing/workOrderInfo/listWorkOrderInfo.html', true)
}

/** Nothing when something is missing, which the user has been told. */
async function saveRequest() {
  const say = async (key: string, then?: () => void) => {
    await alert(text(key))
    then?.()
    return undefined
  }
  if (reader.fault) {
    await alert(reader.fault)
    return undefined
  }
  const { codes } = reader
  if (codes.length && !lookUp?.linen) return say('msgLookUpAgain', lookUpAgain)
  if (!codes.length && !field('note').value.trim()) return say('msgNoTag')
  const newChipCusComId = field('cusComId').value
  const cusComIds = chosenGroups().map(({ cusInfo }) => cusInfo.cusComId)
  if (!newChipCusComId && withoutCustomer() && !(await confirm(text('msgHasUnknownTag')))) return
  if (!cusComIds.length && !newChipCusComId) {
    const isAsked = !codes.length || withoutCustomer() > 0
    return say('msgNoCustomer', isAsked ? chooseCustomer : undefined)
  }
  const { msg } = checkForm('#formData')
  if (msg.length) {
    await alert(msg)
    return
  }
  if (!byId('cusDeptBox').hidden && !field('cusDeptId').value) {
    return say('msgSelectCustomerDept', chooseDept)
  }
  if (!(await confirm(text('msgConfirmSave'), { title: t('common.msgTitle') }))) return
  receipts = receiptsOfChosen()
  return formFields('#formData', {
    tagList: codes.join(','),
    orderType: 0,
    newChipCusComId,
    newChipCusDeptId: '',
    deviceName: reader.deviceName,
    cusComIds: cusComIds.join(','),
    confirmFlag: 0,
  })
}

/** Those of the linen that is about to be saved. */
function receiptsOfChosen() {
  const collected: Collected[] = chosenGroups().map(({ cusInfo, productList }) => {
    return { cusComId: cusInfo.cusComId!, customer: cusInfo.cusComName, productList }
  })
  const newOwner = field('cusComId').value
  if (newOwner && withoutCustomer()) {
    const unknown = Math.max(0, lookUp?.linen?.notInQty ?? 0)
    const free = groups().filter((group) => !hasCustomer(group))
    collected.push({
      cusComId: newOwner,
      customer: `${field('cusComName').value} ${field('cusDeptPicker').value}`,
      productList: [
        ...free.flatMap(({ productList }) => productList),
        ...(unknown ? [{ productName: t('common.lblUnknownProduct'), qty: unknown }] : []),
      ],
    })
  }
  return collectReceipts(collected)
}

// What a locked phone, or a thumb on the back key, must not lose

interface Draft {
  reading: ReadingDraft | undefined
  leftOut: string[]
  texts: Record<string, string>
  photos: string[]
}

function draft(): Draft | undefined {
  const texts: Draft['texts'] = {}
  for (const id of ['note', 'assistId', 'staffPicker', ...customerFields]) {
    if (field(id).value) texts[id] = field(id).value
  }
  const photos = takenPhotos()
  // There is no reader yet while the screen starts.
  const reading = reader?.draft
  return reading || photos.length || Object.keys(texts).length
    ? { reading, leftOut: [...leftOut], texts, photos }
    : undefined
}

function restore(kept: Draft) {
  addPhotos(kept.photos)
  for (const [id, value] of Object.entries(kept.texts)) field(id).value = value
  for (const cusComId of kept.leftOut) leftOut.add(cusComId)
  reader.restore(kept.reading)
  const { cusComId } = kept.texts
  if (cusComId) {
    deptsOf = cusComId
    loadCustomerDeptList(cusComId)
  }
}
