// How many questions about a project are open, and the ways to them.
import { drawMenu } from '#blocks/menu'
import { OF_PLATFORM, OPEN_STATES, questionList } from '#business/questions'
import { html, icon, render, stateBox } from '#kit'
import { getLoginStaffId, initWindowReady, loadList, rowsOf, t, UrlParam } from '#runtime'
import './board.css'

/** The questions of one category that are in one state. */
interface Count {
  /**
   * May come as a number or as text; columns() turns it into text before grouping.
   */
  catId: string | number
  catName: string
  questionStateName: string
  /**
   * Number of questions in this state, shown beside the state's name.
   */
  cnt: number
}

const text = (key: string) => t(`pmQuestionInfo.${key}`)

initWindowReady({ plusReady })

function plusReady() {
  const address = UrlParam.texts()
  // Address of this project's question list; the ways to all and to one's own questions both build
  // on it.
  const list = questionList(address.pmId)
  const board = document.createElement('section')
  const menu = document.createElement('div')
  board.className = 'card'
  document.querySelector('main')!.append(board, menu)
  // Draws the menu, with the number of one's own questions as a badge once it is known.
  const drawWays = (mine?: number) =>
    drawMenu(menu, [
      {
        layout: 'thirds',
        entries: [
          {
            text: text('btnMine'),
            icon: icon('user-check'),
            url: `${list}&bindStaffId=${getLoginStaffId()}`,
            badge: mine,
          },
          { text: text('btnAll'), icon: icon('list-todo'), url: list },
          {
            text: text('btnNew'),
            icon: icon('circle-plus'),
            url: `/html/pm/pmQuestionInfo/addPmQuestionInfo.html?pmId=${address.pmId ?? ''}`,
          },
        ],
      },
    ])
  const show = async () => {
    // The address is spread last, so its parameters win: questionStates given there replaces
    // OPEN_STATES, and pmId gets into the query this way.
    const asked = { comId: OF_PLATFORM, questionStates: OPEN_STATES, ...address }
    const answer = await loadList<Count>(board, '/pm/pmQuestionInfo/queryForReport', asked, show)
    // Without an answer the menu stays as it was drawn last.
    if (!answer) return
    render(columns(rowsOf(answer.data)), board)
    // The total for the badge comes along with the same answer; if it is missing, the badge is
    // undefined.
    drawWays(answer.extra?.countData?.total)
  }
  // Drawn once without a count, so the ways can be used while the board is loading or if that
  // fails.
  drawWays()
  window.addEventListener('reloadList', show)
  show()
}

/** A column for each category. */
function columns(counts: Count[]) {
  // Groups the rows by category. Three rows with the categories 2, 10 and 2 give two columns, the
  // first with two states in the order they came.
  const categories = new Map<string, Count[]>()
  for (const count of counts) {
    const id = String(count.catId)
    categories.set(id, [...(categories.get(id) ?? []), count])
  }
  if (!categories.size) return stateBox('empty', text('txtNoneOpen'))
  // The heading is taken from the first row, which exists because a category gets into the map
  // only together with a row.
  const column = ([, states]: [string, Count[]]) =>
    html`<dl>
      <dt>${states[0]!.catName}</dt>
      ${states.map(
        ({ questionStateName, cnt }) =>
          html`<dd><span>${questionStateName}</span> <b>${cnt}</b></dd>`,
      )}
    </dl>`
  // Compares the numbers within the text by value, so category 2 stands before 10; plain text
  // order would put 10 first.
  const inOrder = [...categories].sort(([a], [b]) => a.localeCompare(b, 'en', { numeric: true }))
  return html`<div class="board" tabindex="0">${inOrder.map(column)}</div>`
}
