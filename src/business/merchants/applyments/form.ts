// The form in which a company hands in its application. It can be changed and handed in again.
import { type Field, RecordForm, type RecordFormOptions, type Values } from '#blocks/recordScreen'
import { t } from '#runtime'
import { downloadFile } from '#runtime/files'

const calls = '/payment/payMerchantApplyment/'

interface ApplymentOptions<T>
  extends Pick<RecordFormOptions<T>, 'load' | 'save' | 'more' | 'savedText' | 'question'> {
  fields: Field<T>[]
  /** What a first application begins with. */
  defaults?: Values<T>
  /** A letter that the company has to sign can be fetched. */
  hasLetter?: boolean
}

export function openApplymentForm<T extends object>({
  hasLetter,
  ...options
}: ApplymentOptions<T>): RecordForm<T> {
  return new RecordForm<T>({
    load: `${calls}loadCompanyApplyment`,
    mayLack: true,
    ...options,
    actions: hasLetter
      ? [{ text: t('applyment.btnLetter'), tap: () => downloadFile(`${calls}downloadAuthDoc`) }]
      : [],
  })
}
