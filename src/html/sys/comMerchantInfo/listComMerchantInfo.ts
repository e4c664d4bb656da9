// Under which numbers companies collect payments.
import { choiceRow, textRow } from '#blocks/form'
import { ListScreen } from '#blocks/list'
import { listRow } from '#blocks/recordScreen'
import type { ComMerchantInfo } from '#business/merchants'
import { merchantBanks, merchantNumberFields } from '#business/merchants/numbers'
import { html } from '#kit'
import { initWindowReady, openWindow, t } from '#runtime'

const label = (key: string) => t(`comMerchantInfo.${key}`)

const query = () =>
  html`${textRow({ name: 'comId', label: label('lblComId') })}
    ${choiceRow({
      name: 'payBank',
      label: label('lblPayBank'),
      all: t('common.txtAll'),
      choices: merchantBanks('HUIFU', 'WEIXIN'),
    })}
    ${textRow({ name: 'comName', label: label('lblComName') })}
    ${textRow({ name: 'licenseNumber', label: label('lblLicenseNumber') })}
    ${textRow({ name: 'legalName', label: label('lblLegalName') })}
    ${textRow({ name: 'accountBank', label: label('lblAccountBank') })}
    ${textRow({ name: 'checkState', label: label('lblCheckState'), value: '0' })}
    ${textRow({ name: 'merchantNo', label: label('lblMerchantNo') })}`

initWindowReady({
  forAdministrators: true,
  plusReady() {
    new ListScreen<ComMerchantInfo>({
      url: '/company/comMerchantInfo/ajax/loadComMerchantInfoList',
      query: query(),
      queryTitle: label('dlgQuery'),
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
