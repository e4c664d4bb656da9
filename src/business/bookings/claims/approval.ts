import { confirm } from '#kit'
import { type SaveOptions, save, t } from '#runtime'

/** Answers whether it is approved now. */
export async function approveClaim(
  id: number,
  how: Pick<SaveOptions<unknown>, 'button' | 'afterRefusal'>,
): Promise<boolean> {
  const isSure = () => confirm(t('otaClaim.msgApprove'), { title: t('otaClaim.dlgWarning') })
  const saved = await save({
    url: '/ota/otaCustomerRef/ajax/checkOtaCustomer',
    type: 'get',
    data: async () => ((await isSure()) ? { checkState: 1, id } : undefined),
    ...how,
  })
  return !!saved
}
