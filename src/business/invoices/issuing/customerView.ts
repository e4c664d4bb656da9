// An invoice as the hotel sees it that gets it.
import { RecordView } from '#blocks/recordScreen'
import type { FpOrderInfo } from '#business/invoices'
import { html } from '#kit'
import { UrlParam } from '#runtime'
import { documentsCard, headCard, issueCard, type SeenInvoice } from './invoiceCard'

/**
 * Loads one invoice by the parameters of the address and draws it as three cards without any
 * entries; where data and extra share a name, the value of extra counts.
 */
export const customerView = () =>
  new RecordView<SeenInvoice>({
    fields: [],
    load: '/invoice/fpOrderInfo/ajax/loadFpOrderInfo',
    params: UrlParam.texts(),
    take: ({ data, extra }) => ({ ...(data as FpOrderInfo), ...extra }),
    below: (invoice) => html`${headCard(invoice)}${issueCard(invoice)}${documentsCard(invoice)}`,
  })
