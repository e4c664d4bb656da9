// Where the device is.
import { appRuntime } from './app'

/** Decimal degrees, as the device measures them (WGS 84). */
export interface Position {
  latitude: number
  longitude: number
}

export interface AppPosition {
  /** Rejects when the user forbids it or no position can be found. */
  current(): Promise<Position>
}

/** Positions travel as "longitude,latitude". */
export const positionText = ({ longitude, latitude }: Position): string =>
  `${longitude},${latitude}`

export function readPosition(text: string | undefined): Position | undefined {
  const [longitude = Number.NaN, latitude = Number.NaN] = (text ?? '')
    .split(',')
    .map(Number.parseFloat)
  return Number.isNaN(longitude + latitude) ? undefined : { longitude, latitude }
}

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
