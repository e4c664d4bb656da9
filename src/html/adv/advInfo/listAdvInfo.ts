// The marketing messages of a washing company, and how far the review of each is.
import { ListScreen } from '#blocks/list'
import { type AdvInfo, advRow } from '#business/marketing'
import { initWindowReady } from '#runtime'

initWindowReady({
  plusReady() {
    new ListScreen<AdvInfo>({ url: '/adv/advInfo/loadAdvInfoList', row: advRow })
  },
})
