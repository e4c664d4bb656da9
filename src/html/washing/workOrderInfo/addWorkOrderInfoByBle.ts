// Collecting soiled linen: its chips are read, the server tells whose it is, and each customer gets an order.

import { pick, pickInto, wantsNext } from '#blocks/form'
import { addPhotos, photoRow, takenPhotos } from '#blocks/photos'
import { ChipReader, type ReadingDraft } from '#blocks/reading'
import { ReceiptPrinter } from '#blocks/receipt'
import { type LinenGroup, piecesOf, type ReadLinen, sortReadLinen } from '#business/chips/owners'
import {
  formLink,
  mayAddAnother,
  rememberForm,
  tellFailure,
  workOrderList,
} from '#business/workOrders'
import {
  alreadyInView,
  Collection,
  chooseKnownCustomer,
  collectReceipts,
  type Owner,
  printSaved,
  readLinenView,
} from '#business/workOrders/collect'
import type { PrintLine } from '#devices'
import { appRuntime } from '#host'
import { addToTitleBar, alert, confirm, html, nothing, render, showProgress } from '#kit'
import {
  byId,
  fillNodeData,
  formFields,
  getDept,
  getLoginInfo,
  initWindowReady,
  isCode,
  isHotel,
  leaveTo,
  loadDepts,
  loadInPlace,
  mayLoseContent,
  reloadPage,
  save,
  t,
  Unsaved,
} from '#runtime'

const field = (id: string) => byId<HTMLInputElement>(id)
const text = (key: string, values = {}) => t(`addWorkOrderInfoByBle.${key}`, values)

let reader: ChipReader<ReadLinen>
let printer: ReceiptPrinter
const collection = new Collection()
/** The user wants an order without any piece. */
let isBlank = false
/** Of the orders that go out, or went out last. */
let receipts: PrintLine[][] = []
const unsaved = new Unsaved(draft)

initWindowReady({ plusReady })

