// A delivery note, for the hotel that gets the goods: it signs for them, or looks at what it has signed.
import { RecordView } from '#blocks/recordScreen'
import { type ContractInfo, hasDocument } from '#business/contracts'
import { sheetActions } from '#business/contracts/document'
import { receiptOf } from '#business/deliveryNotes'
import {
  noteGoods,
  type ReceivedNote,
  receivedFields,
  receivedNote,
} from '#business/deliveryNotes/view'
import { alert, confirm } from '#kit'
import { initWindowReady, isCode, isHotel, isHttp, openUrl, t } from '#runtime'

/**
 * Words for both roles of a receiver stand under `receivedNote`; the page of the washing company
 * reads from there, too.
 */
const text = (key: string) => t(`receivedNote.${key}`)

/**
 * Both kinds of buttons ask this one function. "toSign" and "signed" cannot hold together, so
 * signing and the finished sheet are not offered side by side.
 */
const stateOf = (note: ReceivedNote) => receiptOf(note, note.contractInfo)

initWindowReady({
  plusReady() {
    const view = new RecordView<ReceivedNote>({
      ...receivedNote,
      agreedTo: noteGoods,
      fields: receivedFields(isHotel() ? undefined : text('lblSignedQty')),
      actions: [
        {
          text: text('btnSign'),
          id: 'btnSign',
          isMain: true,
          when: (_, note) => stateOf(note) === 'toSign',
          async tap(_, _button, note) {
            // The question comes first and `isAsSeen` second: the note may change while the
            // question stands open. Whoever declines ends the step before that second look, and
            // `sign` runs when both say yes.
            const title = t('common.msgTitle')
            if ((await confirm(text('askSign'), { title })) && (await view.isAsSeen())) sign(note)
          },
        },
        ...sheetActions<ReceivedNote>({
          showText: text('btnShowSheet'),
          downloadText: text('btnDownloadSheet'),
          // `hasDocument` is reached when the state is "signed", and the `!` counts on such a note
          // having its contract.
          when: (note) => stateOf(note) === 'signed' && hasDocument(note.contractInfo!),
          path: ({ contractInfo }) => `/company/contractInfo/viewPdf/${contractInfo!.id}`,
        }),
      ],
    })
  },
})

/** At the platform for signing the customer is the second party. */
const isAtPlatform = ({ contractState }: ContractInfo) =>
  isCode(contractState, 2) || isCode(contractState, 4)

/**
 * A note without a contract, or with one in a state other than 2 or 4, goes to the form that
 * starts the signing, with the note's id as `sourceRefId`. With state 2 or 4 the customer is sent
 * straight to its signing address.
 */
function sign({ id, contractInfo }: ReceivedNote): unknown {
  if (!contractInfo || !isAtPlatform(contractInfo)) {
    return openUrl(`/html/company/contractInfo/addSendElectContractInfo.html?sourceRefId=${id}`)
  }
  // Signers count from 0, so `[1]` is the second party. A missing list, signer or address does not
  // throw here; it ends in the message below.
  const address = contractInfo.signerList?.[1]?.signUrl ?? ''
  return isHttp(address) ? openUrl(address) : alert(text('msgNoSignUrl'))
}
