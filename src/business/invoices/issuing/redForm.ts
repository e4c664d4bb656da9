// Takes an issued invoice back: the user chooses it and says why, the server does the rest with the tax platform.
import { openChoices } from '#blocks/form'
import { lineTable, recordRow } from '#blocks/record'
import { choice, part, RecordForm, section, unseen } from '#blocks/recordScreen'
import { type FpOrderInfo, type FpRedOrderInfo, FpStatus } from '#business/invoices'
import { meetDemand } from '#business/invoices/taxPlatform'
import { html, nothing, showProgress } from '#kit'
import { load, loadInPlace, rowsOf, t } from '#runtime'
import { rateText, shownMoney } from './invoiceCard'

/**
 * Lets the user pick an issued invoice, loads it in full and sends its id together with a reason.
 * Two things have to agree: the variable invoice, from which the cards are drawn, and refFpId in
 * the form, which is saved and decides whether saving is possible. The function show sets both,
 * whether the id comes from the dialog or from a page that was loaded again.
 */
const label = (name: string) => t(`fpRedOrderInfo.${name}`)
const LIST = '/html/invoice/fpRedOrderInfo/listFpRedOrderInfo.html'

/**
 * The codes are strings because the leading zero belongs to them: "01" is labelled by opt01.
 */
const reasons = () =>
  ['01', '02', '03', '04'].map((value) => ({ value, text: label(`opt${value}`) }))

/** Nobody has to count what comes with an invoice: all its lines are reversed. */
const invoiceCard = (invoice: FpOrderInfo) =>
  html`<section class="card">
      ${recordRow(label('lblNumber'), invoice.fphm)}
      ${recordRow(label('lblAmount'), shownMoney(invoice.jshj))}
      ${recordRow(label('lblBuyer'), invoice.gfmc)}
      ${recordRow(label('lblTaxNo'), invoice.gfsh)}
      ${recordRow(label('lblIssueTime'), invoice.issueTime)}
    </section>
    <section class="card">
      <h3>${label('lblLines')}</h3>
      ${lineTable(invoice.fpOrderDetailList ?? [], [
        { title: label('thGoods'), value: ({ spmc }) => spmc },
        // A phone shows a few columns at a time.
        { title: label('thAmount'), kind: 'amount', value: ({ je }) => je },
        { title: label('thTax'), kind: 'amount', value: ({ se }) => se },
        { title: label('thRate'), value: ({ sl }) => rateText(sl) },
        // Not an amount: without tax it often has more decimals, and rounded it wouldn't give the sum.
        { title: label('thPrice'), kind: 'count', value: ({ dj }) => dj ?? '' },
        { title: label('thQty'), kind: 'count', value: ({ spsl }) => spsl ?? '' },
        { title: label('thUnit'), value: ({ dw }) => dw },
        { title: label('thSpec'), value: ({ ggxh }) => ggxh },
      ])}
    </section>`

export function redForm(): void {
  // Undefined until show has loaded one; until then only the button is drawn.
  let invoice: FpOrderInfo | undefined

  async function choose(): Promise<void> {
    // The server takes the page number for "all".
    const asked = { fpStatus: FpStatus.Issued, page: 1, pageNo: -1 }
    const url = '/invoice/fpOrderInfo/ajax/loadFpOrderInfoList'
    const answer = await showProgress(load(url, asked), t('common.txtLoading'))
    // Without an answer no dialog opens, and an invoice chosen earlier stays chosen.
    if (!answer) return
    const close = openChoices<FpOrderInfo>({
      title: label('dlgChoose'),
      records: rowsOf<FpOrderInfo>(answer.data),
      id: ({ id }) => id,
      name: ({ gfmc }) => gfmc,
      note: ({ fphm, jshj, issueTime, fpztName }) =>
        html`${fphm}<br />${shownMoney(jshj)} ${issueTime} ${fpztName}`,
      number: ({ fphm }) => fphm,
      // Taking nothing closes the dialog and changes nothing. Otherwise it closes only after show
      // has loaded the invoice; if that fails, it stays open for another try.
      take: async ([chosen]) => {
        if (!chosen || (await show(chosen.id))) close()
      },
    })
  }

  // Tells whether the invoice could be loaded. On failure both invoice and refFpId keep their
  // former values, and the caller decides what follows.
  async function show(id: unknown): Promise<boolean> {
    const url = '/invoice/fpOrderInfo/ajax/loadFpOrderInfo'
    const answer = await showProgress(load<FpOrderInfo>(url, { id }), t('common.txtLoading'))
    if (!answer) return false
    // Set before the form's value: invoice is no value of the form, so a view drawn upon form.set
    // would otherwise still read the former one.
    invoice = answer.data
    form.set({ refFpId: String(invoice.id) })
    return true
  }

  // An empty refFpId counts as none, which is how begin takes a choice back.
  const isChosen = ({ refFpId }: { refFpId?: string }) => !!refFpId

  // The functions above and begin below use this constant, so none of them may reach for it before
  // the constructor has returned; it would throw.
  const form: RecordForm<FpRedOrderInfo> = new RecordForm<FpRedOrderInfo>({
    fields: [
      unseen('refFpId'),
      part({
        view: () =>
          html`<button type="button" class="btn btn-wide" id="btnChooseInvoice" @click=${choose}>
              ${label('btnChoose')}
            </button>
            ${invoice ? invoiceCard(invoice) : nothing}`,
        // A page that was loaded again knows the id only.
        begin: async () => {
          // If the invoice can't be loaded, its id is dropped. Otherwise isChosen would let the
          // user reverse an invoice that isn't shown.
          const { refFpId } = form.values
          if (refFpId && !(await show(refFpId))) form.set({ refFpId: '' })
        },
      }),
      section('', { when: isChosen }),
      choice('chyydm', label('chyydm'), reasons(), { required: true }),
    ],
    canSave: isChosen,
    saveText: label('btnSubmit'),
    save: '/invoice/fpRedOrderInfo/ajax/saveFpRedOrderInfo',
    isJson: true,
    failure: t('common.msgSystemError'),
    meet: meetDemand,
    // It begins with those that wait for the tax platform, whatever was looked at there before.
    goOn: () => loadInPlace(LIST, true),
  })
}