function plusReady() {
  if (isHotel()) {
    return loadInPlace('/html/washing/customerOrderInfo/listCustomerOrderInfo.html', true)
  }
  fillNodeData(getLoginInfo())
  reader = new ChipReader('reader', {
    onRead() {
      collection.linen = undefined
      unsaved.keep()
    },
    lookUp: sortReadLinen,
    onFound: take,
    onClear: clear,
    onChange: draw,
    faultyText: (count) => text('errorTagQty') + count,
  })
  if (reader.isUsable) addToTitleBar(formLink('byHand'))
  else render(formLink('byHand', 'btn btn-primary btn-wide'), byId('byHand'))
  printer = new ReceiptPrinter({ isAutomatic: true })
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

function take(found: ReadLinen): string[] {
  collection.linen = found
  // All that was read has a customer of its own.
  if (!collection.withoutCustomer) collection.owner = undefined
  draw()
  if (isCollected(found)) return [text('msgTagNotSend')]
  return found.groups.length ? [] : [text('msgTagNotIn')]
}

/** None of it is left to collect. */
const isCollected = ({ hasInQty, codes }: ReadLinen) => hasInQty === codes.length

/** What belongs to what was cleared must not be saved with the next. */
function clear() {
  collection.clear()
  isBlank = false
  draw()
  unsaved.keep()
}

function draw() {
  const { linen, withoutCustomer, owner } = collection
  const choose = ({ cusInfo }: LinenGroup, isChosen: boolean) => {
    if (isChosen) collection.takeAlong(cusInfo.cusComId)
    else collection.leaveOut(cusInfo.cusComId)
    draw()
  }
  render(
    linen ? readLinenView(linen, collection.isChosen, choose) : nothing,
    byId('cusProductListBox'),
  )
  render(linen?.alreadyIn.length ? alreadyInView(linen) : nothing, byId('hasGetProductListBox'))
  const hasNone = reader.stage.is === 'empty'
  const asksCustomer = withoutCustomer > 0 || (hasNone && (isBlank || !!owner))
  byId('cusBox').hidden = !asksCustomer
  byId('btnBlankOrder').hidden = asksCustomer || !hasNone
  byId('cusBoxHint').textContent = withoutCustomer
    ? text('lblWhoseChips', { count: withoutCustomer })
    : text('lblBlankOrder')
  field('cusComId').value = String(owner?.cusComId ?? '')
  field('cusComName').value = owner?.cusComName ?? ''
  field('cusDeptId').value = owner?.cusDeptId ?? ''
  field('cusDeptPicker').value = owner?.cusDeptName ?? ''
  byId('cusDeptBox').hidden = !owner || !depts?.isAny
  drawChosen()
}

/** What a save would be about. */
function drawChosen() {
  const collected = reader.stage.is === 'known' ? collection.collected() : []
  const count = collected.reduce((sum, each) => sum + piecesOf(each), 0)
  const customers = new Set(collected.map(({ cusComId }) => String(cusComId))).size
  render(
    count
      ? html`<b>${text('txtChosen', { count })}</b> ${text('txtCustomers', { count: customers })}`
      : nothing,
    byId('chosenQty'),
  )
}

// Whose the pieces are that belong to nobody yet, or the order without any

function chooseCustomer() {
  const pickOther = async () => {
    const [{ comId, comName }] = await pick('customer')
    giveTo({ cusComId: comId, cusComName: comName })
  }
  const known = collection.customers.map(({ cusInfo }) => cusInfo)
  if (known.length) chooseKnownCustomer(known, giveTo, pickOther)
  else pickOther()
}

function giveTo({ cusComId, cusComName }: LinenGroup['cusInfo']) {
  // Chosen once more, its department stays.
  if (!collection.isOwner(cusComId)) collection.owner = { cusComId: cusComId!, cusComName }
  askForDepts(cusComId!)
  draw()
  unsaved.keep()
}

/** How many departments the owner has, as it was asked for last; nothing where no answer came. */
let depts: { count: Promise<number | undefined>; isAny: boolean } | undefined

async function askForDepts(cusComId: string | number): Promise<number | undefined> {
  const count = loadDepts({ cusComId }).then((answer) => answer && (answer.data?.length ?? 0))
  const asked = { count, isAny: false }
  depts = asked
  asked.isAny = !!(await count)
  draw()
  return count
}

/** Nothing when nobody knows; the user has been told then. */
function countDepts(cusComId: string): Promise<number | undefined> {
  const known = depts?.count ?? Promise.resolve(undefined)
  return showProgress(known.then((count) => count ?? askForDepts(cusComId)))
}

function chooseDept() {
  const { owner } = collection
  if (!owner) return
  getDept({ params: { cusComId: owner.cusComId } }, ({ value, text: name }) => {
    owner.cusDeptId = String(value)
    owner.cusDeptName = name
    draw()
    unsaved.keep()
  })
}

// Saving

async function saveData() {
  const saved = await save({
    url: '/washing/workOrderInfo/ajax/saveChipWorkOrderInfo',
    button: '#btnSave',
    holds: reader,
    form: '#formData',
    data: saveRequest,
    stores: 'addition',
    error: (request) => tellFailure(request),
    ask: mayAddAnother,
    // The next order begins with the screen loaded afresh.
    keepLocked: true,
  })
  if (!saved) return
  unsaved.end()
  new Unsaved(nextDraft)
  rememberForm('byChips')
  const { notStorageChipList: isNew = [], hasGetChipCodeList: again = [] } = saved.extra ?? {}
  // A colleague with a second reader was faster: the receipts would tell of more than the orders hold.
  const taken = again.length - (collection.linen?.hasInQty ?? 0)
  if (taken > 0) {
    await alert(text('msgTaken', { count: taken }))
  } else if (appRuntime() && isCode(getLoginInfo().workOrderPrintFlag, 1)) {
    return printSaved(printer, receipts)
  }
  const result = isNew.length
    ? isNew.length + text('msgTagNotInQty')
    : again.length
      ? again.length + text('msgTagGotQty')
      : text('msgSaveSuccess')
  if ((await wantsNext(result + text('msgAddNew'))) || !(await mayLoseContent())) reloadPage()
  else leaveTo(workOrderList)
}

/** Nothing when something is missing, which the user has been told. */
async function saveRequest() {
  const say = async (key: string, then?: () => void) => {
    await alert(text(key))
    then?.()
    return undefined
  }
  const { codes } = reader
  if (!codes.length && !field('note').value.trim()) return say('msgNoTag')
  if (collection.linen && isCollected(collection.linen)) return say('msgTagNotSend')
  const cusComIds = collection.chosen.map(({ cusInfo }) => cusInfo.cusComId)
  const { withoutCustomer, owner } = collection
  const newChipCusComId = String(owner?.cusComId ?? '')
  if (!newChipCusComId && withoutCustomer && !(await confirm(text('msgHasUnknownTag')))) return
  if (!cusComIds.length && !newChipCusComId) {
    const isAsked = !codes.length || withoutCustomer > 0
    return say('msgNoCustomer', isAsked ? chooseCustomer : undefined)
  }
  if (owner && !owner.cusDeptId) {
    const count = await countDepts(newChipCusComId)
    if (count === undefined) return
    if (count) return say('msgSelectCustomerDept', chooseDept)
  }
  receipts = collectReceipts(collection.collected())
  if (!(await confirm(text('msgConfirmSave'), { title: t('common.msgTitle') }))) return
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

// What a locked phone, or a thumb on the back key, must not lose

interface Draft {
  reading: ReadingDraft | undefined
  leftOut: string[]
  owner: Owner | undefined
  texts: Record<string, string>
  photos: string[]
}

function draft(): Draft | undefined {
  // The screen is still starting, and hasn't taken up yet what was kept.
  if (!reader) return undefined
  const texts: Draft['texts'] = {}
  for (const id of ['note', 'assistId', 'staffPicker']) {
    if (field(id).value) texts[id] = field(id).value
  }
  const photos = takenPhotos()
  const reading = reader.draft
  const { decisions: leftOut, owner } = collection
  return reading || owner || photos.length || Object.keys(texts).length
    ? { reading, leftOut, owner, texts, photos }
    : undefined
}

/** What the handheld's own key brings once an order is saved begins the next. */
function nextDraft(): Draft | undefined {
  const reading = reader.draft
  return reading && { reading, leftOut: [], owner: undefined, texts: {}, photos: [] }
}

function restore(kept: Draft) {
  addPhotos(kept.photos)
  for (const [id, value] of Object.entries(kept.texts)) field(id).value = value
  for (const cusComId of kept.leftOut) collection.leaveOut(cusComId)
  collection.owner = kept.owner
  reader.restore(kept.reading)
  if (!kept.owner) return
  askForDepts(kept.owner.cusComId)
  draw()
}
