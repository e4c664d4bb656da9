// Customers whom no salesperson looks after yet.
import { listPicker } from '#blocks/picker'
import type { CompanyInfo } from '#business/companies'
import { html } from '#kit'
import { initWindowReady, t } from '#runtime'

initWindowReady({
  plusReady() {
    const { list, choice } = listPicker<CompanyInfo>({
      id: ({ comId }) => comId,
      content: ({ comName }) => html`<h2>${comName}</h2>`,
      // The default keeps the word "undefined" out of the text of a company without pinyin.
      text: ({ comName, pinyin = '' }) => `${comName} ${pinyin}`,
      placeholder: t('listCustomer.txtSearch'),
      answer: ({ comId, comName }) => ({ comId, comName }),
    })
    const load = (isRefresh: boolean) =>
      list.load('/company/companyInfo/ajax/loadNotBindCustomerList', {}, { isRefresh })
    // The load is awaited because forgetGone() compares the choice with the rows that have just
    // come in; run earlier, it would still see the old ones.
    window.addEventListener('reloadList', async () => {
      await load(true)
      choice.forgetGone()
    })
    // Nothing can be chosen before the first load, so it needs no forgetGone().
    load(false)
  },
})
