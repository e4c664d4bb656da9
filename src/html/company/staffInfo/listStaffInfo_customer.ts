// The staff of a customer, as its washing company keeps it; without a customer in the address, the company's own.
import { showStaff } from '#business/staff/lists'
import { actionSheet } from '#kit'
import {
  byId,
  getComId,
  getLoginStaffId,
  initWindowReady,
  json2parameter,
  openWindow,
  t,
  UrlParam,
} from '#runtime'

initWindowReady({ plusReady })

function plusReady() {
  const { comId = '' } = UrlParam.texts()
  // Deleting here sets state 3 at once; the company's own staff are stopped with state 2 first.
  showStaff({
    whose: 'customer',
    changes: [
      { text: t('common.btnDelete'), state: 3, question: t('listStaffCus.msgConfirmDelete') },
    ],
  })

  // One button serves both ways to add somebody, so it asks which is meant.
  byId('btnMenu').onclick = async () => {
    const choice = await actionSheet(
      [
        { value: 'add', text: t('listStaffCus.menuAdd') },
        { value: 'invite', text: t('listStaffCus.menuInvite') },
      ],
      { title: t('common.btnAdd') },
    )
    // Closing the menu without a choice matches neither value, and nothing happens.
    if (choice === 'add') {
      openWindow(`/html/company/staffInfo/addStaffInfo_customer.html?comId=${comId}`)
    }
    if (choice === 'invite') {
      const own = getComId()
      // With customer 12 in the address and own company 5, this gives `cusId` 12 and `comId` 5;
      // without a customer both are 5. The inviter is the user who is signed in.
      const query = { cusId: comId || own, comId: own, stfid: getLoginStaffId() }
      openWindow(`/html/company/companyInfo/inviteCustomer.html?${json2parameter(query)}`)
    }
  }
}
