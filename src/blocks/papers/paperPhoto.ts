import {
  type Field,
  type FieldOptions,
  type OpenForm,
  pictures,
  type Values,
} from '#blocks/recordScreen'
import type { Answer, Edit } from '#runtime'

const kinds = {
  idFront: { fileType: 'F02', imgType: 'idcard' },
  idBack: { fileType: 'F03', imgType: 'idcard' },
  cardFront: { fileType: 'F13', imgType: 'bankCard' },
  cardBack: { fileType: 'F14', imgType: 'bankCard' },
}

/** What the server has read; it leaves out what it couldn't. */
export interface PaperText {
  name?: string
  idNo?: string
  /** Days between which the paper is valid. */
  signDate?: string
  expireDate?: string
  cardNo?: string
}

interface PaperOptions<T> extends FieldOptions<T> {
  /** Where in the form belongs what was read; without it nothing is. What couldn't be read stays as it was typed. */
  fill?: (read: PaperText) => Values<T>
  /** The photo is stored, and what was read stands in the form; `before` tells what stood there. */
  stored?: (form: OpenForm<T>, answer: Answer, before: Edit) => unknown
  /** What is saved with the record stays until another photo takes its place. */
  keepsSaved?: boolean
  asFile?: boolean
}

/** The photo of one side; a new one takes the place of the last. */
export const paperPhoto = <T>(
  name: Parameters<typeof pictures<T>>[0],
  label: string,
  kind: keyof typeof kinds,
  { fill, stored, ...options }: PaperOptions<T>,
): Field<T> => {
  const { fileType, imgType } = kinds[kind]
  return pictures(name, label, {
    ...options,
    single: true,
    deletesFiles: true,
    server: '/payment/payShareUser/uploadFile',
    formData: { fileType, ...(fill && { isOcr: '1', imgType }) },
    uploaded(answer, form) {
      const before = form.edit
      const read = Object.entries(fill?.(answer.extra ?? {}) ?? {})
      form.set(Object.fromEntries(read.filter(([, value]) => value)) as Values<T>)
      stored?.(form, answer, before)
    },
  })
}
