// The app's native part, as the pages reach it by names: what the devices in the tray can do is registered here.
import type { NativeBridge } from '#host'

/** Calls a handler that a page registered, and answers what it returned. */
type Handlers = (name: string, argument: unknown) => unknown

export type NativeMethod = (argument: unknown, page: Handlers) => unknown

const methods = new Map<string, NativeMethod>()

/** What the method returns, or the promise it returns comes to, is the answer that the page gets. */
export function addNativeMethod(name: string, method: NativeMethod): void {
  methods.set(name, method)
}

export function bridgeFor(): NativeBridge {
  const handlers = new Map<string, (argument: unknown) => unknown>()
  const page: Handlers = (name, argument) => handlers.get(name)?.(argument)
  return {
    register: (name, handler) => void handlers.set(name, handler),
    async call(name, argument, answer) {
      const method = methods.get(name)
      // The real one keeps silent too.
      if (!method) return console.warn(`The simulated handheld has nothing that answers "${name}"`)
      const told = await method(argument, page)
      answer?.(told)
    },
  }
}
