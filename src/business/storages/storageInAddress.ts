import { UrlParam } from '#runtime'

/**
 * For forms that a storage's own list opens: nobody has to choose it there. By the time the linen is read it may have become
 * part of another one, so once the server has refused it can be chosen.
 */
export function storageInAddress(form: () => { set(values: object): void }) {
  const known = UrlParam.param('storageId')
  let isAsked = !known
  return {
    field: {
      when: ({ storageName }: { storageName?: string }) => isAsked || !!storageName,
      hint: known || undefined,
    },
    afterRefusal() {
      isAsked = true
      form().set({})
    },
  }
}
