// An administrator has the server ask the signing platform again how contracts stand.
import { lines, RecordForm } from '#blocks/recordScreen'
import { confirm, setTitle } from '#kit'
import { getLoginInfo, initWindowReady, t, withCommas } from '#runtime'

/**
 * Takes contract ids from a field of several lines, asks for confirmation and sends them to the
 * server in a GET request.
 */
const text = (key: string) => t(`reNotifyContract.${key}`)

interface Asked {
  /** Several, separated by commas. */
  contractId: string
}

initWindowReady({
  plusReady() {
    setTitle(text('pageTitle'), getLoginInfo().comName)
    const form: RecordForm<Asked> = new RecordForm<Asked>({
      fields: [lines('contractId', text('lblContractId'), { hint: text('txtContractId') })],
      // The question comes as the last step, so that declining it can still stop the request.
      lastStep: () =>
        confirm(text('askNotify'), { title: t('common.msgTitle'), ok: text('btnSure') }),
      save: '/company/contractInfo/v2/reQueryContractState',
      type: 'get',
      // Replaces the raw text of the field by the form with commas, read when it is called and not
      // when the form is built.
      more: () => ({ contractId: withCommas(form.values.contractId) }),
      saveText: text('btnNotify'),
      savedText: text('msgNotified'),
      failure: text('msgNetwork'),
      stores: 'change',
    })
  },
})
