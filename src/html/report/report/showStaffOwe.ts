// What went missing with each driver. It costs the server much, so something has to be asked for.
import { pickerRow } from '#blocks/form'
import { bandsBy, ReportScreen } from '#blocks/report'
import {
  lostOrders,
  type OwedRow,
  owedColumns,
  owedQuery,
  owedText,
} from '#business/chipReports/owed'
import { html } from '#kit'
import { initWindowReady, rowsOf } from '#runtime'

initWindowReady({
  plusReady() {
    new ReportScreen<OwedRow>({
      url: '/report/productChipInfo/ajax/loadOweData',
      // `showAllStaff` stands after the spread, so it goes along with every query and wins over a
      // field of the same name.
      params: (query) => ({ ...query, showAllStaff: 1 }),
      waits: owedText('txtAskFirst'),
      opensQuery: true,
      // One of the three is enough, and undefined means that nothing is lacking. With all of them
      // empty the message comes back instead; other fields, filled in or not, make no difference
      // to this test.
      lacks: ({ staffId, cusComId, productId }) =>
        staffId || cusComId || productId ? undefined : owedText('msgAskFirst'),
      queryTitle: owedText('dlgTitle'),
      query: html`${pickerRow({
        kind: 'staff',
        key: 'staffId',
        name: 'staffName',
        sendsName: true,
        label: owedText('lblStaff'),
      })}
      ${owedQuery()}`,
      // Rows are banded by `staffId` together with the nickname, so two people who share a
      // nickname still get a band each. The band's title shows the nickname alone.
      report: ({ data }) => ({
        columns: owedColumns(owedText('thAllGet'), owedText('thAllSend')),
        bands: bandsBy(
          rowsOf(data),
          ({ staffId, nickname }) => [staffId, nickname],
          ({ nickname }) => owedText('txtStaff', { name: nickname }),
        ),
        open: lostOrders,
      }),
      fileUrl: '/report/productChipInfo/exportOweData',
      empty: owedText('txtNothing'),
    })
  },
})
