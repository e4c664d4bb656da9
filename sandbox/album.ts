// The phone's album, which is this computer's: files chosen for the client wherever it runs.

/** None when nothing was chosen. */
export function choosePictures(multiple: boolean): Promise<File[]> {
  const input = document.createElement('input')
  Object.assign(input, { type: 'file', accept: 'image/*', multiple, hidden: true })
  // The browser forgets a field that no page holds.
  document.body.append(input)
  return new Promise((resolve) => {
    const answer = () => {
      input.remove()
      resolve([...input.files!])
    }
    input.onchange = answer
    input.oncancel = answer
    input.click()
  })
}
