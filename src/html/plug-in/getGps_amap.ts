// The position picker on AMap's map.
import { answerPosition, pickOnMap } from '#blocks/map'
import { initWindowReady, UrlParam } from '#runtime'

initWindowReady({
  plusReady() {
    const { jscode, keyword = '' } = UrlParam.texts()
    // The code comes from the address and has no default, so without it securityCode is undefined.
    answerPosition(pickOnMap({ service: 'amap', zoom: 16, keyword, securityCode: jscode }))
  },
})
