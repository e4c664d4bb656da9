// A hotel that has a new customer record gets the documents of the old one.
import { pick } from '#blocks/form'
import {
  advice,
  choice,
  chosen,
  type Field,
  type OpenForm,
  picked,
  RecordForm,
} from '#blocks/recordScreen'
import { alert } from '#kit'
import { initWindowReady, t } from '#runtime'

const text = (key: string) => t(`transferContract.${key}`)

interface Transfer {
  comId: number
  comName: string
  cusComId: number
  cusComName: string
  newCusComId: number
  newCusComName: string
  /** Empty for both kinds. */
  orderType: 0 | 1 | ''
}

const customer = (
  key: 'cusComId' | 'newCusComId',
  name: 'cusComName' | 'newCusComName',
  label: string,
): Field<Transfer> => {
  const open = async (form: OpenForm<Transfer>) => {
    const { comId } = form.values
    if (!comId) return alert(text('msgCompanyFirst'))
    const [{ comId: id, comName }] = await pick('customer', { params: { comId } })
    form.set({ [key]: String(id), [name]: comName })
  }
  return chosen(name, label, { open, others: [key], hint: text('txtCustomer') })
}

initWindowReady({
  forAdministrators: true,
  plusReady() {
    new RecordForm<Transfer>({
      fields: [
        advice(text('txtNote')),
        picked('comId', text('lblCompany'), {
          from: 'company',
          shows: 'comName',
          hint: text('txtCustomer'),
        }),
        customer('cusComId', 'cusComName', text('lblOldCustomer')),
        customer('newCusComId', 'newCusComName', text('lblNewCustomer')),
        choice(
          'orderType',
          text('lblOrderType'),
          [
            { value: 0, text: text('optRental') },
            { value: 1, text: text('optDelivery') },
          ],
          { hint: text('optAll') },
        ),
      ],
      save: '/sys/contract/transferContract',
      saveText: t('common.btnOK'),
      savedText: '',
      // What has been moved isn't there to be moved again.
      stores: 'change',
      next: async () => {
        // Whoever moves contracts reads whose they were.
        await alert(text('msgMoved'))
        return 'empty' as const
      },
    })
  },
})
