// The way to the reports on all companies.
import { drawMenu } from '#blocks/menu'
import { platformText as text } from '#business/platform/figures'
import { icon } from '#kit'
import { initWindowReady } from '#runtime'

// Draws a menu of seven reports into the page's main element. Five of them lie in this folder,
// while the bills and the books lead to screens outside /html/sys.
initWindowReady({
  plusReady() {
    // Built in here and not at the top of the module, so that the texts and icons are asked for
    // only when the window is ready.
    const entries = [
      {
        text: text('btnSales'),
        icon: icon('shopping-cart'),
        url: '/html/sys/report/showAllFacAmount.html',
      },
      {
        text: text('btnPurchases'),
        icon: icon('hand-coins'),
        url: '/html/sys/report/showCompanyOrderAmount.html',
      },
      {
        text: text('btnBills'),
        icon: icon('receipt-text'),
        url: '/html/report/fin/showWashingMonthlyOrder.html',
      },
      {
        text: text('btnFees'),
        icon: icon('washing-machine'),
        url: '/html/sys/report/showMonthWashingOrderAmount.html',
      },
      {
        text: text('btnOrders'),
        icon: icon('scroll-text'),
        url: '/html/sys/report/showMonthWashingOrder.html',
      },
      {
        text: text('btnVolume'),
        icon: icon('scale'),
        url: '/html/sys/report/showMonthCompanyOrderAmount.html',
      },
      {
        text: text('btnBooks'),
        icon: icon('wallet'),
        url: '/html/fin/finCompanyFlowInfo/listFinCompanyFlowInfo.html',
      },
    ]
    // All entries form one group, so a further report needs only another entry in the array. The
    // page must have a main element, as its absence isn't handled.
    drawMenu(document.querySelector('main')!, [{ tint: 'leaf', layout: 'thirds', entries }])
  },
})
