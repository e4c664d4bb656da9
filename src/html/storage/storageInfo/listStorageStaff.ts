// Who looks after a storage.
import { ListScreen } from '#blocks/list'
import type { StaffStorageRef } from '#business/storages'
import { alert, html, nothing } from '#kit'
import { byId, type ErpDialog, getStaff, initWindowReady, save, t, UrlParam } from '#runtime'

initWindowReady({ plusReady })

function plusReady() {
  const { storageId = '' } = UrlParam.texts()
  const btnAdd = byId('btnAdd')
  const list = new ListScreen<StaffStorageRef>({
    url: '/storage/staffStorageRef/loadStaffStorageRefList',
    pageSize: -1,
    params: { storageId },
    row: ({ nickname, loginName }) =>
      html`<h2>${nickname}${loginName ? `(${loginName})` : nothing}</h2>`,
    empty: t('listStorageStaff.txtNoStaff'),
    deletion: {
      url: '/storage/staffStorageRef/updateState',
      data: ({ id }) => ({ id: [id] }),
    },
    // Until then nobody knows whom not to add a second time.
    onAnswer: () => {
      btnAdd.hidden = false
    },
  })

  btnAdd.onclick = () =>
    getStaff({ isMultiple: true, params: { pageSize: -1 } }, function (chosen) {
      // A plain function and not an arrow, because the dialog arrives as this.
      addKeepers(this, chosen)
    })

  // Sends only those who aren't keepers yet. With 7 and 9 in the list, choosing 9 and 12 sends 12.
  async function addKeepers(dialog: ErpDialog, chosen: { staffId: string }[]) {
    // Made into texts because includes compares strictly: a number 9 would not match the text 9,
    // and the person would be added twice.
    const keepers = list.records.map(({ staffId }) => String(staffId))
    const added = chosen.map(({ staffId }) => staffId).filter((id) => !keepers.includes(id))
    // The dialog stays open here, so another choice can be made at once.
    if (!added.length) return alert(t('listStorageStaff.msgNoStaff'))
    const saved = await save({
      url: '/storage/staffStorageRef/saveStaffStorageRefList',
      button: dialog.modal.querySelector<HTMLElement>('footer .btn')!,
      data: { storageId, staffId: added.join(',') },
      // Somebody else may have been faster.
      afterRefusal: list.refresh,
    })
    // After a failure the dialog remains with its choice; it closes only once the keepers are
    // saved.
    if (!saved) return
    dialog.closeDlg()
    list.refresh()
    await alert(t('common.msgSaveSuccess'))
  }
}
