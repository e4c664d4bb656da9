// Companies that the tax platform knows, suggested while the name of a buyer is typed.
import { type OpenForm, Suggestions, type Values } from '#blocks/recordScreen'
import type { FpOrderInfo } from '#business/invoices'
import { html, icon, type TemplateResult, toast } from '#kit'
import { askAside, isOk, networkError, refusal, rowsOf, t } from '#runtime'
import { dealError, demandIn, wanted } from './demands'

const text = (key: string) => t(`taxPlatform.${key}`)

interface PlatformCompany {
  qymc: string
  nsrsbh: string
  qydz: string
  qydh: string
  khh: string
  yhzh: string
}

interface SuggestionOptions {
  take: (buyer: Values<FpOrderInfo>, form: OpenForm<FpOrderInfo>) => unknown
  /** Whoever issues invoices can meet what the platform demands. It is no business of others, like to whom a code went. */
  meetsDemands?: boolean
}

export function buyerSuggestions({
  take,
  meetsDemands,
}: SuggestionOptions): Suggestions<FpOrderInfo, PlatformCompany> {
  const known = new Map<string, PlatformCompany[]>()
  let asking: Promise<unknown> = Promise.resolve()
  let latest = ''

  async function queryPlatformCustomerList(
    comName: string,
    again: () => unknown,
  ): Promise<PlatformCompany[] | string | TemplateResult> {
    latest = comName
    // The platform bears one question at a time, and only the last name counts.
    await asking
    if (latest !== comName) return []
    const companies = known.get(comName)
    if (companies) return companies
    const demand = () => wanted(again, meetsDemands ? undefined : text('txtNoSearch'))
    const unmet = demand()
    if (unmet) return unmet
    // A refusal may be a demand.
    const request = askAside<PlatformCompany[]>(
      '/invoice/fpGovCustomer/ajax/queryPlatformCustomerByName',
      { comName },
      { takesRefusals: true },
    )
    asking = request
    const answer = await request
    if (!answer) return text('msgFailed') + networkError()
    if (!isOk(answer)) {
      const message = refusal(answer)
      if (meetsDemands) dealError(answer.state, message)
      else if (!demandIn(answer.state, message)) return message
      return demand() ?? []
    }
    const found = rowsOf(answer.data)
    if (found.length) known.set(comName, found)
    else toast(text('msgNoCompany'))
    return found.length ? found : text('txtNoCompany')
  }

  return new Suggestions<FpOrderInfo, PlatformCompany>({
    from: 3,
    pause: 500,
    waits: text('txtSearching'),
    find: (word, _, again) => queryPlatformCustomerList(word, again),
    row: ({ qymc, nsrsbh }, choose) =>
      html`<button type="button" class="list-item commend-item" @click=${choose}>
        ${icon('house', 18)}
        <div><h3>${qymc}</h3><p>${nsrsbh}</p></div>
      </button>`,
    take: ({ qymc, nsrsbh, qydz, qydh, khh, yhzh }, form) =>
      take(
        {
          gfmc: qymc,
          gfsh: nsrsbh ?? '',
          gfdz: qydz ?? '',
          gflxdh: qydh ?? '',
          gfkhh: khh ?? '',
          gfyhzh: yhzh ?? '',
        },
        form,
      ),
  })
}
