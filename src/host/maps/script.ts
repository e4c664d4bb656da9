/** Loads a service's own script, which leaves its calls in a global of the page. */
export function loadScript(address: string, query: string): Promise<void> {
  return new Promise((resolve, reject) => {
    const script = document.createElement('script')
    script.src = address + (address.includes('?') ? '&' : '?') + query
    script.onload = () => resolve()
    script.onerror = () => {
      script.remove()
      reject(new Error('The map service can’t be reached'))
    }
    document.head.append(script)
  })
}

/** The information that a mark opens, as an element: names come from outside and are text. */
export function placeInfo({ name, address }: { name: string; address: string }): HTMLElement {
  const info = document.createElement('div')
  info.className = 'place-info'
  info.textContent = `名称:${name}\n地址:${address}`
  return info
}
