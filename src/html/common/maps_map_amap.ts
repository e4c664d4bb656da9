// One position on the installed app's own map; the window brings it along.
import { appRuntime, readPosition } from '#host'
import { alert } from '#kit'
import { initWindowReady, t } from '#runtime'

/** The app can lay its map over the page only once the window stands still. */
const OPENING = 1000
const ZOOM = 15

async function showNativeMap(): Promise<void> {
  const app = appRuntime()
  if (!app) return alert(t('common.msgMapNotSupport', '当前版本暂不支持地图展示'))
  const position = readPosition(String(app.windows.current().extras.gps ?? ''))
  if (!position) return alert(t('map.unknown', '地理位置未知'))
  const area = document.querySelector('main')!
  area.textContent = ''
  const map = app.maps.create(area)
  try {
    const { position: onMap } = await app.maps.addressOf(position)
    map.mark(onMap)
    map.moveTo(onMap, ZOOM)
  } catch (error) {
    alert(`Failed:${JSON.stringify(error)}`)
  }
}

initWindowReady({
  plusReady() {
    document.body.classList.add('fills')
    setTimeout(showNativeMap, OPENING)
  },
})
