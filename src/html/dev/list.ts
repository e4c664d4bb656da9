// A list as most are: its first page from the server, the next at its end.
import { html } from '#kit'
import { initListBox, initWindowReady, reloadListData } from '#runtime'

interface Company {
  comId: number
  comName: string
  address: string
  tel: string
}

initWindowReady({ plusReady })

async function plusReady() {
  initListBox<Company>({
    url: '/company/companyInfo/ajax/loadCompanyInfoList',
    row: ({ comName, address, tel }) => html`<li class="list-item">
      <div>
        <h3>${comName}</h3>
        <p>${address}</p>
      </div>
      <div class="side muted">${tel}</div>
    </li>`,
  })
  await reloadListData()
}
