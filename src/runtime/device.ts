// What a device keeps whoever is signed in. All else in its storage is its user's, and goes when a login ends.
const PREFIX = 'device.'

export const keepOnDevice = (key: string, value: unknown): void =>
  localStorage.setItem(PREFIX + key, JSON.stringify(value))

export function keptOnDevice<T>(key: string): T | undefined {
  try {
    return JSON.parse(localStorage.getItem(PREFIX + key) ?? '') ?? undefined
  } catch {
    return undefined
  }
}

/** Forgets whatever belongs to the user. */
export function clearStorage(): void {
  for (const key of Object.keys(localStorage)) {
    if (!key.startsWith(PREFIX)) localStorage.removeItem(key)
  }
}
