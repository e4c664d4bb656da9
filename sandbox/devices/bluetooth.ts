// The phone's Bluetooth: what the pages of the app can do with the simulated devices around it.
import type {
  AdapterState,
  AppBluetoothLe,
  AppBluetoothSerial,
  LeCharacteristic,
  LeDevice,
  SerialDevice,
} from '#host'
import { Air } from './air'

/**
 * A simulated low-energy device. Bytes from the phone reach `write`; `send` is set by `notify` and
 * cleared when the link drops, so a device has to look whether it is there each time it wants to
 * send.
 */
export interface LePeripheral extends LeDevice {
  isOn: boolean
  characteristics: LeCharacteristic[]
  write(bytes: Uint8Array): void
  /** Given while a phone listens. */
  send: ((bytes: Uint8Array) => void) | undefined
}

/**
 * `link` is called once for each connection: it takes the way to the phone and returns the way to
 * the device, and its `close` runs when that connection ends.
 */
export interface SerialPeripheral {
  name: string
  address: string
  paired: boolean
  isOn: boolean
  link(send: (bytes: Uint8Array) => void): { write(bytes: Uint8Array): void; close(): void }
}

export interface Timing {
  /** One way through the air. */
  hop: number
  /**
   * Also how long the adapter takes to switch on or off, and the step in which a waiting
   * connection looks whether it was called off.
   */
  connect: number
  /** Until a device that is off or away is given up. */
  giveUp: number
  /** Between two devices that a search finds. */
  find: number
  /** How long a search for classic devices lasts. */
  search: number
}

export const lifelike: Timing = { hop: 8, connect: 400, giveUp: 12_000, find: 500, search: 4000 }

const wait = (ms: number) => new Promise<void>((resolve) => setTimeout(resolve, ms))
/**
 * A plain object and no Error: callers tell faults apart by `code`, and there is no stack to read.
 */
const fault = (code: number, message: string) => ({ code, message })

/** Handlers of the pages that are open; those of a page go with it. */
class Handlers<T extends unknown[]> {
  private readonly all = new Set<(...values: T) => void>()

  /**
   * Returns the remover. With a page given, `pagehide` removes the handler too, so a closed page
   * is no longer called.
   */
  add(handler: (...values: T) => void, page?: Window): () => void {
    this.all.add(handler)
    const remove = () => void this.all.delete(handler)
    page?.addEventListener('pagehide', remove)
    return remove
  }

  call(...values: T): void {
    for (const handler of this.all) handler(...values)
  }
}

export class Bluetooth {
  private isOn = true
  private readonly air: Air
  /**
   * Shared by the objects that `lowEnergyFor` hands out: a link made through one of them is seen,
   * and can be ended, through another.
   */
  private readonly linked = new Map<string, LePeripheral>()
  /** Devices that are being linked. */
  private readonly connecting = new Set<string>()
  private readonly onState = new Handlers<[AdapterState]>()
  private readonly onLink = new Handlers<[string, boolean]>()
  private readonly onValue = new Handlers<[Uint8Array]>()
  private readonly serialLinks = new Map<string, () => void>()

  constructor(
    private readonly lowEnergy: LePeripheral[],
    private readonly classic: SerialPeripheral[],
    /** Asks the person with the phone whether Bluetooth may be switched on. */
    private readonly mayEnable: () => Promise<boolean> = async () => true,
    private readonly timing: Timing = lifelike,
  ) {
    this.air = new Air(timing.hop)
  }

  /** Linked devices and the phone hear nothing of each other for a while, then everything at once. */
  standStill(ms: number): void {
    this.air.standStill(ms)
  }

  /** A device that is switched off or carried away drops its links. */
  lose(device: LePeripheral | SerialPeripheral): void {
    if ('deviceId' in device) this.unlink(device.deviceId)
    else this.serialLinks.get(device.address)?.()
  }

