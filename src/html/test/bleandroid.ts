// Prints one plain line on the printer that is tapped; one that isn't paired yet is searched for again and paired.
import { initWindowReady } from '#runtime'
import { linkPrinter, openPrinterLists, testText } from './printerLists'

initWindowReady({ plusReady })

function plusReady(): void {
  const button = document.querySelector<HTMLButtonElement>('#bt1')!
  const setSearching = (isSearching: boolean) => {
    button.disabled = isSearching
    button.textContent = isSearching ? '正在搜索请稍候' : '搜索设备'
  }
  const lists = openPrinterLists({
    captions: ['未配对蓝牙设备', '已配对蓝牙设备'],
    onSearch() {
      setSearching(true)
      return () => setSearching(false)
    },
    pair: ({ address }) => lists.search(address),
    async print(address) {
      const link = await linkPrinter(address)
      await link?.write(Uint8Array.from(testText))
      link?.close()
    },
  })
  button.onclick = () => lists.search()
}
