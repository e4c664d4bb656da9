// Orders that top up what customers have.
import { customerRow, dateRangeRow, pickerRow } from '#blocks/form'
import { ListScreen } from '#blocks/list'
import type { WorkRepairOrderInfo } from '#business/dispatch'
import { packOrderName, packOrderRow } from '#business/dispatch/view'
import { html } from '#kit'
import { initWindowReady, t, UrlParam } from '#runtime'

initWindowReady({
  plusReady() {
    // Whatever the address carries is handed over as presets. Opening and deleting both go by the
    // order's id alone.
    new ListScreen<WorkRepairOrderInfo>({
      url: '/washing/workRepairOrderInfo/ajax/loadWorkRepairOrderInfoList',
      presets: UrlParam.texts(),
      query: html`${dateRangeRow()} ${customerRow()}
        ${pickerRow({ kind: 'staff', label: t('packOrder.lblNickname'), key: 'createUser', name: 'nickname' })}`,
      row: packOrderRow(),
      // readOnly=1 goes into the address in front of the id.
      open: ({ id }) =>
        `/html/washing/workRepairOrderInfo/showRepairOrderInfo.html?readOnly=1&id=${id}`,
      deletion: {
        about: packOrderName,
        url: '/washing/workRepairOrderInfo/ajax/updateState',
        // Of the whole record only the id is sent, together with a confirmFlag of 0; packOrderName
        // supplies the words for the order concerned.
        data: ({ id }) => ({ id, confirmFlag: 0 }),
        done: t('common.msgDeleteSuccess'),
      },
    })
  },
})
