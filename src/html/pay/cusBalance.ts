// What a hotel has paid its washing companies in advance: it tops it up here, and sees what was taken from it.
import { pick } from '#blocks/form'
import { keptTabs, ListScreen } from '#blocks/list'
import { factLines, plainLabel } from '#blocks/record'
import type { CompanyWithBalance } from '#business/companies'
import {
  askWhetherPaid,
  balanceIs,
  confirming,
  type FinBalanceUseRecord,
  type FinCustomerRechargeRecord,
  isUnderWay,
  underWayWatch,
} from '#business/payments'
import { topUp } from '#business/payments/online'
import { alert, html, nothing, render, showProgress } from '#kit'
import {
  askAside,
  byId,
  getComId,
  getLoginInfo,
  initWindowReady,
  isCode,
  keepWithPage,
  keptWithPage,
  loadInPlace,
  money,
  rowsOf,
  t,
  UrlParam,
} from '#runtime'
import './cusBalance.css'

/**
 * Keeps one chosen washing company, draws its balance and takes top-ups for it. The choice comes
 * from the page's memory, the address, the picker, or a list that holds a single company. A new
 * choice or balance enters through show, which stores it, works out whether a top-up is still
 * under way, and draws. loadBalance fetches a newer balance and hands it to show; pay has it run
 * before and after the payment. The two record lists are built when their tabs are first opened,
 * and showChange refreshes those that exist.
 */
type Balance = { balanceAmount?: unknown }
type Company = Pick<CompanyWithBalance, 'comId' | 'comName'> & Balance

const text = (key: string) => t(`cusBalance.${key}`)

/** The washing company that the user has chosen. It stays while the payment is made on other pages. */
const CHOSEN = 'washingCompany'
/**
 * A company kept with the page wins over the one in the address. The latter starts without a
 * balance, so draw shows a dash until one is known.
 */
const { washingComId, washingComName } = UrlParam.texts()
let company: Company | undefined =
  keptWithPage<Company>(CHOSEN) ??
  (washingComId ? { comId: Number(washingComId), comName: washingComName ?? '' } : undefined)

// plusReady can be handed over here because function declarations are hoisted, but it uses
// constants declared further down, so it has to run after the module has been evaluated.
initWindowReady({ plusReady })

const lists: { refresh: () => unknown }[] = []

function plusReady() {
  // The places match the tabs: the first has no list, the second has the top-ups, the third the
  // uses. A place is emptied once its list is built, so coming back to a tab doesn't build a
  // second one.
  const unseen = [undefined, listRecharges, listUses]
  keptTabs(byId('tabs'), (_, index) => {
    const list = unseen[index]?.()
    if (list) lists.push(list)
    unseen[index] = undefined
  })
  draw()
  if (company) loadBalance()
  else chooseOnly()
  window.addEventListener('reloadList', loadBalance)
}

/** A top-up that was paid, as far as this device knows, and isn't in the balance yet. */
let isConfirming = false
/**
 * askWhetherPaid, isUnderWay and watch are all given this same shape, so that they ask about the
 * same company's top-up.
 */
const topUpOf = ({ comId }: Company) => ({ topUp: [comId] })

function showChange(): void {
  loadBalance()
  for (const list of lists) list.refresh()
}
const watch = underWayWatch(showChange, loadBalance)

/** The balance that came with the company grows old with every top-up, and holds until a newer one is known. */
async function loadBalance(): Promise<void> {
  if (!company) return
  const { comId } = company
  // Comes before the balance is fetched, so that both the balance and the isUnderWay in show are
  // read after this has been asked.
  await askWhetherPaid(topUpOf(company))
  const url = '/company/companyInfo/ajax/loadcomCustomerRef'
  const answer = await askAside<Balance>(url, { washinComId: comId })
  // The user may have chosen another company during the two waits. An answer for company 5 is
  // dropped if 8 is chosen by now; otherwise show would switch back to 5.
  if (company.comId !== comId) return
  // Once it is used up, the server leaves it out.
  show(answer?.data ? { ...company, balanceAmount: answer.data.balanceAmount ?? 0 } : company)
}

function show(chosen: Company): void {
  const { comId, balanceAmount } = chosen
  company = chosen
  keepWithPage(CHOSEN, chosen)
  // An unknown balance is not passed on, since Number(undefined) would make it NaN. A known 0 is.
  if (balanceAmount !== undefined) balanceIs(comId, Number(balanceAmount))
  // Read after balanceIs has been told the new amount, and before draw, which takes the mark from
  // it.
  isConfirming = isUnderWay(topUpOf(chosen))
  draw()
  watch(topUpOf(chosen))
}

/** Most have one. Of several the user chooses whom the money goes to. */
async function chooseOnly(): Promise<void> {
  const url = '/company/companyInfo/ajax/loadWashingCompanyInfo'
  const answer = await askAside<CompanyWithBalance[]>(url, { page: 1, pageSize: 1000 })
  const [only, ...others] = rowsOf<CompanyWithBalance>(answer?.data)
  // With no company or with several, nothing is chosen here. The last check is for a choice that
  // the user made while the list was loading.
  if (!only || others.length || company) return
  const { comId, comName, payBalanceAmount } = only
  show({ comId, comName, balanceAmount: payBalanceAmount ?? 0 })
  await loadBalance()
}

