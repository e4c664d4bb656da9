// Linen that has come back to the laundry is told to the server in a signed request.
import { md5 } from 'js-md5'
import { ChipReader, type ReadingDraft } from '#blocks/reading'
import { dispatchLink } from '#business/chips/checkIn'
import { alert } from '#kit'
import { byId, getComId, initWindowReady, load, save, t, Unsaved } from '#runtime'

let reader: ChipReader
/** Signs the company's requests, and never leaves the page's memory. */
let appKey: string | undefined

initWindowReady({
  plusReady() {
    loadCompanyInfo()
    const unsaved = new Unsaved<ReadingDraft>(() => reader?.draft)
    reader = new ChipReader('reader', { onChange: () => unsaved.keep() })
    reader.restore(unsaved.kept)
    dispatchLink(reader)
    byId('btnSave').onclick = saveData
  },
})

/** Answers whether requests can be signed; if not, the user knows why. */
async function loadCompanyInfo(): Promise<boolean> {
  const answer = await load<{ appKey?: string }>('/company/companyInfo/getCurrentCompanyInfo')
  appKey = answer?.data?.appKey
  if (answer && !appKey) await alert(t('addReclaimCheck.msgNoKey'))
  return !!appKey
}

async function saveData(): Promise<void> {
  if (reader.codes.length && !appKey && !(await loadCompanyInfo())) return
  const [tm, comId] = [Date.now(), getComId()]
  const sign = md5(`${appKey}comId${comId}tm${tm}`)
  const saved = await save({
    url: `/storage/reclaimCheck/checkChip?tm=${tm}&comId=${comId}&sign=${sign}`,
    button: '#btnSave',
    holds: reader,
    check: () => (reader.codes.length ? undefined : t('addReclaimCheck.msgNoTag')),
    // Its text as it is, whatever the type says.
    contentType: 'application/json',
    data: () => reader.codes.join(),
  })
  if (saved) await alert(t('common.msgSaveSuccess'))
}
