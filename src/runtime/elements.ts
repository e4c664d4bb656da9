// Finding and setting elements: what the form, button and dictionary operations have in common.

/** An element, or the selector of one. */
export type Target = string | HTMLElement

export const find = (target: Target): HTMLElement | null =>
  typeof target === 'string' ? document.querySelector<HTMLElement>(target) : target

export const attribute = (element: Element, name: string): string =>
  element.getAttribute(name) ?? ''

/** An element that the screen is known to have. */
export const byId = <T extends HTMLElement = HTMLElement>(id: string): T =>
  document.getElementById(id) as T

export type Field = HTMLInputElement | HTMLSelectElement | HTMLTextAreaElement

/** Whether a value of a record chooses the option of this text: codes come as numbers or digits, several as a list. */
const chooses = (value: unknown, option: string): boolean =>
  Array.isArray(value)
    ? value.some((one) => chooses(one, option))
    : String(typeof value === 'boolean' ? Number(value) : value) === option

export function setField(field: Field, value: unknown): void {
  if (/^(checkbox|radio)$/.test(field.type)) {
    ;(field as HTMLInputElement).checked = chooses(value, field.value)
  } else if (field.type === 'select-multiple') {
    for (const option of (field as HTMLSelectElement).options) {
      option.selected = chooses(value, option.value)
    }
  } else if (field.type !== 'file') {
    field.value = String(value ?? '')
  }
}
