// The map around a position with its search, for looking around: nobody is told what was found.
import { pickOnMap } from '#blocks/map'
import { initWindowReady, UrlParam } from '#runtime'

initWindowReady({
  plusReady() {
    const { gps, keyword = '' } = UrlParam.texts()
    pickOnMap({ service: 'tianditu', zoom: 12, gps, keyword, locate: true })
  },
})
