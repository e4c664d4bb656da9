// How much linen each customer is owed; a tap shows of which kinds.
import { pick } from '#blocks/form'
import { given } from '#blocks/list'
import { ReportScreen } from '#blocks/report'
import { owedText } from '#business/chipReports/owed'
import { addToTitleBar, html } from '#kit'
import { initWindowReady, rowsOf, t } from '#runtime'

interface CustomerRow {
  CUS_COM_ID: number
  COM_NAME: string
  oweCount: number
}

initWindowReady({
  plusReady() {
    // Kept in a constant because `choose` below asks again through it. There is no `query` among
    // the options: the customer is picked from the title bar instead.
    const screen = new ReportScreen<CustomerRow>({
      url: '/workOrderReport/ajax/loadOweCountReport',
      params: given,
      report({ data }) {
        // The numbering finds each row by identity in this array, so the band has to get these
        // same objects; copies would give -1 + 1 = 0 on every line.
        const rows = rowsOf<CustomerRow>(data)
        return {
          columns: [
            { title: owedText('thNo'), pinned: 56, value: (row) => rows.indexOf(row) + 1 },
            { title: owedText('thCustomer'), pinned: 212, value: ({ COM_NAME }) => COM_NAME },
            { title: owedText('thTotal'), kind: 'count', value: ({ oweCount }) => oweCount },
          ],
          bands: [{ rows }],
          open: ({ CUS_COM_ID }) =>
            `/html/washing/productInfo/listProductInfoForShow.html?cusComId=${encodeURIComponent(CUS_COM_ID)}`,
        }
      },
    })
    // Only the first customer picked is used. The id is turned into text before it is asked for,
    // and goes as `cusComId`, although the picker calls it `comId`.
    const choose = async () => {
      const [{ comId }] = await pick('customer')
      screen.held.ask({ cusComId: String(comId) })
    }
    // The first button acts here through its handler; the second only carries an address in its
    // `url` attribute.
    addToTitleBar(
      html`<button type="button" @click=${choose}>${t('common.btnQuery')}</button>
        <button type="button" url="/html/report/report/showMyOwe.html">${owedText('btnMine')}</button>`,
    )
  },
})
