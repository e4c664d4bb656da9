/*
 * Lists the fields of a room type for adding, editing and showing it. The floor has an input of
 * its own, since it can be typed or picked; the fields of the stored record are added for showing
 * only.
 */
import { pickDeptInto, put } from '#blocks/form'
import { count, type Field, hiddenInput, text, unseen } from '#blocks/recordScreen'
import type { ComCusRoomInfo } from '#business/rooms'
import { html, live } from '#kit'
import { t } from '#runtime'
import { storedFields } from './storedFields'

const label = (key: string) => t(`comCusRoomInfo.${key}`)

/** A department of the hotel, or whatever people call the floor. */
const floor = (): Field<ComCusRoomInfo> => ({
  name: 'cusDeptId',
  shows: 'cusDeptName',
  label: label('lblFloor'),
  on: ['add', 'edit'],
  read: ({ cusDeptName }) => cusDeptName,
  // The name is visible and the id hidden. Typing empties the id, or a free text would be saved
  // with the department picked before.
  input(control) {
    const { values } = control
    const fields = { key: 'cusDeptId', name: 'cusDeptName' }
    return html`<span class="chosen-field">
      <input
        id=${fields.name}
        name=${fields.name}
        .value=${live(values.cusDeptName ?? '')}
        placeholder=${label('phFloor')}
        autocomplete="off"
        @input=${() => put(fields.key, '')}
      />
      <button
        type="button"
        class="btn btn-small"
        id="btnFloor"
        @click=${() => pickDeptInto(fields, { cusComId: values.cusComId })}
      >${label('btnFloor')}</button>
      ${hiddenInput('cusDeptId', control)}
    </span>`
  },
})

/**
 * In the copies `on` comes after the spread, so it replaces any that a stored field brings along.
 */
export const roomFields = (): Field<ComCusRoomInfo>[] => [
  unseen('cusComId'),
  unseen('comId', { on: ['edit'] }),
  unseen('id', { on: ['edit'] }),
  text('typeName', label('lblTypeName'), { required: true }),
  count('roomQty', label('lblRoomQty'), { required: true, on: ['add', 'edit'] }),
  count('bedQty', label('lblBedQty'), { required: true, preset: 1 }),
  floor(),
  ...storedFields<ComCusRoomInfo>().map((field) => ({ ...field, on: ['show' as const] })),
]
