// One position on the map, for looking only.
import './map.css'
import { appRuntime, openWebMap, readPosition } from '#host'
import { alert, render, stateBox } from '#kit'
import { t, UrlParam } from '#runtime'

const ZOOM = 15

/** The position stands in the page's address, or the window of the installed app brought it along. */
export async function showOnMap(): Promise<void> {
  document.body.classList.add('fills')
  const brought = appRuntime()?.windows.current().extras.gps
  const position = readPosition(UrlParam.param('gps') || String(brought ?? ''))
  if (!position) return alert(t('map.unknown', '地理位置未知'))
  const area = document.querySelector('main')!
  try {
    const map = await openWebMap('tianditu', area, { centre: position, zoom: ZOOM })
    map.mark(position)
  } catch {
    render(stateBox('failed', t('common.msgMapError', '地图加载失败！'), showOnMap), area)
  }
}
