// /company/comCusRoomProductRef/…: the linen of rooms, line by line.
import type { ComCusRoomProductRef } from '#business/rooms'
import { recordCalls } from './records'

export const comCusRoomProductRef = recordCalls<ComCusRoomProductRef>(
  '/company/comCusRoomProductRef/ajax/',
  'ComCusRoomProductRef',
  {
    table: (world) => world.roomLinen,
    isJson: true,
    // A productId that reads as 0 is stored as an empty text, just as storeLinen does when it
    // writes to this same table. The other ids stay numbers, even when they are 0.
    read: (params) => ({
      roomId: params.number('roomId'),
      cusComId: params.number('cusComId'),
      productId: params.number('productId') || '',
      refProductId: params.number('refProductId'),
      qty: params.number('qty'),
    }),
    begin: { state: 1 },
    search: ['note'],
  },
)
