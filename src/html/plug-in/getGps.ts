// Runs in a dialog, whose OK button asks for the position.
import { answerPosition, pickOnMap } from '#blocks/map'
import { initWindowReady, UrlParam } from '#runtime'

initWindowReady({
  plusReady() {
    const { gps = '', keyword = '' } = UrlParam.texts()
    answerPosition(pickOnMap({ service: 'tianditu', zoom: 15, gps, keyword }))
  },
})
