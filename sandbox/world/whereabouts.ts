// Where each piece of a company's linen is, and since when.
import type { CompanyInfo } from '#business/companies'
import { now } from './calendar'
import { livesOf, type Step } from './chipLife'
import type { Chip } from './linen'
import type { World } from './world'

export interface Piece {
  chip: Chip
  productName: string
  /** The oldest step first. */
  life: Step[]
  last: Step
  /** Since the last step. */
  days: number
}

/** A hotel sees what it uses itself, everybody else what they have bought or made. */
const isOf = (world: World, { comId, comType }: Partial<CompanyInfo> = {}) =>
  comType === '02'
    ? (chip: Chip) => chip.cusComId === comId
    : (chip: Chip) => world.companyProducts.get(chip.productId)?.comId === comId

const daysBetween = (from: string, to: string) =>
  Math.round((Date.parse(to) - Date.parse(from)) / 86_400_000)

export function companyPieces(world: World, comId: number): Piece[] {
  const lifeOf = livesOf(world)
  const today = now().slice(0, 10)
  const isOwn = isOf(world, world.companies.get(comId))
  return world.chips
    .where((chip) => chip.state === 1 && isOwn(chip))
    .map((chip) => {
      const life = lifeOf(chip)
      const last = life[life.length - 1]!
      const { productName } = world.companyProducts.get(chip.productId)!
      return { chip, productName, life, last, days: daysBetween(last.time.slice(0, 10), today) }
    })
}

/** In use there, as far as anybody knows: what was missing when it should have arrived isn't. */
export const isAtCustomer = ({ chip, last }: Piece) =>
  chip.place === 'customer' && last.kind !== 'missing'

/** Washed or not, it lies at the company. */
export const isHere = ({ chip }: Piece) => chip.place === 'storage' || chip.place === 'washing'
