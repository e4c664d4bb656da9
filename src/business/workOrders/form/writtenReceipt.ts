// The receipt of a work order that was written by hand. Loaded where receipts are printed.

import { ReceiptPrinter, receiptLines } from '#blocks/receipt'
import { printSaved } from '#business/workOrders/collect'
import { format, getLoginInfo, t } from '#runtime'
import type { CountRow } from './countTable'

interface WrittenOrder {
  isDelivery: boolean
  /** With its department. */
  customer: string
  time: Date
  rows: CountRow[]
}

export class WrittenReceipts {
  private readonly printer = new ReceiptPrinter({ isAutomatic: true })

  choosePrinter = (): Promise<unknown> => this.printer.choose()

  /** Prints the saved order and goes on to the next one, or back. */
  print({ isDelivery, customer, time, rows }: WrittenOrder): Promise<void> {
    const receipt = receiptLines({
      title: `${getLoginInfo().comName}${t(isDelivery ? 'common.optSendType' : 'common.optGetType')}`,
      customer,
      time: `${t('receipt.time')}${format(time, 'yyyy-MM-dd HH:mm:ss')}`,
      inColumns: true,
      products: rows
        .filter(({ getCount }) => getCount !== '')
        .map(({ productName, getCount }) => ({ name: productName, qty: Number(getCount) })),
    })
    return printSaved(this.printer, [receipt])
  }
}
