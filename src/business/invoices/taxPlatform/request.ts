// Every question that the server passes on to the tax platform.
import { type Answer, requestQuietly, t } from '#runtime'

/** A refusal is an answer, since it may be a demand. A text says why there is none. */
// biome-ignore lint/suspicious/noExplicitAny: as in ajax
export const requestPlatform = <T = any>(
  url: string,
  data: object = {},
): Promise<Answer<T> | string> =>
  requestQuietly<T>(url, data, { takesRefusals: true, failure: t('taxPlatform.msgFailed') })
