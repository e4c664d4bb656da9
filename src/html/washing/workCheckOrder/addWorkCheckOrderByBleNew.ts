import { checkIn, MixedPack } from '#business/chips/checkIn'
import { initWindowReady } from '#runtime'

initWindowReady({ plusReady: () => checkIn((changed) => new MixedPack(changed)) })
