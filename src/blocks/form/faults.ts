// For short forms: the first thing that is wrong is told right beneath its field.
type Field = HTMLInputElement | HTMLSelectElement | HTMLTextAreaElement

const fieldNamed = (name: string) => document.querySelector<Field>(`[name="${name}"]`)!

/**
 * `faults` names fields in the order of their tests, each with what is wrong or something false.
 * Answers whether anything is; its field has the focus then, and the message until it is changed.
 */
export function tellFault(faults: Record<string, string | false | undefined>): boolean {
  for (const old of document.querySelectorAll('.fault[role]')) forget(old)
  const [name, message] = Object.entries(faults).find(([, message]) => message) ?? []
  if (!name || !message) return false
  const field = fieldNamed(name)
  const place = field.closest('.field')!
  const fault = document.createElement('p')
  fault.className = 'fault'
  fault.setAttribute('role', 'alert')
  fault.textContent = message
  place.append(fault)
  place.classList.add('has-error')
  field.addEventListener('input', () => forget(fault), { once: true })
  field.focus()
  return true
}

function forget(fault: Element): void {
  fault.parentElement?.classList.remove('has-error')
  fault.remove()
}
