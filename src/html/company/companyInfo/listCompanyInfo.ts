// The companies that the signed-in user works for.
import { ListScreen } from '#blocks/list'
import type { CompanyInfo } from '#business/companies'
import { html } from '#kit'
import { chooseCompany, initWindowReady, t } from '#runtime'

/** Only washing companies have one. */
const CENTRE = '/html/company/companyCenter.html'

initWindowReady({
  plusReady() {
    new ListScreen<CompanyInfo>({
      url: '/company/companyInfo/ajax/loadCompanyList',
      key: ({ comId }) => comId,
      row: ({ comName, tel }) => html`<div>
        <h2>${comName}</h2>
        <p>${tel}</p>
      </div>`,
      actions: (company) => [
        {
          text: t('listCompanyInfo.btnManage'),
          // The screens of a company are always those of the one that the user works for.
          tap: () => chooseCompany(company.comId, company.comType === '01' ? CENTRE : undefined),
        },
      ],
      deletion: {
        url: '/company/companyInfo/ajax/updateState',
        data: ({ comId }) => ({ comId }),
        question: t('listCompanyInfo.msgConfirmStop'),
        text: t('listCompanyInfo.btnStop'),
      },
    })
  },
})
