// To whom an invoice is made out.
import {
  type Field,
  forgets,
  type OpenForm,
  suggesting,
  text,
  type Values,
} from '#blocks/recordScreen'
import type { FpOrderInfo } from '#business/invoices'
import { buyerSuggestions } from '#business/invoices/taxPlatform'
import { keepWithPage, keptWithPage, t } from '#runtime'

type Form = OpenForm<FpOrderInfo>

/** Whose number and mail address may still stand in the form. */
const FORMER = 'formerBuyer'

const label = (name: string) => t(`fpOrderInfo.${name}`)

interface BuyerOptions {
  /** Whoever issues the invoice can meet what the tax platform demands before it suggests anything. */
  meetsDemands?: boolean
  needsMobile?: boolean
}

export function buyerEntries({ meetsDemands, needsMobile }: BuyerOptions): Field<FpOrderInfo>[] {
  /** A known buyer has a record of its own, which doesn't stand for another name or number. */
  const forgetRecord = (form: Form) => {
    const { refGovCusId, gfsh, yxdz } = form.values
    if (Number(refGovCusId)) keepWithPage(FORMER, { gfsh, yxdz })
    form.set({ refGovCusId: '0' })
  }
  const suggestions = buyerSuggestions({
    meetsDemands,
    take: (buyer, form) => {
      // The platform knows no mail addresses, and another company's invoice is no business of the former buyer.
      const former = keptWithPage<Values<FpOrderInfo>>(FORMER) ?? {}
      const isFormers = former.yxdz === form.values.yxdz && former.gfsh !== buyer.gfsh
      form.set({ ...buyer, refGovCusId: '0', ...(isFormers && { yxdz: '' }) })
    },
  })
  const entry = (name: 'gfmc' | 'gfsh', hint: string) =>
    text<FpOrderInfo>(name, label(name), {
      required: true,
      hint: label(hint),
      typing: forgets(forgetRecord),
    })
  return [
    suggesting(entry('gfmc', 'phGfmc'), suggestions),
    entry('gfsh', 'phGfsh'),
    text('gfdz', label('gfdz')),
    text('gflxdh', label('gflxdh')),
    text('gfkhh', label('gfkhh')),
    text('gfyhzh', label('gfyhzh')),
    text('yxdz', label('yxdz')),
    text('sjhm', label('sjhm'), { required: needsMobile, check: 'mobile' }),
  ]
}
