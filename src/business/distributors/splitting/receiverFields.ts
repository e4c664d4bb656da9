/*
 * Builds two field lists for the same receiver record, one to enter it and one to view it. Both
 * take their texts from the splitting group, but the view uses separate label keys where its
 * wording differs. The lists are made anew on each call, so the texts are looked up then and not
 * at import.
 */
import { type Field, text, unseen } from '#blocks/recordScreen'
import { capital } from '#business/distributors'
import { t } from '#runtime'
import type { FinDistributionCompanyRef } from './receiver'

type ReceiverField = Field<FinDistributionCompanyRef>
type Name = Parameters<typeof text<FinDistributionCompanyRef>>[0]

const label = (key: string) => t(`splitting.${key}`)

/**
 * Derives both keys from the name: comId gives lblComId and phComId. A new field needs both texts.
 */
const entered = (name: Name): ReceiverField =>
  text(name, label(`lbl${capital(name)}`), { hint: label(`ph${capital(name)}`) })

/**
 * The ratio is built without the helper because it also needs a preset and a decimal keyboard.
 */
export const receiverFields = (): ReceiverField[] => [
  unseen('id', { on: ['edit'] }),
  entered('comId'),
  entered('refComName'),
  entered('refComId'),
  entered('refMchId'),
  entered('refAcctId'),
  text('shareRatio', label('lblShareRatio'), {
    hint: label('phShareRatio'),
    preset: '0.00',
    keyboard: 'decimal',
  }),
  entered('note'),
]

/** What else is known of it; some things go by another name there. */
export const receiverViewFields = (): ReceiverField[] => [
  text('comId', label('lblShowComId')),
  text('createTime', label('lblCreateTime')),
  text('createUser', label('lblCreateUser')),
  text('id', label('lblId')),
  text('note', label('lblNote')),
  text('refAcctId', label('lblShowRefAcctId')),
  text('refComId', label('lblShowRefComId')),
  text('refComName', label('lblShowRefComName')),
  text('refMchId', label('lblShowRefMchId')),
  text('shareRatio', label('lblShareRatio')),
  text('state', label('lblState')),
  text('updateTime', label('lblUpdateTime')),
  text('updateUser', label('lblUpdateUser')),
]
