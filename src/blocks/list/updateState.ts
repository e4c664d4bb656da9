// Records are never removed: they get another state, and lists leave them out.
import { alert, confirm } from '#kit'
import { isDoubtful, type SaveOptions, save, t } from '#runtime'

export interface StateChange
  extends Pick<SaveOptions<unknown>, 'type' | 'about' | 'afterRefusal' | 'isAsSeen'> {
  /** The call that changes a record's state. */
  url: string
  /** What names the record there; with a `state` of its own for other changes than deleting. */
  data: Record<string, unknown>
  /** Locked until the server has answered. */
  button: HTMLElement
  /** Whether to delete it, unless told otherwise. */
  question?: string
  /** Stands above the question. */
  title?: string
  /** Captions of the two answers, where "OK" and "Cancel" could be read both ways. */
  yes?: string
  no?: string
  /** Said when it is done. */
  done?: string
  /** Asked after a refusal: whether it is done all the same, by an earlier try whose answer got lost. */
  isDone?: () => Promise<boolean>
}

const deleted = 3
const fieldsOf = ({ data }: Pick<StateChange, 'data'>) => ({ state: deleted, ...data })

/** Whether the same was tried before and no answer came. */
export const mayBeDone = (change: Pick<StateChange, 'url' | 'data'>): boolean =>
  isDoubtful(change.url, fieldsOf(change))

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
  isDone,
}: StateChange): Promise<boolean> {
  const isSure = () =>
    confirm(about ? [question, about] : question, {
      title,
      ok: yes,
      cancel: no,
      danger: true,
    })
  const wasTried = mayBeDone({ url, data })
  const saved = await save({
    url,
    type,
    button,
    isAsSeen,
    afterRefusal,
    // What is done already can't be done again, and the server may only say that there is nothing to do it to.
    tellRefusal: (message) => alert(wasTried ? [message, t('list.msgMayBeDone')] : message),
    repeats: isDone && {
      find: async () => ((await isDone()) ? { state: 0, data: undefined } : undefined),
    },
    data: async () => ((await isSure()) ? fieldsOf({ data }) : undefined),
  })
  if (!saved) return false
  if (done) await alert(done)
  return true
}
