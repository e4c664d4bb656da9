import { checkIn, MixedPack } from '#business/chips/checkIn'
import { initWindowReady } from '#runtime'

initWindowReady({ plusReady: () => checkIn((on) => new MixedPack(on)) })
