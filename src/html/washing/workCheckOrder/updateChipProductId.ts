// Corrects the register: pieces of a wrong product are moved to another, unknown ones are booked in.
import { readCleanLinen } from '#business/chips/checkIn'
import { type ProductReader, readLines } from '#business/chips/reading'
import { render } from '#kit'
import { byId, initWindowReady, Unsaved } from '#runtime'

initWindowReady({
  plusReady() {
    let products: ProductReader | undefined
    // Nothing is lost by leaving, but nobody reads it all again because the phone was locked.
    const read = new Unsaved(() => products?.draft, { isLoss: () => false })
    const onChange = () => {
      if (products) render(readLines(products, { bookIn: {}, move: true }), byId('productNames'))
      read.keep()
    }
    products = readCleanLinen({ onChange })
    products.restore(read.kept)
  },
})
