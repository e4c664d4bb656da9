// One work order to be looked at, also after it was cancelled.

import { openPlace } from '#blocks/map'
import type { CusRef } from '#business/companies'
import { isBilled } from '#business/workOrders'
import { OrderScreen, orderView, sideRecord } from '#business/workOrders/view'
import { initWindowReady } from '#runtime'

initWindowReady(
  new OrderScreen({
    isReadOnly: true,
    draw: (answer, { roles }) =>
      orderView(answer, {
        // What it earned is told only together with what it cost.
        roles: isBilled(answer.data, sideRecord<CusRef>(answer, 'cusRef')) ? roles : '',
        showPlace: (gps) => openPlace(gps, answer.data.cusComName),
        wholeLog: 'loaded',
      }),
  }),
)
