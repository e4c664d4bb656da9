// Tries the reader that the app is made for, and tells the server what it read.
import { ChipReader } from '#blocks/reading'
import { alert } from '#kit'
import { byId, initWindowReady, save, t } from '#runtime'

initWindowReady({ plusReady })

function plusReady(): void {
  const reader = new ChipReader('reader')
  byId('btnSave').onclick = async () => {
    const saved = await save({
      url: '/test/testA100ChipCode',
      button: 'btnSave',
      holds: reader,
      check: () => (reader.codes.length ? undefined : t('common.msgNotScanTag')),
      data: () => ({ chipIds: reader.codes.join(), deviceName: reader.deviceName }),
      questions: {},
    })
    if (saved) alert(t('common.msgSaveSuccess'))
  }
}
