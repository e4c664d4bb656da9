// /pm/pmProjectInfo/… and /pm/pmCategoryInfo/…: the platform's projects, and what kinds of questions they have.
import type { PmCategoryInfo, PmProjectInfo } from '#business/questions'
import type { Calls } from './call'
import { recordCalls } from './records'

const path = '/pm/pmProjectInfo/'
const ofProjects = recordCalls<PmProjectInfo>(path, 'PmProjectInfo', {
  table: (world) => world.pmProjects,
  ofPlatform: true,
  begin: { comId: -1, projectManagerStaffId: '', projectState: '' },
  search: ['projectName', 'projectManagerStaffId', 'projectState'],
})

/** Single projects are asked for elsewhere than all of them. */
export const projects: Calls = {
  ...Object.fromEntries(
    Object.entries(ofProjects).map(([address, call]) => [
      address.replace(/(load|update)PmProjectInfo$/, 'ajax/$&'),
      call,
    ]),
  ),

  ...recordCalls<PmCategoryInfo>('/pm/pmCategoryInfo/', 'PmCategoryInfo', {
    table: (world) => world.pmCategories,
    ofPlatform: true,
    begin: { comId: -1, description: '' },
    read: (params) => ({ pmId: params.number('pmId'), sort: params.number('sort') }),
    search: ['catName', 'pmId', 'sort'],
  }),
}
