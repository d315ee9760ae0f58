/*
 * Creates a course against simulated replies and records the ids that `contextAdded` reports. The
 * cases differ in the box that is open and in the contexts that already lie beside the new ones,
 * which decides whether the shelf, 30, is reported besides the course, 40. The order of the ids
 * counts too.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';

import type { ContextRow } from '../../../contract/boxes';
import { BoxSyncService } from '../../core/box-sync-service';
import { rootBox } from '../../core/open-box';
import { BoxesSynchronizer } from '../../stores/boxes-synchronizer';
import { CourseWords, CourseWriting } from './course-writing';

const SCHOOL = 27;
const SHELF = 30;
const COURSE = 40;
const words: CourseWords = {
  provider_id: undefined,
  category_id: '1',
  languages: ['it'],
  default_language: 'it',
  texts: { it: { title: 'Sedie', summary: '' }, en: { title: 'Chairs', summary: '' } },
  acceptedRule: 'yes',
};

it.each<{ where: string; open: number; beside: Record<string, number[]>; added: number[] }>([
  { where: 'in a school without any', open: SCHOOL, beside: { [SCHOOL]: [29] }, added: [COURSE, SHELF] },
  { where: 'beside others', open: SCHOOL, beside: { [SCHOOL]: [29], [SHELF]: [39] }, added: [COURSE] },
  { where: 'in the context of all courses', open: SHELF, beside: {}, added: [COURSE] },
])('tells which contexts a course $where has brought', async ({ open, beside, added }) => {
  TestBed.configureTestingModule({
    providers: [provideHttpClient(), provideHttpClientTesting(), CourseWriting],
  });
  const network = TestBed.inject(HttpTestingController);
  TestBed.inject(BoxSyncService).set({ ...rootBox, objid: open });
  const told: number[] = [];
  // Subscribes before the creation starts, so that no event is missed.
  TestBed.inject(BoxesSynchronizer)
    .on('contextAdded')
    .subscribe(({ id }: ContextRow) => told.push(id));
  const answers = [
    { path: `context/${open}/store`, reply: () => ({ items: [], total: 0 }) },
    { path: 'type/configurable', reply: () => ({ id: 7, context_id: COURSE }) },
    { path: 'context/update', reply: () => [SCHOOL, SHELF, COURSE].map((id) => ({ id })) },
    {
      path: 'context',
      // The parent in `objid` decides the reply. In the case "beside others", 27 contains 30 and
      // 29, and 30 contains 40 and 39; without the 39, the shelf is expected to be reported as new
      // too.
      reply: (objid: string) =>
        [Number(objid) === SCHOOL ? SHELF : COURSE, ...(beside[objid] ?? [])].map((id) => ({ id })),
    },
  ];

  const creation = TestBed.inject(CourseWriting).create(words);
  // A request may be sent only after an earlier one is answered, so each round answers what is
  // open by then. `match` also accepts that there is none, unlike `expectOne`.
  for (let turn = 0; turn < 10; turn += 1) {
    for (const { path, reply } of answers) {
      network
        .match(({ url }) => url.endsWith(path))
        .forEach((asked) => asked.flush(reply(asked.request.params.get('objid') ?? '')));
    }
    // A timer lets pending promise callbacks run, which may send the next request.
    await new Promise((done) => setTimeout(done));
  }
  await creation;
  expect(told).toEqual(added);
});
