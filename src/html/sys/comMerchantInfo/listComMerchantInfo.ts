// Under which numbers companies collect payments.
import { choiceRow, textRow } from '#blocks/form'
import { ListScreen } from '#blocks/list'
import { listRow } from '#blocks/recordScreen'
import type { ComMerchantInfo } from '#business/merchants'
import { merchantBanks, merchantNumberFields } from '#business/merchants/numbers'
import { html } from '#kit'
import { initWindowReady, openWindow, t } from '#runtime'

const text = (key: string) => t(`comMerchantInfo.${key}`)

const query = () =>
  html`${textRow({ name: 'comId', label: text('lblComId') })}
    ${choiceRow({
      name: 'payBank',
      label: text('lblPayBank'),
      all: t('common.txtAll'),
      choices: merchantBanks('HUIFU', 'WEIXIN'),
    })}
    ${textRow({ name: 'comName', label: text('lblComName') })}
    ${textRow({ name: 'licenseNumber', label: text('lblLicenseNumber') })}
    ${textRow({ name: 'legalName', label: text('lblLegalName') })}
    ${textRow({ name: 'accountBank', label: text('lblAccountBank') })}
    ${textRow({ name: 'checkState', label: text('lblCheckState'), value: '0' })}
    ${textRow({ name: 'merchantNo', label: text('lblMerchantNo') })}`

initWindowReady({
  plusReady() {
    new ListScreen<ComMerchantInfo>({
      url: '/company/comMerchantInfo/ajax/loadComMerchantInfoList',
      query: query(),
      queryTitle: text('dlgQuery'),
      row: listRow(
        merchantNumberFields(),
        'comName',
        'comId',
        'businessNo',
        'payBank',
        'licenseNumber',
        'legalName',
        'licenseAddress',
        'periodBegin',
        'periodEnd',
        'tel',
        'contactName',
        'contactMobile',
        'bankName',
        'accountNumber',
        'merchantNo',
        'currFlag',
        'mchAccountNo',
      ),
      actions: ({ id }) => [
        {
          text: t('common.btnEdit'),
          tap: () => openWindow(`/html/sys/comMerchantInfo/editComMerchantInfo.html?id=${id}`),
        },
      ],
      deletion: {
        url: '/company/comMerchantInfo/ajax/updateState',
        data: ({ id }) => ({ id: [id] }),
      },
    })
  },
})
