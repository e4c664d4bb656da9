// The notes of a customer that are still open become one, for which it signs once.
import { type ContractOrderInfo, notesOf } from '#business/deliveryNotes'
import { noteRow, sentNotes } from '#business/deliveryNotes/list'
import { alert, ask } from '#kit'
import { initWindowReady, isCode, loadInPlace, save, t, UrlParam } from '#runtime'

/**
 * Lists a customer's open notes with boxes to tick, and merges the ticked ones on the server after
 * asking about a fee. The storage and the customer come from the address. If the first answer
 * holds a single suitable note, the page gives way to the signing page at once; after a merge it
 * gives way to the notes of the storage.
 */
const text = (key: string, values = {}) => t(`mergeContractOrderInfo.${key}`, values)

initWindowReady({
  plusReady() {
    const { storageId = '', cusComId = '' } = UrlParam.texts()

    /** With a single note there is nothing to merge: it is signed as it is. */
    function signOnly({ id }: ContractOrderInfo) {
      const query = `sourceRefType=4&sourceRefId=${id}&cusComId=${cusComId}`
      loadInPlace(`/html/company/contractInfo/addSendElectContractInfo.html?${query}`, true)
    }

    // Expects at least one note, as the customer is taken from the first. That customer is sent
    // and not the one from the address, which may be empty. The button stays locked after success,
    // since the page is about to be left.
    async function merge(notes: ContractOrderInfo[], button: HTMLElement) {
      const [{ cusComId: owner }] = notes as [ContractOrderInfo]
      const saved = await save({
        url: '/company/contractOrderInfo/ajax/mergeOrders',
        button,
        // All notes must have the customer of the first: with customers 5, 5 and 8 the message
        // comes back, with 5 and 5 nothing does.
        check: () =>
          notes.some((note) => note.cusComId !== owner) ? text('msgNotSameCus') : undefined,
        // The answer about the fee becomes part of what is sent: notes 3 and 8 with a yes give ids
        // '3,8' and feeFlag 1. Without an answer the result is falsy instead of an object.
        data: async () => {
          const fee = await ask(
            text('askFee'),
            [
              { text: t('common.txtNo'), value: { feeFlag: 0 } },
              { text: t('common.txtYes'), value: { feeFlag: 1 } },
            ],
            { title: t('common.msgTitle') },
          )
          const ids = notes.map(({ id }) => id).join()
          return fee && { ids, storageId, cusComId: owner, ...fee }
        },
        keepLocked: true,
        // Somebody else may have been faster.
        afterRefusal: list.refresh,
      })
      if (!saved) return
      await alert(text('msgMerged'))
      loadInPlace(notesOf(storageId), true)
    }

    const list = sentNotes({
      params: { cusComId, orderStates: '0,1,3', mergeToOrderId: 0 },
      query: undefined,
      onAnswer({ data }) {
        // Whoever has begun to choose isn't led away.
        if (list.isAnswered) return
        // One record on the page isn't proof enough, so pageCount has to be at most 1 as well. The
        // note must also have sourceType 1; otherwise the list simply stays.
        const [note, ...others] = data?.entities ?? []
        const isOnly = note && !others.length && data.pageCount <= 1
        if (isOnly && isCode(note.sourceType, 1)) signOnly(note)
      },
      row: (note) =>
        noteRow(note, {
          title: text('lblOut', { name: note.cusCompanyInfo?.comName }),
          lines: [
            [text('lblOrderDate'), note.orderDate],
            [text('lblTotalQty'), note.totalQty],
            [text('lblDriver'), note.staffInfo?.nickname],
          ],
          goods: note.contractOrderDetailList,
        }),
      ticks: {
        name: 'orderIds',
        value: ({ id }) => id,
        nothingTicked: text('msgNoOrder'),
        actions: [{ text: text('btnMerge'), id: 'btnMerge', tap: merge }],
      },
    })
  },
})
