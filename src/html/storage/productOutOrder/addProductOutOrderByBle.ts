// Linen is read by its chips and leaves a storage for a customer, on a delivery note.
import { RecordForm, toggle, unseen } from '#blocks/recordScreen'
import { customerFields } from '#business/companies/customer'
import {
  askBeforeOut,
  CustomerContract,
  type NoteForm,
  ReadGoods,
  remarkField,
  storageFields,
} from '#business/deliveryNotes/form'
import { type Answer, initWindowReady, t, UrlParam } from '#runtime'

const text = (key: string) => t(`addProductOutOrderByBle.${key}`)

/** What the server made of pieces that weren't where they should have been. */
function savedText({ extra }: Answer): string {
  const { outedChips = [], notInChips = [] } = extra ?? {}
  const lines = [
    outedChips.length && text('msgHasOutTag') + outedChips.length,
    notInChips.length && text('msgHasNotInTag') + notInChips.length,
  ]
  return lines.filter(Boolean).join('\n') || t('common.msgSaveSuccess')
}

initWindowReady({
  plusReady() {
    const openForm = () => form
    const goods = new ReadGoods({
      addText: text('btnAddProduct'),
      storageId: () => form.values.storageId,
      noGoods: text('msgHasNoProduct'),
      unknownGoods: text('msgHasUnknownProduct'),
      bookInText: text('btnNewOrder'),
      refuse: ({ outCodes }) =>
        outCodes.length ? text('msgHasOutedTag') + outCodes.length : undefined,
    })
    const contract = new CustomerContract(openForm)
    const form: RecordForm<NoteForm> = new RecordForm<NoteForm>({
      fields: [
        ...(UrlParam.param('storageId')
          ? [unseen<NoteForm>('storageId')]
          : storageFields(text('lblStorageName'), { form: openForm, goods: goods.lines })),
        unseen('sourceType', { preset: 1 }),
        ...customerFields<NoteForm>({ text, form: openForm, required: true }),
        contract.nameField(text('lblCusCredentialName'), text('phCusCredentialName')),
        ...goods.fields,
        toggle('feeFlag', text('lblFeeFlag'), { preset: 1 }),
        remarkField(),
      ],
      save: '/company/contractOrderInfo/ajax/saveContractOrderInfo',
      questions: askBeforeOut(),
      more: () => ({ confirmOutFlag: '' }),
      savedText,
      list: ({ data }) => contract.paperForm(data),
      seenIn: ({ storageId = '' }) =>
        `/html/storage/productOutOrder/listProductOutOrder.html?storageId=${storageId}`,
    })
  },
})
