// How much linen a customer has, or one of its departments.
import {
  type CustomerCount,
  countColumn,
  countTable,
  nameColumn,
} from '#business/storages/inventory'
import { html, nothing, render, stateBox } from '#kit'
import {
  byId,
  type DeptEntry,
  getCustomer,
  getDept,
  initWindowReady,
  loadDepts,
  loadList,
  rowsOf,
  t,
} from '#runtime'

interface Customer {
  comId: string
  comName: string
}

initWindowReady({ plusReady })

function plusReady() {
  const [chosen, counts] = [document.createElement('section'), document.createElement('div')]
  chosen.className = 'card'
  document.querySelector('main')!.append(chosen, counts)
  // Shared by all the functions below. Each one that waits keeps the customer it began with and
  // compares afterwards, so a late answer isn't drawn under another name.
  let customer: Customer | undefined

  // Without a customer the card is hidden. The department button depends on whether an argument is
  // given, not on what is in it: an empty object already brings it up.
  function draw(dept?: Partial<DeptEntry>) {
    chosen.hidden = !customer
    render(
      html`<div class="row">
          <span>${t('showCusInventory.lblCus')}</span>
          <output>${customer?.comName} ${dept?.text}</output>
        </div>
        ${
          dept
            ? html`<button type="button" class="row opens" id="btnSelectCusDept" @click=${chooseDept}>
                <span>${t('showCusInventory.btnSelectCusDept')}</span>
              </button>`
            : nothing
        }`,
      chosen,
    )
  }

  const chooseCustomer = () =>
    getCustomer({ autoClose: true }, ([choice]: Customer[]) => {
      // The list of choices can be empty, and then the present customer stays.
      if (choice) show(choice)
    })

  /** The counts of another customer go at once: they must not stand under this one's name. */
  async function show(choice: Customer) {
    customer = choice
    draw()
    render(stateBox('loading'), counts)
    const answer = await loadDepts({ cusComId: choice.comId })
    // Compares the objects themselves, so choosing again also outdates the request that is still
    // under way.
    if (customer !== choice) return
    // Trying again starts from the top with the same choice, which also brings back the loading
    // state.
    if (!answer)
      return render(
        stateBox('failed', undefined, () => show(choice)),
        counts,
      )
    render(nothing, counts)
    // A customer without departments is counted as a whole: department 0 is asked for, and no
    // button is drawn.
    if (!answer.data?.length) return load(0)
    // Drawn before the dialog opens, so that the button is there for somebody who closes it
    // without choosing.
    draw({})
    chooseDept()
  }

  function chooseDept() {
    const of = customer
    getDept({ params: { cusComId: of?.comId } }, (dept) => {
      if (customer !== of) return
      draw(dept)
      // The counts of the department before go first, as the new name already stands above them.
      render(nothing, counts)
      load(dept.value)
    })
  }

  async function load(cusDeptId: number | string) {
    const of = customer
    const answer = await loadList<CustomerCount>(
      counts,
      '/storage/storageProductInventory/ajax/loadCustomerInventory',
      { cusComId: of?.comId, cusDeptId },
      () => load(cusDeptId),
    )
    // Without an answer there are no rows to draw, and the place stays as loadList has left it.
    if (!answer || customer !== of) return
    const columns = [
      nameColumn<CustomerCount>((row) => row.product_name),
      countColumn<CustomerCount>(t('showCusInventory.lblTotalQty'), (row) => row.total_qty, {
        sum: true,
      }),
      countColumn<CustomerCount>(t('showCusInventory.lblOwe'), (row) => row.owe_count, {
        sum: true,
      }),
      countColumn<CustomerCount>(t('showCusInventory.lblInv'), (row) => row.invqty, {
        sum: true,
        isStock: true,
      }),
    ]
    render(countTable(rowsOf(answer.data), columns), counts)
  }

  draw()
  render(stateBox('empty', t('showCusInventory.txtChooseCustomer')), counts)
  byId('btnSelectCustomer').onclick = chooseCustomer
  // The dialog opens by itself at the start; the button serves for later changes.
  chooseCustomer()
}
