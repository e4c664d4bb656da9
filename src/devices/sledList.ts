// The screen's list of sleds: the one chosen there is the one that is connected.
import type { LeDevice } from '#host'
import { listOnce } from './listOnce'
import type { Sled } from './sledLink'

export class SledList {
  constructor(private readonly element: () => HTMLSelectElement | null) {}

  get isShown(): boolean {
    return !!this.element()
  }

  /** The entry that asks to choose is all there is. */
  get isEmpty(): boolean {
    return this.element()?.length === 1
  }

  get chosen(): Sled | undefined {
    const entry = this.element()?.selectedOptions[0]
    if (!entry?.value) return undefined
    return {
      deviceId: entry.value,
      serviceId: entry.getAttribute('serviceid') ?? '',
      deviceName: entry.text,
    }
  }

  choose(deviceId: string): void {
    const element = this.element()
    if (element) element.value = deviceId
  }

  onChoice(handler: () => void): void {
    document.addEventListener('change', ({ target }) => {
      if (target && target === this.element()) handler()
    })
  }

  clear(): void {
    const element = this.element()
    if (element) element.length = 1
  }

  add({ deviceId, serviceId, deviceName }: Sled): void {
    const entry = new Option(deviceName, deviceId)
    entry.setAttribute('serviceid', serviceId)
    listOnce(this.element(), entry)
  }

  /** Adds the devices whose names hold one of the parts, and answers them. */
  offer(devices: LeDevice[], names: string): Sled[] {
    const parts = names.split(',').filter(Boolean)
    const sleds = devices
      .filter(({ name }) => name && parts.some((part) => name.includes(part)))
      .map(({ deviceId, name, services: [serviceId = ''] }) => {
        return { deviceId, serviceId, deviceName: name! }
      })
    for (const sled of sleds) this.add(sled)
    return sleds
  }
}
