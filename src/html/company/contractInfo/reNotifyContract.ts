// An administrator has the server ask the signing platform again how contracts stand.
import { lines, RecordForm } from '#blocks/recordScreen'
import { initWindowReady, renderLoginInfo, t } from '#runtime'

const text = (key: string) => t(`reNotifyContract.${key}`)

initWindowReady({
  forAdministrators: true,
  plusReady() {
    renderLoginInfo()
    new RecordForm<{ contractId: string }>({
      fields: [lines('contractId', text('lblContractId'), { hint: text('txtContractId') })],
      question: text('askNotify'),
      save: '/company/contractInfo/v2/reQueryContractState',
      type: 'get',
      saveText: text('btnNotify'),
      savedText: text('msgNotified'),
      failure: text('msgNetwork'),
      // Asking twice does no harm.
      repeats: 'harmless',
    })
  },
})
