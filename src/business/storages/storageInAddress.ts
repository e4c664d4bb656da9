import { askAside, isCode, type RecordState, UrlParam } from '#runtime'

/**
 * For forms that a storage's own list opens: nobody has to choose it there. By the time the linen is read it may have become
 * part of another one: then it can be chosen.
 */
export function storageInAddress(form: () => { set(values: object): void }) {
  const known = UrlParam.param('storageId')
  let isAsked = !known
  return {
    field: {
      when: ({ storageName }: { storageName?: string }) => isAsked || !!storageName,
    },
    async afterRefusal() {
      if (isAsked) return
      const answer = await askAside<{ state: RecordState }>(
        '/storage/storageInfo/ajax/loadStorageInfo',
        { storageId: known },
      )
      // Most refusals have nothing to do with it.
      if (isCode(answer?.data?.state, 1)) return
      isAsked = true
      form().set({})
    },
  }
}
