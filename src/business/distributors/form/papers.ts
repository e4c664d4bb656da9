// The photos of both cards. What the server reads on them fills the fields beneath.
import { type PaperText, paperPhoto } from '#blocks/papers'
import type { Field, Values } from '#blocks/recordScreen'
import { capital, type PayShareUser } from '#business/distributors'
import { t } from '#runtime'

type Photo = 'certPic1' | 'certPic2' | 'cardPic1' | 'cardPic2'

/** Readers write days in many ways, the provider takes eight digits. */
const digits = (date = '') => date.replace(/\D/g, '') || date

/** Stands in the place of a last day. */
export const FOR_GOOD = '长期'

const valuesOf = ({ name, idNo, signDate, expireDate, cardNo }: PaperText) =>
  ({
    name,
    certNo: idNo,
    certBeginDate: digits(signDate),
    certEndDate: digits(expireDate),
    certValidityType: expireDate && (expireDate === FOR_GOOD ? '1' : '0'),
    cardNo: cardNo?.replace(/\s/g, ''),
  }) as Values<PayShareUser>

const photo = (
  name: Photo,
  kind: Parameters<typeof paperPhoto>[2],
  isRead: boolean,
): Field<PayShareUser> =>
  paperPhoto<PayShareUser>(name, t(`addPayShareUser.lbl${capital(name)}`), kind, {
    required: true,
    keepsSaved: true,
    // Elsewhere the provider wouldn't get to know them.
    asFile: true,
    fill: isRead ? valuesOf : undefined,
    // Whether it was removed or replaced: the id is that of the photo before.
    changed: (_, form) => form.set({ [`${name}FileId`]: '' }),
    stored: (form, { fileId }) => form.set({ [`${name}FileId`]: String(fileId ?? '') }),
  })

export const identityPhotos = (isRead: boolean): Field<PayShareUser>[] => [
  photo('certPic1', 'idFront', isRead),
  photo('certPic2', 'idBack', isRead),
]

export const bankCardPhotos = (isRead: boolean): Field<PayShareUser>[] => [
  photo('cardPic1', 'cardFront', isRead),
  photo('cardPic2', 'cardBack', isRead),
]
