// /pm/pmQuestionInfo/… and /pm/pmQuestionLog/…: questions about the platform's projects, and the steps that solve them.
import type { PmQuestionInfo, PmQuestionLog } from '#business/questions'
import type { World } from '../world'
import { now } from '../world/calendar'
import { newQuestion, type Question, type Step } from '../world/questions'
import { groupBy, newestFirst } from '../world/table'
import { type Calls, ok, page, type Request, refuse, save } from './call'
import { recordCalls } from './records'

/**
 * Turns a code into its name from the world's dictionaries. An unknown dictionary or code gives an
 * empty name, so a row is still answered.
 */
const nameOf = ({ dicts }: World, dict: string, code: string) =>
  dicts[dict]?.find(({ dictValue }) => dictValue === code)?.dictName ?? ''

/**
 * The name is added to a copy, so the stored step keeps only its code and a renamed dictionary
 * entry shows at once.
 */
const namedStep = (world: World, step: Step): PmQuestionLog => ({
  ...step,
  questionStateName: nameOf(world, 'pm_question_state', step.questionState),
})

const named = (world: World, question: Question): PmQuestionInfo => ({
  ...question,
  catName: nameOf(world, 'pm_question_cat', question.catId),
  levelName: nameOf(world, 'pm_question_level', question.level),
  questionStateName: nameOf(world, 'pm_question_state', question.questionState),
})

/**
 * Filters that must match the whole value. They are compared as texts, since the request's values
 * are read as text.
 */
const exact = ['pmId', 'catId', 'level', 'questionState', 'questionDate', 'requireDate'] as const

/** What is asked for, the newest first. */
function asked({ params, world }: Request): Question[] {
  // Several states may be asked for together, and an empty list means any. bindStaffId holds ids
  // joined by commas and is split first: a plain text search for "1" would also find "12,31".
  // Title and reporter match on a part.
  const states = params.list('questionStates')
  return newestFirst(
    world.pmQuestions.where(
      (question) =>
        exact.every((name) => !params.has(name) || String(question[name]) === params.text(name)) &&
        (!states.length || states.includes(question.questionState)) &&
        (!params.has('bindStaffId') ||
          question.bindStaffId.split(',').includes(params.text('bindStaffId'))) &&
        question.title.includes(params.text('title')) &&
        question.reporter.includes(params.text('reporter')),
    ),
  )
}

const records = recordCalls<Question>('/pm/pmQuestionInfo/', 'PmQuestionInfo', {
  table: (world) => world.pmQuestions,
  ofPlatform: true,
  begin: newQuestion({}),
  // Spreading false adds nothing, so without a pmId in the request the result has no such key at
  // all.
  read: (params) => ({
    ...(params.has('pmId') && { pmId: params.number('pmId') }),
  }),
})

const steps = recordCalls<Step>('/pm/pmQuestionLog/', 'PmQuestionLog', {
  table: (world) => world.pmSteps,
  ofPlatform: true,
  // Ties a step to its question; the id is read as a number because the lookup below compares it
  // strictly with question.id.
  read: (params) => ({ questionId: params.number('questionId') }),
  search: ['questionId', 'questionState'],
})

/**
 * Later entries win. The calls written out here must follow the two spreads, or general ones at
 * the same address would replace them.
 */
export const questions: Calls = {
  ...records,
  ...steps,
  '/pm/pmQuestionInfo/loadPmQuestionInfoList': (request) => {
    const rows = asked(request).map((question) => named(request.world, question))
    return ok(page(rows, request.params))
  },

  '/pm/pmQuestionInfo/loadPmQuestionInfo': ({ params, world }) => {
    const question = world.pmQuestions.get(params.text('id'))
    if (!question) return refuse('问题不存在！')
    // The steps live in a table of their own and are gathered for the answer, not kept in the
    // question.
    const log = world.pmSteps.where(({ questionId }) => questionId === question.id)
    return ok({
      ...named(world, question),
      pmQuestionLogList: log.map((step) => namedStep(world, step)),
    })
  },

  /** How many there are of each category in each state, and how many wait for the user. */
  '/pm/pmQuestionInfo/queryForReport': (request) => {
    const { staff, world } = request
    const found = asked(request)
    // Category and state together form the key, so three questions of category 2 in state 1 fall
    // under "2-1" and give one row with cnt 3.
    const kinds = groupBy(found, ({ catId, questionState }) => `${catId}-${questionState}`)
    const counts = [...kinds.values()].map((alike) => {
      // One question can speak for its group, since all in it share category and state. A group is
      // never empty, because it arises from a question.
      const { catId, catName, questionStateName } = named(world, alike[0]!)
      return { catId, catName, questionStateName, cnt: alike.length }
    })
    const isMine = ({ bindStaffId }: Question) =>
      bindStaffId.split(',').includes(String(staff.staffId))
    // The user's total is counted among the questions found, so the request's filters narrow it
    // like the counts.
    return ok(counts, { extra: { countData: { total: found.filter(isMine).length } } })
  },

  '/pm/pmQuestionLog/savePmQuestionLog': save(({ params, staff, world }) => {
    const question = world.pmQuestions.get(params.text('questionId'))
    if (!question) return refuse('问题不存在！')
    const questionState = params.text('questionState')
    // Both refusals come before the first change, so a refused step leaves the question untouched.
    if (!questionState) return refuse('请选择新状态！')
    const [bindStaffId, bindStaffName] = [params.text('bindStaffId'), params.text('bindStaffName')]
    question.questionState = questionState
    // Without a new person the question keeps those it has, while the step below records the
    // blank. A step without a person therefore means that nobody new was named.
    if (bindStaffId) Object.assign(question, { bindStaffId, bindStaffName })
    // The state is written twice: the question holds the present one, and the steps keep the way
    // there, with the time and the user who took each.
    world.pmSteps.add({
      comId: -1,
      questionId: question.id,
      questionState,
      bindStaffId,
      bindStaffName,
      description: params.text('description'),
      createTime: now(),
      nickname: staff.nickname,
    })
    return ok()
  }),
}
