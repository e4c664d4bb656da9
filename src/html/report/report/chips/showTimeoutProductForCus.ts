// At which customers the idle linen of a kind is.
import { ReportScreen } from '#blocks/report'
import { countOf, idleColumn, type KindRow, productColumn } from '#business/chipReports/counts'
import { initWindowReady, rowsOf, t, UrlParam } from '#runtime'

initWindowReady({
  plusReady() {
    // Whatever the address holds becomes a preset. showChipsNotUsed opens this page with `days` 4
    // and a `productId`, so names changed there have to suit this request too.
    new ReportScreen<KindRow>({
      url: '/report/ajax/loadTimeoutChipForCus',
      presets: UrlParam.texts(),
      report: ({ data }) => ({
        columns: [
          productColumn(76),
          {
            title: t('common.lblCusComName'),
            pinned: 110,
            // An empty name gets the substitute text as well as a missing one, which `??` would
            // let through.
            value: ({ com_name }) => com_name || t('addWorkOrderInfoByBle.lblNoCustomer'),
          },
          countOf(),
          idleColumn(),
        ],
        bands: [{ rows: rowsOf(data) }],
      }),
    })
  },
})