async function choose(): Promise<void> {
  // Leaving the picker without a choice changes nothing. Otherwise the company is shown at once
  // with what the picker brought, and its newer balance follows.
  const [chosen] = await pick('supplier')
  if (!chosen) return
  show(chosen)
  await loadBalance()
}

/**
 * currentTarget is taken out of the event right away, because the browser resets it to null once
 * the event has been dispatched, and topUp needs it after a wait.
 */
async function pay({ currentTarget }: Event): Promise<unknown> {
  const rechargeAmount = byId<HTMLInputElement>('rechargeAmount').value.trim()
  if (!company) return alert(text('msgWashingComNull'))
  // Written as a negation so that NaN is refused too: 'abc' gives NaN, an empty field gives 0, and
  // neither is greater than 0.
  if (!(Number(rechargeAmount) > 0)) return alert(text('msgRechargeAmountErr'))
  // A colleague, or the company itself, may have topped it up meanwhile.
  await showProgress(loadBalance())
  const paid = await topUp(
    {
      rechargeAmount,
      washingComId: String(company.comId),
      balance: String(company.balanceAmount ?? 0),
    },
    currentTarget as HTMLElement,
  )
  // The amount stays in the field if topUp gives nothing back, so that the user can try again. The
  // balance and the lists are refreshed either way.
  if (paid) byId<HTMLInputElement>('rechargeAmount').value = ''
  showChange()
  // Without the order's number there is nothing to show but the balance.
  if (!paid?.orderId) return
  const query = `orderId=${encodeURIComponent(paid.orderId)}`
  return loadInPlace(`/html/order/pay/weiXinPayCusBalance.html?${query}`)
}

/** What isn't known is no balance of 0. */
const balanceOf = (chosen?: Company) =>
  chosen?.balanceAmount === undefined ? '–' : money(chosen.balanceAmount)

function draw(): void {
  render(
    html`<section class="card">
        <h3>${getLoginInfo().comName}</h3>
        <button type="button" class="row" id="btnChoose" @click=${choose}>
          <span>${plainLabel(text('lblWashingCompany'))}</span>
          <output id="washingComName">${company?.comName ?? text('lblSelectWashingCompany')}</output>
        </button>
        <div class="row">
          <span>${plainLabel(text('lblBalanceAmount'))}</span>
          <output>
            ${isConfirming ? confirming() : nothing}
            <b class="amount big" id="balanceAmount">${balanceOf(company)}</b>
          </output>
        </div>
        <label class="row">
          <span>${plainLabel(text('lblRechargeAmount'))}</span>
          <span class="pay-amount">
            <input
              id="rechargeAmount"
              inputmode="decimal"
              placeholder=${text('phRechargeAmount')}
              autocomplete="off"
            />
            <span>${text('txtYuan')}</span>
          </span>
        </label>
      </section>
      <button type="button" class="btn btn-primary btn-wide" id="btnBalance" @click=${pay}>
        ${text('btnBalance')}
      </button>`,
    byId('formBalance'),
  )
}

/**
 * The records are asked for by the user's own company, not by the washing company chosen above.
 */
const listRecharges = () =>
  new ListScreen<FinCustomerRechargeRecord>({
    box: byId('rechargeBox'),
    url: '/company/finCustomerRechargeRecord/ajax/loadFinCustomerRechargeRecordList',
    params: { comId: getComId() },
    row: ({ rechargeAmount, rechargeType, payState, createTime, note }) =>
      html`<div>
          ${factLines([
            [
              text('lblRechargeType'),
              text(isCode(rechargeType, 1) ? 'txtRechargeType1' : 'txtRechargeType0'),
            ],
            [text('lblRechargeTime'), createTime],
          ])}
          ${note ? html`<p>${note}</p>` : nothing}
        </div>
        <div class="side">
          <b class="amount ${isCode(payState, 1) ? 'good' : ''}">${money(rechargeAmount)}</b>
          ${isCode(payState, 1) ? nothing : html`<p class="tag">${t('common.txtNotPay')}</p>`}
        </div>`,
  })

const listUses = () =>
  new ListScreen<FinBalanceUseRecord>({
    box: byId('useBox'),
    url: '/company/finBalanceUseRecord/ajax/loadFinBalanceUseRecordList',
    key: ({ orderId }) => orderId,
    params: { comId: getComId() },
    row: ({ comName, useAmount, createTime, note }) =>
      html`<div>
          <h3>${comName}</h3>
          ${factLines([[text('lblUseTime'), createTime]])} ${note ? html`<p>${note}</p>` : nothing}
        </div>
        <div class="side"><b class="amount bad">${money(useAmount)}</b></div>`,
  })
