// Asking the device where it is.
import { appRuntime } from './app'
import type { Position } from './position'

const AT_MOST = 15000

/** Asks the installed app, and elsewhere the browser; rejects when the device can't tell. */
export function currentPosition(): Promise<Position> {
  const app = appRuntime()
  if (app) return app.position.current()
  return new Promise((resolve, reject) => {
    if (!navigator.geolocation) return reject(new Error('This browser tells no position'))
    navigator.geolocation.getCurrentPosition(
      ({ coords: { latitude, longitude } }) => resolve({ latitude, longitude }),
      reject,
      { enableHighAccuracy: true, timeout: AT_MOST, maximumAge: 60000 },
    )
  })
}
