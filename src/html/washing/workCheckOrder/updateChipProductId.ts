// Corrects the register: pieces of a wrong product are moved to another, unknown ones are booked in.
import { readCleanLinen } from '#business/chips/checkIn'
import { readLines } from '#business/chips/reading'
import { render } from '#kit'
import { byId, initWindowReady } from '#runtime'

initWindowReady({
  plusReady() {
    const products = readCleanLinen({
      savesNothing: true,
      onChange: () => render(readLines(products, { bookIn: {}, move: true }), byId('productNames')),
    })
  },
})
