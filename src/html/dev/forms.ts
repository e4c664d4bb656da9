// Every kind of field, rule, dictionary and display element, for a look and for the tests.
import { alert, showProgress } from '#kit'
import {
  addImage,
  byId,
  checkForm,
  disableButton,
  enableButton,
  fillFormData,
  fillNodeData,
  initWindowReady,
  isButtonEnabled,
  loadDictsForShow,
  toJSON,
  wait,
} from '#runtime'

// Wires four buttons to the form: one fills it from `sample`, one resets it, one adds a picture,
// and one checks it and copies its values into `view`. The handlers are set before the
// dictionaries are awaited, so they do not depend on that loading.
initWindowReady({ plusReady })

async function plusReady() {
  byId('btnFill').onclick = () => fillFormData(sample)
  byId('btnClear').onclick = () => byId<HTMLFormElement>('formData').reset()
  byId('btnImage').onclick = () => {
    addImage(picture, 'imgBox', (mark) => mark.parentElement!.remove())
  }
  byId('btnSave').onclick = save
  await loadDictsForShow()
}

async function save() {
  // A second press during the pretended save ends here.
  if (!isButtonEnabled('btnSave')) return
  const { state, msg } = checkForm('#formData')
  if (!state) return alert(msg)
  disableButton('btnSave')
  await showProgress(wait(1200))
  enableButton('btnSave')
  // Read after the wait, so the view shows the form as it is then. `note` goes in twice, letting
  // the view treat one text in two ways.
  const record = toJSON<{ note: string }>('#formData')
  byId('view').hidden = false
  fillNodeData({ ...record, noteMarkup: record.note }, '#view')
  byId('view').scrollIntoView({ behavior: 'smooth' })
}

const sample = {
  comName: '蓝湾洗涤有限公司',
  contact: { mobile: '13800138000', email: 'office@example.com', idNo: '11010519491231002X' },
  businessNo: '91350100M000100Y43',
  qty: 20,
  price: 3.5,
  note: '请于上午送达\n<b onclick="alert(1)">前台签收</b><img src=x onerror="document.title=1">',
  payType: 'BANK',
  level: 2,
  complaintTypes: ['0', '2'],
  invoice: 1,
  agreed: 1,
}

const picture = `data:image/svg+xml,${encodeURIComponent(
  '<svg xmlns="http://www.w3.org/2000/svg" width="900" height="600"><rect width="900" height="600" fill="#0b6e8a"/><circle cx="450" cy="300" r="180" fill="#e2f0f4"/></svg>',
)}`
