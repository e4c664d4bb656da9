// How often each piece of linen was used, month by month: of all linen, or of what is read here.
import { pieceList, type UsageRow, usageRow, usesAddress } from '#business/chipReports/pieces'
import { appRuntime } from '#host'
import { initWindowReady, t } from '#runtime'

initWindowReady({
  plusReady() {
    pieceList<UsageRow>({
      url: '/report/ajax/getCountListChipsRate',
      key: ({ chip_code, use_month }) => `${chip_code}/${use_month}`,
      field: 'chipCode',
      isTyped: !!appRuntime(),
      queryTitle: t('showChipsRate.queryTitle'),
      row: usageRow,
      open: usesAddress,
    })
  },
})
