// Transfers between storages: all of them, or those that wait to be booked in.
import { ListScreen } from '#blocks/list'
import type { StorageTransferOrderInfo } from '#business/storages'
import { html, nothing } from '#kit'
import { fact, inBrackets, isCode, isZero, t } from '#runtime'

interface TransferListOptions {
  /** Which transfers are asked for. */
  params: Record<string, unknown>
  /** The screen that shows one. */
  open: string
  /** Where its words are. */
  texts: string
  /** They are in several states. */
  showsState?: boolean
}

export function showTransferList({ params, open, texts, showsState }: TransferListOptions): void {
  const text = (key: string) => t(`${texts}.${key}`)
  new ListScreen<StorageTransferOrderInfo>({
    url: '/storage/storageTransferOrderInfo/loadStorageTransferOrderInfoList',
    params,
    row: ({ outStorageName, inStorageName, orderStateName, createTime, qty }) =>
      html`<div>
        <h3>${fact(text('lblOutStorageName'), outStorageName)}</h3>
        <h3>${fact(text('lblInStorageName'), inStorageName)}</h3>
        ${showsState ? html`<p>${fact(text('lblOrderState'), orderStateName)}</p>` : nothing}
        <p>${createTime}${inBrackets(fact(text('lblTotal'), qty))}</p>
      </div>`,
    open: ({ id }) => `${open}?id=${id}`,
    deletion: {
      about: ({ createTime }) => createTime,
      url: '/storage/storageTransferOrderInfo/updateState',
      data: ({ id }) => ({ id }),
      // What has arrived is part of the other storage.
      can: ({ orderState }) => isZero(orderState) || isCode(orderState, 1),
    },
  })
}
