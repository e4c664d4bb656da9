// How often pieces of linen were used altogether: those that are read here, or whose codes are typed.
import { pieceList, type UsageRow, usageRow, usesAddress } from '#business/chipReports/pieces'
import { initWindowReady, t } from '#runtime'

initWindowReady({
  plusReady() {
    pieceList<UsageRow>({
      url: '/report/ajax/getCountListChipsUsage',
      key: ({ chip_code, use_month }) => `${chip_code}/${use_month}`,
      field: 'chipCode',
      limit: 100,
      isTyped: true,
      waits: t('showChipsUsage.txtAskFirst'),
      queryTitle: t('showChipsUsage.dlgTitle'),
      row: usageRow,
      open: usesAddress,
    })
  },
})
