// The form in which a company hands in its application. It can be changed and handed in again.
import { type Field, RecordForm, type RecordFormOptions, type Values } from '#blocks/recordScreen'

interface ApplymentOptions<T>
  extends Pick<RecordFormOptions<T>, 'load' | 'save' | 'more' | 'savedText'> {
  fields: Field<T>[]
  /** What a first application begins with. */
  defaults?: Values<T>
}

export const openApplymentForm = <T extends object>(options: ApplymentOptions<T>): RecordForm<T> =>
  new RecordForm<T>({
    load: '/payment/payMerchantApplyment/loadCompanyApplyment',
    mayLack: true,
    ...options,
  })
