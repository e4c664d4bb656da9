// What every screen stands on.
export * from './buttons'
export * from './values'

// Holds the door open until the start of screens moves in.
export async function initWindowReady(screen: { plusReady(): void | Promise<void> }) {
  await screen.plusReady()
  performance.mark('usable')
}
export * from './address'
export * from './ajax'
export * from './environment'
export * from './loginInfo'
export * from './menus'
export * from './start'
export * from './texts'
export * from './windows'
