// Clean linen is checked in with a desktop reader, which reads without pause.
import { checkIn, Desk, OnePack } from '#business/chips/checkIn'
import { initWindowReady } from '#runtime'

initWindowReady({ plusReady: () => checkIn((on) => new OnePack(on, new Desk())) })