  /**
   * `isOn` changes only after the wait, so while the adapter is turning on or off, calls still
   * meet its former state.
   */
  async switch(isOn: boolean): Promise<void> {
    if (this.isOn === isOn) return
    this.onState.call(isOn ? 'STATE_TURNING_ON' : 'STATE_TURNING_OFF')
    await wait(this.timing.connect)
    this.isOn = isOn
    if (!isOn) {
      // Links drop before STATE_OFF is told, so handlers hear of the lost devices first. Devices
      // without a link pass through `lose` unharmed.
      for (const device of [...this.lowEnergy, ...this.classic]) this.lose(device)
    }
    this.onState.call(isOn ? 'STATE_ON' : 'STATE_OFF')
  }

  /**
   * Does nothing without a link. The entry goes before the handlers are called, so one that asks
   * for linked devices no longer finds this one.
   */
  private unlink(deviceId: string): void {
    const device = this.linked.get(deviceId)
    if (!device) return
    device.send = undefined
    this.linked.delete(deviceId)
    this.onLink.call(deviceId, false)
  }

  private linkedDevice(deviceId: string): LePeripheral {
    const device = this.linked.get(deviceId)
    if (!device) throw fault(10006, 'no connection')
    return device
  }

  /**
   * Search and found devices belong to the returned object, while links and handlers are the
   * phone's. The methods are async, so a thrown fault reaches the caller as a rejection.
   */
  lowEnergyFor(page?: Window): AppBluetoothLe {
    const { timing } = this
    let searching: object | undefined
    const endSearch = () => {
      searching = undefined
    }
    page?.addEventListener('pagehide', endSearch)
    const found = new Map<string, LeDevice>()
    const needAdapter = () => {
      if (!this.isOn) throw fault(10001, 'not available')
    }
    return {
      openAdapter: async () => needAdapter(),
      closeAdapter: async () => {
        for (const deviceId of [...this.linked.keys()]) this.unlink(deviceId)
      },
      onAdapterChange: (handler) => {
        this.onState.add((state) => {
          // The two turning states are held back here, since this handler takes only on or off.
          if (state === 'STATE_ON' || state === 'STATE_OFF') handler(state === 'STATE_ON')
        }, page)
      },
      startDiscovery: async (report) => {
        needAdapter()
        const search = {}
        // A fresh object marks this search. If one is stopped and another begun within the 500 ms
        // of a wait, the older loop wakes, sees a mark that isn't its own and ends.
        searching = search
        const find = async () => {
          for (const device of this.lowEnergy) {
            // Devices that are off or linked cost their wait as well: with 500 ms each, the third
            // in the list is reported after about 1500 ms, whatever the first two are.
            await wait(timing.find)
            if (searching !== search) return
            const { deviceId, name, services } = device
            if (!device.isOn || this.linked.has(deviceId)) continue
            found.set(deviceId, { deviceId, name, services })
            report([found.get(deviceId)!])
          }
        }
        // Not awaited: the search has begun once `startDiscovery` resolves, and devices come later
        // through `report`.
        find()
      },
      stopDiscovery: async () => endSearch(),
      // A new search doesn't empty `found`, so devices of earlier searches stay listed.
      foundDevices: async () => [...found.values()],
      connectedDevices: async (service) =>
        [...this.linked.values()].filter(({ services }) => services.includes(service)),
      connect: async (deviceId) => {
        needAdapter()
        this.connecting.add(deviceId)
        const device = this.lowEnergy.find((each) => each.deviceId === deviceId)
        const end = Date.now() + (device?.isOn ? timing.connect : timing.giveUp)
        // Waits in steps, so that `disconnect` can call the attempt off by removing the id. A
        // device that is on takes about one step of 400 ms; one that is off or unknown takes about
        // thirty, up to 12 seconds.
        while (this.connecting.has(deviceId) && Date.now() < end) await wait(timing.connect)
        // The deletion ends the attempt and tells at once whether `disconnect` came first.
        if (!this.connecting.delete(deviceId)) throw fault(10003, 'connection fail')
        // Read again after the wait: a device switched off meanwhile fails here, and one switched
        // on meanwhile is linked.
        if (!device?.isOn) throw fault(10012, 'operate time out')
        if (this.linked.has(deviceId)) throw fault(-1, 'already connect')
        this.linked.set(deviceId, device)
        this.onLink.call(deviceId, true)
      },
      disconnect: async (deviceId) => {
        // Calling off an attempt succeeds at once; it is the pending `connect` that rejects, with
        // 10003.
        if (this.connecting.delete(deviceId)) return
        this.linkedDevice(deviceId)
        await wait(timing.hop)
        this.unlink(deviceId)
      },
      onConnectionChange: (handler) => void this.onLink.add(handler, page),
      services: async (deviceId) => this.linkedDevice(deviceId).services,
      characteristics: async (deviceId) => this.linkedDevice(deviceId).characteristics,
      notify: async (deviceId) => {
        const device = this.linkedDevice(deviceId)
        // Bytes take the same queue as those written by the phone, and handlers get them without
        // the id of their device.
        device.send = (bytes) => this.air.carry(() => this.onValue.call(bytes))
      },
      onValue: (handler) => void this.onValue.add(handler, page),
      write: async (deviceId, _service, _characteristic, value) => {
        const device = this.linkedDevice(deviceId)
        // The phone keeps what it can't send yet.
        this.air.carry(() => device.write(value))
        // Resolves after one hop even while the air stands still; the device then gets the bytes
        // later.
        await wait(timing.hop)
      },
    }
  }

