// Provinces, cities and districts, as the server names them.
import { alert } from '#kit'
import { ajax, isOk } from './ajax'
import { t } from './texts'

interface AreaEntry {
  value: string | number
  text: string
}

/** Works before anybody has signed in, and leaves a failure to the caller. */
const loadAreas = (pid: string | number) =>
  ajax<never>({
    url: '/sys/ajax/loadAreaListByPid',
    type: 'post',
    data: { pid },
    headers: {},
    error: () => {},
  })

/** Fills a choice with the areas under another, like the cities of a province. No screen calls this today. */
export async function inItSysAreaData(
  selectId: string,
  pid: string | number,
  defaultData: string | number = '',
): Promise<void> {
  const answer = await loadAreas(pid)
  const select = document.getElementById(selectId)
  if (!answer || !(select instanceof HTMLSelectElement)) return
  const areas: AreaEntry[] = isOk(answer) ? (answer.list ?? []) : []
  select.length = 0
  select.add(new Option(t('common.optSelect', '请选择'), ''))
  for (const { value, text } of areas) select.add(new Option(text, String(value)))
  if (defaultData !== '') select.value = String(defaultData)
}

/** Tells the areas under another. No screen calls this today. */
export async function getSysAreaData(pid: string | number): Promise<void> {
  const answer = await loadAreas(pid)
  const areas: AreaEntry[] = answer?.list ?? []
  if (areas.length) await alert(areas.map(({ text }) => text))
}
