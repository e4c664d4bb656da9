// Named-method bridge to the app's native part, which drives the reader built into a handheld.

export interface NativeBridge {
  call(method: string, argument: unknown, answer?: (result: unknown) => void): void
  /** The native part calls the handler by its name and takes what it returns as the answer. */
  register(name: string, handler: (argument: unknown) => unknown): void
}

declare global {
  interface Window {
    nativeBridge?: NativeBridge
  }
}

export const nativeBridge = (): NativeBridge | undefined => window.nativeBridge
