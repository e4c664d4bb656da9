// Sets or deletes one value in the server's cache.
import { count, lines, RecordForm, text } from '#blocks/recordScreen'
import { toast } from '#kit'
import { initWindowReady, save, t } from '#runtime'

const label = (key: string) => t(`cacheTool.${key}`)
const failure = t('common.msgSystemError')

async function remove(button: HTMLElement) {
  const url = '/sys/cache/delRedisCache'
  const deleted = await save({ url, button, form: '#formData', failure })
  if (deleted) toast(t('common.msgDeleteSuccess'))
}

initWindowReady({
  plusReady() {
    new RecordForm<{ db: number; key: string; value: string }>({
      fields: [
        count('db', label('lblDb'), { preset: 0, hint: label('phDb') }),
        text('key', 'key', { required: true }),
        lines('value', label('lblValue'), { hint: label('phValue') }),
      ],
      save: '/sys/cache/setRedisCache',
      saveText: label('btnSet'),
      savedText: label('msgSet'),
      failure,
      stores: 'change',
      next: () => 'same',
      actions: [{ text: label('btnDelete'), danger: true, tap: (_, button) => remove(button) }],
    })
  },
})
