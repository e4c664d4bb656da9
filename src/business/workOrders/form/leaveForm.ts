import { workOrderList } from '#business/workOrders'
import { alert } from '#kit'
import { leaveTo } from '#runtime'

/** After a save. The way back from the list leads past the form, which has done its work. */
export async function leaveForm(message: string, goesBack = false): Promise<void> {
  await alert(message)
  leaveTo(goesBack ? undefined : workOrderList)
}
