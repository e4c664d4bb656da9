import { dateRangeRow, textRow } from '#blocks/form'
import type { Query } from '#blocks/list'
import { html } from '#kit'
import { t } from '#runtime'

export const platformText = (key: string, values?: object): string =>
  t(`sysReport.${key}`, { ...values })

const companyRow = (label: string) =>
  textRow({ name: 'comName', label, hint: platformText('txtComName') })

/** The query panel of a report on a span of time. */
export const periodQuery = () => html`${dateRangeRow()}${companyRow(platformText('lblCompany'))}`

/** Companies are picked out by their name only. */
export const ofEverybody = (query: Query) => ({ comId: -1, ...query })
