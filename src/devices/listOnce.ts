/** Puts a device into a choice. One that is found again doesn't stand there twice. */
export function listOnce(list: HTMLSelectElement | null, device: HTMLOptionElement): void {
  if (list && ![...list.options].some(({ value }) => value === device.value)) list.add(device)
}
