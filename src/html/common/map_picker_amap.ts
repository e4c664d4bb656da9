// AMap's map with its search, for looking around: nobody is told what was found.
import { pickOnMap } from '#blocks/map'
import { initWindowReady, UrlParam } from '#runtime'

initWindowReady({
  plusReady() {
    pickOnMap({ service: 'amap', zoom: 16, securityCode: UrlParam.param('jscode') ?? '' })
  },
})
