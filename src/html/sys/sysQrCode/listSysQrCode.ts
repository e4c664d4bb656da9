// The QR codes that the platform has issued.
import { textRow } from '#blocks/form'
import { given, ListScreen } from '#blocks/list'
import { listRow } from '#blocks/recordScreen'
import { qrCodeFields, type SysQrCode } from '#business/chips/qrCodes'
import { html } from '#kit'
import { initWindowReady, openWindow, t } from '#runtime'

initWindowReady({
  plusReady() {
    // The names of the two query rows, `id` and `chipCode`, are also names of fields in the
    // record.
    new ListScreen<SysQrCode>({
      url: '/sys/sysQrCode/ajax/loadSysQrCodeList',
      params: (query) => given(query),
      query: html`${textRow({ name: 'id', label: t('sysQrCode.lblId') })}
        ${textRow({ name: 'chipCode', label: t('sysQrCode.lblChipCode') })}`,
      queryTitle: t('sysQrCode.dlgQuery'),
      row: listRow(
        qrCodeFields(),
        'id',
        'chipCode',
        'refComId',
        'state',
        'useState',
        'useTime',
        'createTime',
        'createUser',
        'updateTime',
        'updateUser',
      ),
      // The id is encoded because a character such as `&` or `#` in it would otherwise cut the
      // address short.
      open: ({ id }) => `/html/sys/sysQrCode/showSysQrCode.html?id=${encodeURIComponent(id)}`,
      actions: ({ id }) => [
        {
          text: t('common.btnEdit'),
          tap: () =>
            openWindow(`/html/sys/sysQrCode/editSysQrCode.html?id=${encodeURIComponent(id)}`),
        },
      ],
      deletion: {
        url: '/sys/sysQrCode/ajax/updateState',
        // The server gets a list even for a single code: the id `Q7` is sent as `{ id: ['Q7'] }`.
        data: ({ id }) => ({ id: [id] }),
      },
    })
  },
})
