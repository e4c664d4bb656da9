// Maps: the web maps of outside services, and the installed app's own. One file a web service.
import type { WebMap, WebMapOptions } from './map'

export type * from './map'

export type MapService = 'tianditu' | 'amap'

export async function openWebMap(
  service: MapService,
  element: HTMLElement,
  options: WebMapOptions,
): Promise<WebMap> {
  const { open } = service === 'amap' ? await import('./amap') : await import('./tianditu')
  return open(element, options)
}
