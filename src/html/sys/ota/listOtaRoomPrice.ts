// Sets what the bookings of any company's customers are settled at, by type of room.
import { pick } from '#blocks/form'
import { nameRow, PriceForm } from '#business/bookings/prices'
import { html, render } from '#kit'
import { byId, initWindowReady, keepWithPage, keptWithPage, t } from '#runtime'

const text = (key: string) => t(`otaPrice.${key}`)

interface Owner {
  comId: number
  comName: string
  /** Nobody until the user has chosen. */
  cusComId?: number
  cusComName?: string
}
const KEY = 'owner'

initWindowReady({
  plusReady() {
    const form = new PriceForm(byId<HTMLFormElement>('prices'), document.querySelector('footer')!)
    let owner = keptWithPage<Owner>(KEY)

    function tell(): void {
      render(
        html`${nameRow(text('lblCompany'), owner?.comName, { text: text('btnCompany'), tap: chooseCompany })}
          ${
            owner &&
            nameRow(text('lblHotel'), owner.cusComName, {
              text: text('btnHotel'),
              tap: chooseHotel,
            })
          }`,
        byId('owner'),
      )
    }

    /** What belongs to another one goes at once, so that nothing is saved under the wrong name. */
    async function change(next: Owner): Promise<boolean> {
      if (!(await form.clear())) return false
      owner = next
      keepWithPage(KEY, owner)
      tell()
      return true
    }

    async function chooseCompany(): Promise<void> {
      const [{ comId, comName }] = await pick('company')
      if (await change({ comId, comName })) chooseHotel()
    }

    async function chooseHotel(): Promise<void> {
      const { comId, comName } = owner!
      const [customer] = await pick('customer', { params: { comId } })
      const { comId: cusComId, comName: cusComName } = customer
      if (await change({ comId, comName, cusComId, cusComName })) form.show({ comId, cusComId })
    }

    byId('btnShowSearch').onclick = chooseCompany
    tell()
    if (!owner) chooseCompany()
    else if (owner.cusComId) form.show({ comId: owner.comId, cusComId: owner.cusComId })
  },
})
