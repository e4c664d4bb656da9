// The build puts these two functions themselves into the head of each page (build/pages.ts): everything that is drawn
// needs the texts, so they are asked for while style and scripts are still on their way. Neither uses anything from outside.

export const getLng = (): string =>
  localStorage.getItem('lng') || (navigator.language || '').split('-')[0] || 'zh'

/** `root` leads to the client's folder. */
export function askTexts(root: string, language: string): XMLHttpRequest {
  // Local files can be read by this request only, not by fetch.
  const request = new XMLHttpRequest()
  request.open('GET', `${root}/locales/${language}/translation.json`)
  request.send()
  return request
}
