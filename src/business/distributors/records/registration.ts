// What the platform sees of a distributor's registration.
import { type Field, pictures, text } from '#blocks/recordScreen'
import { capital, type PayShareUser } from '#business/distributors'
import { t } from '#runtime'

type Name = keyof PayShareUser & string

const isPhoto = (name: Name) => /Pic\d$/.test(name)

/** These fields in their order; codes stand as the provider gets them. */
export const registrationFields = (names: Name[]): Field<PayShareUser>[] =>
  names.map((name) => {
    const label = t(`payShareUser.lbl${capital(name)}`)
    return isPhoto(name) ? pictures(name, label) : text(name, label)
  })
