// Holds the door open until the page runtime moves in.
export async function initWindowReady(screen: { plusReady(): void | Promise<void> }) {
  await screen.plusReady()
  performance.mark('usable')
}
