// Linen that has come back to the laundry is told to the server in a signed request.
import { md5 } from 'js-md5'
import { ChipReader, type ReadingDraft } from '#blocks/reading'
import { dispatchLink } from '#business/chips/checkIn'
import { alert, ask } from '#kit'
import {
  byId,
  getComId,
  initWindowReady,
  keepOnDevice,
  keptOnDevice,
  load,
  mayBeStored,
  save,
  settle,
  t,
  Unsaved,
} from '#runtime'

let reader: ChipReader
/** Signs the company's requests, and never leaves the page's memory. */
let appKey: string | undefined
/**
 * Went out without an answer. They go out again as they were before anything is read that could join them, also when the
 * screen was left: the reader still has them.
 */
let unanswered: string[] | undefined

interface Unanswered {
  codes: string[]
  reading: ReadingDraft | undefined
}

const keyOfCompany = () => `unchecked ${getComId()}`

function keepUnanswered(codes?: string[]): void {
  unanswered = codes
  keepOnDevice(keyOfCompany(), codes && { codes, reading: reader.draft })
}

initWindowReady({
  plusReady() {
    loadCompanyInfo()
    const unsaved = new Unsaved<ReadingDraft>(() => reader?.draft)
    reader = new ChipReader('reader', {
      onChange: () => unsaved.keep(),
      onBeforeRead() {
        if (unanswered) saveData()
        return !unanswered
      },
      onClear: () => keepUnanswered(),
    })
    const before = keptOnDevice<Unanswered>(keyOfCompany())
    unanswered = before?.codes
    reader.restore(before?.reading ?? unsaved.kept)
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
  if ((unanswered ?? reader.codes).length && !appKey && !(await loadCompanyInfo())) return
  const [tm, comId] = [Date.now(), getComId()]
  const sign = md5(`${appKey}comId${comId}tm${tm}`)
  const codes = unanswered ?? reader.codes
  const wasTried = !!unanswered
  const url = `/storage/reclaimCheck/checkChip?tm=${tm}&comId=${comId}&sign=${sign}`
  const saved = await save({
    url,
    button: '#btnSave',
    check: () => {
      if (unanswered) return undefined
      return reader.fault ?? (codes.length ? undefined : t('addReclaimCheck.msgNoTag'))
    },
    // Its text as it is, whatever the type says.
    contentType: 'application/json',
    data: async () => {
      // What got no answer goes out again as it was.
      if (!wasTried && !(await reader.agrees())) return undefined
      reader.stop()
      keepUnanswered(codes)
      return codes.join()
    },
    isAsSeen: 'anyway',
    // It may be refused because the try before was checked. Nothing tells but what the server says.
    tellRefusal: async (message) => {
      if (!wasTried) return alert(message)
      const question = t('addReclaimCheck.askChecked', { count: codes.length })
      const isChecked = await ask<true>(
        [message, question],
        [
          { text: t('addReclaimCheck.btnCorrect') },
          { text: t('addReclaimCheck.btnChecked'), value: true },
        ],
      )
      if (!isChecked) return
      settle(url)
      await reader.saved(codes)
    },
    afterRefusal: () => keepUnanswered(),
  })
  if (saved || !mayBeStored()) keepUnanswered()
  if (!saved) return
  await reader.saved(codes)
  await alert(t('common.msgSaveSuccess'))
}
