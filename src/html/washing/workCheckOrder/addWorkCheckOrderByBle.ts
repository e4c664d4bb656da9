// The older address of the check-in, for packs of one product.
import { checkIn, OnePack } from '#business/chips/checkIn'
import { initWindowReady } from '#runtime'

initWindowReady({ plusReady: () => checkIn((on) => new OnePack(on)) })
