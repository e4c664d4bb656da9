// A distributor files a hotel that may become a customer.
import { type OpenForm, RecordForm } from '#blocks/recordScreen'
import { type ComBookCustomer, prospectFields } from '#business/companies/prospects'
import { alert } from '#kit'
import { initWindowReady, load, t } from '#runtime'

initWindowReady({
  plusReady() {
    new RecordForm({
      fields: prospectFields({ named: (_, form) => warnIfFiled(form) }),
      save: '/company/comBookCustomer/saveComBookCustomer',
      list: '/html/company/comBookCustomer/listComBookCustomer.html',
    })
  },
})

const namesIn = ({ values: { cusComName = '', legalName = '' } }: OpenForm<ComBookCustomer>) => ({
  cusComName,
  legalName,
})

/** Whether it can be filed all the same is the server's to say, and why it can't, the save's. */
async function warnIfFiled(form: OpenForm<ComBookCustomer>): Promise<void> {
  const { cusComName, legalName } = namesIn(form)
  if (!cusComName && !legalName) return
  const url = '/company/comBookCustomer/loadComBookCustomerByName'
  const answer = await load(url, { cusComName, legalName })
  const now = namesIn(form)
  const isCurrent = now.cusComName === cusComName && now.legalName === legalName
  if (answer?.data && isCurrent) await alert(t('comBookCustomer.msgHasBooked'))
}
