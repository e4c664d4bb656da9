// An older way to a work order: the linen of one customer is read where clean linen is sent out.
import { lines, part, picked, RecordForm } from '#blocks/recordScreen'
import { formLink, mayAddAnother } from '#business/workOrders'
import { addToTitleBar, alert, html, openSheet } from '#kit'
import { type Answer, initWindowReady, load, t } from '#runtime'
import { readerChoice, readLinen, readOn } from './readerChoice'
import { ScannedPacks } from './scannedPacks'

interface ChipOrder {
  cusComId: number
  cusComName: string
  note: string
}

/** Customers that nothing is agreed with, as the server has told. */
const strangers = new Set<string>()
let form: RecordForm<ChipOrder>

initWindowReady({
  plusReady() {
    addToTitleBar(formLink('byHand', '', t('addWorkOutOrderInfoByBle.btnByHand')))
    const packs = new ScannedPacks(() => form.values.cusComId)
    const mayOrder = ({ cusComId = '' }) => !strangers.has(cusComId)
    const fault = () => (mayOrder(form.values) ? undefined : t('addWorkOrderInfo.msgNoCustomerRef'))
    form = new RecordForm<ChipOrder>({
      fields: [
        picked('cusComId', t('common.lblCusComName'), {
          from: 'customer',
          shows: 'cusComName',
          required: true,
          changed: loadCusRef,
        }),
        part(readerChoice(), { when: mayOrder }),
        part(readLinen(fault), { when: mayOrder }),
        part(packs, { when: mayOrder }),
        lines('note', t('common.lblNote'), { when: mayOrder }),
      ],
      save: '/washing/workOrderInfo/ajax/saveChipWorkOrderInfo',
      question: t('addWorkOrderInfo.msgNoImage'),
      lastQuestion: t('addWorkOrderInfo.msgConfirmEdit'),
      ask: mayAddAnother,
      more: () => ({ gps: '', orderType: 0 }),
      failure: t('addWorkOrderInfo.msgSystemError'),
      next(saved) {
        readOn()
        tellSaved(saved)
        return 'same'
      },
    })
  },
})

async function loadCusRef(comId: string): Promise<void> {
  if (!comId) return
  const company = await load<{ cusRef?: object }>('/company/companyInfo/ajax/loadCompanyInfo', {
    comId,
  })
  if (!company) return
  if (company.data?.cusRef) strangers.delete(comId)
  else strangers.add(comId)
  form.set({})
  const isChosen = form.values.cusComId === comId
  if (isChosen && strangers.has(comId)) await alert(t('addWorkOrderInfo.msgNoCustomerRef'))
}

/** What the order holds now, and which of it the storage has never seen. */
async function tellSaved({ data, extra }: Answer<{ name: string; cnt: number }[]>): Promise<void> {
  if (data?.length) {
    const row = ({ name, cnt }: { name: string; cnt: number }) =>
      html`<div class="row"><span>${name}</span><output>${cnt}</output></div>`
    openSheet(html`${data.map(row)}`, { title: t('addWorkOutOrderInfoByBle.dlgSaved') })
  }
  const count = extra?.notStorageChipList?.length
  if (count) await alert(t('addWorkOrderInfo.msgNewChips', { count }))
}
