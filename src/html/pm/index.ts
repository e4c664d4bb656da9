// The platform's projects: each leads to what was asked about it.
import { drawMenu } from '#blocks/menu'
import { OF_PLATFORM, type PmProjectInfo } from '#business/questions'
import { icon } from '#kit'
import { initWindowReady, loadList, rowsOf, t } from '#runtime'

initWindowReady({ plusReady })

function plusReady() {
  // Two containers, so that redrawing the projects leaves the tile for a new one untouched.
  const projects = document.createElement('div')
  const more = document.createElement('div')
  document.querySelector('main')!.append(projects, more)
  // Drawn before the projects are asked for, so a new one can be added even if loading them fails.
  drawMenu(more, [
    {
      layout: 'tiles',
      tint: 'slate',
      entries: [
        {
          text: t('pmProjectInfo.btnNew'),
          icon: icon('folder-plus'),
          url: '/html/pm/pmProjectInfo/addPmProjectInfo.html',
        },
      ],
    },
  ])
  // Passes itself to loadList, so the same load can be started again from there.
  const show = async () => {
    const call = '/pm/pmProjectInfo/loadPmProjectInfoList'
    const all = { pageSize: -1, page: 1, comId: OF_PLATFORM }
    const answer = await loadList<PmProjectInfo>(projects, call, all, show)
    if (!answer) return
    // A project with the number 7 leads to the question page with pmId=7, which limits that page
    // to its questions.
    const entries = rowsOf(answer.data).map(({ id, projectName }) => ({
      text: projectName,
      icon: icon('folder-kanban'),
      url: `/html/pm/pmQuestionInfo/index.html?pmId=${id}`,
    }))
    drawMenu(projects, [{ layout: 'tiles', entries }])
  }
  window.addEventListener('reloadList', show)
  show()
}