  serialFor(page?: Window): AppBluetoothSerial {
    const { timing } = this
    // The getter below has a `this` of its own, so it needs the phone by another name.
    const phone = this
    // A copy of what a page may know, taken at this moment: `isOn` and `link` stay behind.
    const told = ({ name, address, paired }: SerialPeripheral): SerialDevice => ({
      name,
      address,
      paired,
    })
    return {
      supported: true,
      get enabled() {
        return phone.isOn
      },
      enable: () => void this.switch(true),
      askToEnable: () => {
        this.mayEnable().then((may) => void (may && this.switch(true)))
        // Says only that the question was put. The person's answer shows later, as a change of
        // state.
        return true
      },
      disable: () => void this.switch(false),
      onStateChange: (handler) => this.onState.add(handler, page),
      pairedDevices: () => this.classic.filter(({ paired }) => paired).map(told),
      pair: async (address) => {
        const device = this.classic.find((each) => each.address === address)
        if (device?.isOn) device.paired = true
        return !!device?.isOn
      },
      discover: (found, finished) => {
        const near = this.classic.filter(({ isOn }) => isOn && this.isOn)
        // Spreads the finds evenly before the end: two devices in a search of 4000 ms come after
        // about 1333 and 2667 ms. With Bluetooth off none come, and only `finished` is called.
        const timers = near.map((device, i) =>
          setTimeout(() => found(told(device)), ((i + 1) * timing.search) / (near.length + 1)),
        )
        const end = setTimeout(finished, timing.search)
        // Clears the end as well, so a cancelled search never calls `finished`.
        const cancel = () => [...timers, end].forEach(clearTimeout)
        page?.addEventListener('pagehide', cancel)
        return cancel
      },
      connect: async (address) => {
        await wait(timing.connect)
        const device = this.classic.find((each) => each.address === address)
        if (!device?.isOn || !this.isOn) {
          throw { step: 'connect', message: 'read failed, socket might closed or timeout' }
        }
        let connected = true
        // Holds what has come since the last `read`, which takes everything and leaves it empty;
        // with nothing there, `read` returns an empty array.
        let came: number[] = []
        const own = device.link((bytes) => came.push(...bytes))
        // May be called by the page, by `lose` and on `pagehide`; the flag lets only the first
        // call reach the device.
        const close = () => {
          if (connected) own.close()
          connected = false
        }
        this.serialLinks.set(address, close)
        page?.addEventListener('pagehide', close)
        const need = () => {
          if (!connected) throw new Error('socket closed')
        }
        return {
          get connected() {
            return connected
          },
          read: () => {
            need()
            const bytes = Uint8Array.from(came)
            came = []
            return bytes
          },
          write: async (bytes) => {
            need()
            await wait(timing.hop)
            own.write(bytes)
          },
          close,
        }
      },
    }
  }
}
