// Records are never removed: they get another state, and lists leave them out.
import { alert, confirm } from '#kit'
import { type SaveOptions, save, t } from '#runtime'

export interface StateChange
  extends Pick<SaveOptions<unknown>, 'type' | 'about' | 'afterRefusal' | 'isAsSeen'> {
  /** The call that changes a record's state. */
  url: string
  /** What names the record there; with a `state` of its own for other changes than deleting. */
  data: Record<string, unknown>
  /** Locked until the server has answered. */
  button: HTMLElement
  /** Whether to delete it, unless told otherwise; `false` asks nothing. */
  question?: string | false
  /** Stands above the question. */
  title?: string
  /** Captions of the two answers, where "OK" and "Cancel" could be read both ways. */
  yes?: string
  no?: string
  /** Said when it is done. */
  done?: string
}

const deleted = 3

/** Asks the user, then changes the state of a record, with the server's own question in between if it has one. */
export async function updateState({
  url,
  type = 'get',
  data,
  button,
  question = t('common.msgConfirmDelete'),
  about,
  title = t('common.msgTitle'),
  yes,
  no,
  done,
  afterRefusal,
  isAsSeen,
}: StateChange): Promise<boolean> {
  const isSure = async () =>
    question === false ||
    confirm(about ? [question, about] : question, {
      title,
      ok: yes,
      cancel: no,
      danger: true,
    })
  const saved = await save({
    url,
    type,
    button,
    isAsSeen,
    afterRefusal,
    data: async () => ((await isSure()) ? { state: deleted, ...data } : undefined),
  })
  if (!saved) return false
  if (done) await alert(done)
  return true
}
