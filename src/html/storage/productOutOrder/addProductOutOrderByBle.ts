// Linen is read by its chips and leaves a storage for a customer, on a delivery note.

import { picked, RecordForm, toggle, unseen } from '#blocks/recordScreen'
import { customerChoice } from '#business/companies/customerChoice'
import {
  askBeforeOut,
  CustomerContract,
  goodsByChips,
  type NoteForm,
  outcomeText,
  remarkField,
} from '#business/deliveryNotes/form'
import { initWindowReady, t, UrlParam } from '#runtime'

/**
 * Reads chips into goods for a customer and saves them as a delivery note. The form takes its
 * goods fields from `goods`, which in turn asks the form for storage and customer through
 * functions. `contract` supplies the credential field and, after the save, makes from the answer
 * what the form uses as its `list`.
 */
const text = (key: string) => t(`addProductOutOrderByBle.${key}`)

initWindowReady({
  plusReady() {
    const goods = goodsByChips({
      addText: text('btnAddProduct'),
      // The form is read only when this is called. It is declared after `goods`, so reading it
      // while `goods` is being built would throw.
      storageId: () => form.values.storageId,
      noProducts: text('msgHasNoProduct'),
      noGoods: text('msgHasNoProduct'),
      // Asks the form anew at each call, so the text falls away as soon as a customer is chosen.
      lacks: () => (form.values.cusComId ? undefined : text('msgNoCustomer')),
      unknownGoods: text('msgHasUnknownProduct'),
      bookInText: text('btnNewOrder'),
      // With 3 codes in `outCodes` the refusal is the text followed by 3; with an empty list there
      // is none.
      refuse: ({ outCodes }) =>
        outCodes.length ? text('msgHasOutedTag') + outCodes.length : undefined,
    })
    const contract = new CustomerContract()
    const form: RecordForm<NoteForm> = new RecordForm<NoteForm>({
      fields: [
        picked('storageId', text('lblStorageName'), {
          // A storage's own list names it.
          when: () => !UrlParam.param('storageId'),
          from: 'storage',
          shows: 'storageName',
        }),
        unseen('sourceType', { preset: 1 }),
        ...customerChoice<NoteForm>({ text, required: true }),
        contract.nameField(text('lblCusCredentialName'), text('phCusCredentialName')),
        ...goods.fields,
        toggle('feeFlag', text('lblFeeFlag'), { preset: 1 }),
        remarkField(),
      ],
      save: '/company/contractOrderInfo/ajax/saveContractOrderInfo',
      questions: askBeforeOut(),
      more: () => ({ confirmOutFlag: '' }),
      savedText: outcomeText(
        t('common.msgSaveSuccess'),
        (count) => text('msgHasOutTag') + count,
        (count) => text('msgHasNotInTag') + count,
      ),
      list: ({ data }) => contract.paperForm(data),
    })
  },
})
