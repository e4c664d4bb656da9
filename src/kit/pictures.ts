// The full screen viewer: swipe between pictures, pinch or tap twice to look closer, tap to leave.
import PhotoSwipe from 'photoswipe'
import 'photoswipe/style.css'
import { openLayer } from './layers'
import { texts } from './texts'

export function viewPictures(urls: string[], start: number): void {
  const layer = document.createElement('div')
  layer.className = 'layer'
  const pictures = urls.map((src) => ({ src, width: innerWidth, height: innerHeight }))
  const viewer = new PhotoSwipe({
    dataSource: pictures,
    index: start,
    appendToEl: layer,
    showHideAnimationType: 'none',
    tapAction: 'close',
    imageClickAction: 'close',
    doubleTapAction: 'zoom',
    bgOpacity: 1,
    zoom: false,
    loop: false,
    // Escape and focus are the business of the layers.
    escKey: false,
    trapFocus: false,
    returnFocus: false,
    closeTitle: texts.close,
    errorMsg: texts.failed,
  })
  // Nobody knows a picture's size before it is there; the screen's own stands in until then.
  viewer.on('loadComplete', ({ content: { element, index } }) => {
    const picture = pictures[index]
    if (!picture || !(element instanceof HTMLImageElement) || !element.naturalWidth) return
    const { naturalWidth: width, naturalHeight: height } = element
    if (picture.width === width && picture.height === height) return
    Object.assign(picture, { width, height })
    viewer.refreshSlideContent(index)
  })
  const close = openLayer(layer, () => viewer.close())
  viewer.on('destroy', close)
  viewer.init()
}
