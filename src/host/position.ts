// Where something is, and how that is written.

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
