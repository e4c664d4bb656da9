// What administrators of the platform look after.
import type { Entry } from '#blocks/menu'
import { icon } from '#kit'
import { t } from '#runtime'

/** Only those of the highest level may clear what a company has. */
export const platformEntries = (isHighest: boolean): Entry[] => [
  {
    text: t('sysManage.btnCredit'),
    icon: icon('badge-percent'),
    url: '/html/sys/companyInfo/listCompanyInfo.html',
  },
  {
    text: t('sysManage.btnFacOrder'),
    icon: icon('shopping-cart'),
    url: '/html/fac/order/listOrderInfoForSys.html',
  },
  {
    text: t('sysManage.btnOutOrder'),
    icon: icon('package'),
    url: '/html/company/contractOrderInfo/listContractOrderInfoForSys.html',
  },
  {
    text: t('sysManage.btnContract'),
    icon: icon('signature'),
    url: '/html/company/contractInfo/listContractInfoForSys.html',
  },
  {
    text: t('sysManage.btnCallback'),
    icon: icon('refresh-cw'),
    url: '/html/company/contractInfo/reNotifyContract.html',
  },
  {
    text: t('sysManage.btnOverdue'),
    icon: icon('alarm-clock'),
    url: '/html/fac/order/listOverduePayPlanForSys.html',
  },
  {
    text: t('sysManage.btnMerchant'),
    icon: icon('store'),
    url: '/html/payment/listApplyment.html',
  },
  {
    text: t('sysManage.btnClear'),
    icon: icon('trash'),
    url: '/html/sys/clearWashingData.html',
    when: isHighest,
  },
  {
    text: t('sysManage.btnReport'),
    icon: icon('chart-column'),
    url: '/html/sys/report/index.html',
  },
  {
    text: t('sysManage.btnWorkOrder'),
    icon: icon('scroll-text'),
    url: '/html/sys/workOrder/listWorkOrderInfo.html',
  },
  {
    text: t('sysManage.btnPayment'),
    icon: icon('wallet'),
    url: '/html/sys/orderInfo/listOrderInfo.html',
  },
  {
    text: t('sysManage.btnMessage'),
    icon: icon('message-square'),
    url: '/html/sys/messageInfo/sendMessage.html',
  },
  {
    text: t('sysManage.btnUnfreeze'),
    icon: icon('lock-open'),
    url: '/html/sys/weixinPay/weixinPayUnFreeze.html',
  },
  {
    text: t('sysManage.btnProject'),
    icon: icon('folder-kanban'),
    url: '/html/pm/index.html',
  },
]
