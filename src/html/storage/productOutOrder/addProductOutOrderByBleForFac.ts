// Linen is read by its chips and leaves the storage of its maker for a customer.

import { picked, RecordForm, unseen } from '#blocks/recordScreen'
import {
  askBeforeOut,
  CustomerContract,
  fromStorageOnly,
  goodsByChips,
  type NoteForm,
  outcomeText,
  remarkField,
} from '#business/deliveryNotes/form'
import { initWindowReady, t } from '#runtime'

/**
 * Reads chips into goods for a customer and ties them to one storage. A change of the storage
 * calls `goods.lookUp`, because what was read has to be judged against the storage that is chosen
 * now. The texts come from two groups: `text` takes those for makers, and `label` those under
 * `addProductOutOrderByBle`.
 */
const text = (key: string) => t(`makerOut.${key}`)
const label = (key: string) => t(`addProductOutOrderByBle.${key}`)

initWindowReady({
  plusReady() {
    // One function serves both `fromStorageOnly` and `goodsByChips`, so the two cannot work with
    // different storages. It must not be called before `form` below has its value.
    const storageId = () => form.values.storageId
    // The spread stands first, so an option written out below it wins over one of the same name
    // from `fromStorageOnly`.
    const goods = goodsByChips({
      ...fromStorageOnly(storageId),
      storageId,
      addText: label('btnAddProduct'),
      askDelete: text('askDelete'),
      noProducts: text('msgNothingToSend'),
      noGoods: label('msgHasNoProduct'),
      unknownGoods: label('msgHasUnknownProduct'),
      bookInText: label('btnNewOrder'),
    })
    const contract = new CustomerContract()
    // Has to come after `goods` and `contract`, whose fields are taken while the form is being
    // built.
    const form: RecordForm<NoteForm> = new RecordForm<NoteForm>({
      fields: [
        unseen('sourceType', { preset: 1 }),
        picked('storageId', label('lblStorageName'), {
          from: 'storage',
          shows: 'storageName',
          required: true,
          changed: goods.lookUp,
        }),
        picked('cusComId', label('lblCusComName'), {
          from: 'customer',
          shows: 'cusComName',
          required: true,
        }),
        contract.nameField(label('lblCusCredentialName'), label('phCusCredentialName')),
        ...goods.fields,
        remarkField(),
      ],
      save: '/company/contractOrderInfo/ajax/saveContractOrderInfoForFac',
      questions: askBeforeOut(),
      more: () => ({ confirmOutFlag: '' }),
      savedText: outcomeText(text('msgSaved')),
    })
  },
})
