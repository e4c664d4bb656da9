// What was delivered is signed for: the form for both kinds of receipts.
import { alert } from '#kit'
import { goBack, t } from '#runtime'
import type { SignerFormOptions } from './options'
import { signedByCustomer } from './party'
import { SignerForm } from './signerForm'
import { toPlatform } from './toPlatform'

const text = (key: string) => t(`addSendElectContractInfo.${key}`)

export interface ReceiptFormOptions
  extends Pick<
    SignerFormOptions,
    | 'contractId'
    | 'sourceType'
    | 'load'
    | 'params'
    | 'take'
    | 'agreedTo'
    | 'mayLack'
    | 'allowsPerson'
    | 'ownCompanySigns'
    | 'asksWhoSigns'
  > {
  /** The document's address on the server. */
  document: string
  save?: string
}

export const receiptForm = ({ document, ...options }: ReceiptFormOptions) =>
  new SignerForm({
    save: '/company/contractInfo/ajax/saveSendElecContractInfo1',
    ...options,
    steps: [text('txtCreate'), text('txtSend'), text('txtSign')],
    step: 2,
    party: signedByCustomer,
    document: {
      path: () => document,
      showText: text('btnShowSheet'),
      downloadText: text('btnDownloadSheet'),
    },
    saveText: text('btnSave'),
    clearText: t('common.btnReset'),
    goOn: (saved) =>
      toPlatform(saved, {
        started: text('msgStarted'),
        async withoutAddress() {
          // Of what an earlier try has begun the server tells no address.
          await alert(text(saved.data ? 'msgNoSignUrl' : 'msgBegun'))
          goBack()
        },
      }),
  })
