// The build puts the two functions themselves into the head of each page (build/pages.ts): everything that is drawn
// needs the texts, so they are asked for while style and scripts are still on their way. Neither uses anything from outside.

/** The language of all markup. A built page brings along what it needs of its texts. */
export const PAGE_LANGUAGE = 'zh'

export const getLng = (): string =>
  localStorage.getItem('lng') || (navigator.language || '').split('-')[0] || 'zh'

/** `root` leads to the client's folder. */
export function askTexts(root: string, language: string, waits = false): XMLHttpRequest {
  // Local files can be read by this request only, not by fetch.
  const request = new XMLHttpRequest()
  request.open('GET', `${root}/locales/${language}/translation.json`, !waits)
  request.send()
  return request
}
