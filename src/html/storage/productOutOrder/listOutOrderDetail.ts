// A delivery note, for those who issued it: what is known of it, and what can be done about it.
import { type RecordAction, RecordView } from '#blocks/recordScreen'
import { sheetRows } from '#business/contracts/document'
import { revocation } from '#business/contracts/revocation'
import { canBill, canClaim, canRevoke, hasSheet } from '#business/deliveryNotes'
import { alert, nothing } from '#kit'
import { initWindowReady, rowsOf, save, t, UrlParam } from '#runtime'
import { type SentNote, sentNoteFields } from './sentNote'

const text = (key: string) => t(`listOutOrderDetail.${key}`)

/** What the customer signs, to look at and to keep. */
function sheet(note: SentNote) {
  if (!note.cusComId || !hasSheet(note)) return nothing
  return sheetRows(note, {
    showText: text('btnShowContract'),
    downloadText: text('btnDownloadContract'),
    path: ({ id }) => `/company/contractOrderInfo/viewPdf/${id}`,
  })
}

/** What can be done with a note in one step, with its texts. */
interface Change {
  button: string
  call: string
  question: string
  done: string
  when: (note: SentNote) => boolean
}

initWindowReady({
  plusReady() {
    const revoke = revocation(() => view.load())

    /** Changes the note, and shows it as it is then. */
    const change = ({
      button: id,
      call,
      question,
      done,
      when,
    }: Change): RecordAction<SentNote> => ({
      text: text(id),
      id,
      when: (_, note) => !!note.cusComId && when(note),
      async tap(_, button, note) {
        const saved = await save({
          url: `/company/contractOrderInfo/ajax/${call}`,
          type: 'get',
          button,
          question: text(question),
          data: { id: note.id },
          // Somebody else may have been faster.
          afterRefusal: view.loadOrLeave,
        })
        if (!saved) return
        await alert(text(done))
        view.load()
      },
    })

    const view = new RecordView<SentNote>({
      load: '/company/contractOrderDetail/ajax/loadContractOrderDetailList',
      params: { orderId: UrlParam.param('orderId'), page: 1, pageSize: -1 },
      take: ({ data, extra }) => ({
        ...extra?.orderInfo,
        contractOrderDetailList: rowsOf(data),
        contractInfo: extra?.contractInfo,
        mergeOrders: extra?.mergeOrders,
      }),
      fields: sentNoteFields(),
      below: sheet,
      actions: [
        {
          text: text('btnRevoke'),
          id: 'btnRevoke',
          danger: true,
          when: (_, note) => !!note.cusComId && canRevoke(note, note.contractInfo),
          tap: (_, _button, { contractInfo }) => revoke(contractInfo!.id),
        },
        change({
          button: 'btnMakeWorkOrder',
          call: 'generateWorkOrder',
          question: 'msgConfirmMakeWorkOrder',
          done: 'msgMakeWorkOrderSuccess',
          when: canBill,
        }),
        change({
          button: 'btnUpdateSend',
          call: 'updateSendInfo',
          question: 'msgConfirmUpdateState',
          done: 'msgUpdateStateSuccess',
          when: canClaim,
        }),
      ],
    })
  },
})
