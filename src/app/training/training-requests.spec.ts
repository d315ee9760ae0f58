/*
 * Pins down the method, path and query string of the requests that the training services send.
 * Each row pairs a call with the request it has to cause, and one test body runs them all: it sets
 * the open box and app, makes the call, and takes the request from Angular's HTTP testing backend.
 * The strings are compared whole, so the order of the parameters, their encoding and even a
 * literal `undefined` count. No request is ever answered, so the rows say nothing about how
 * responses are handled.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';

import { Appdatasynch, OpenApp } from '../core/appdatasynch';
import { BoxSyncService } from '../core/box-sync-service';
import type { OpenBox } from '../core/open-box';
import { FIRST_CHOICE } from '../core/paged-list';
import { Translations } from '../startup/translations';
import { KmxCertificatesService } from './documents/kmx-certificates-service';
import { KmxCoursesService } from './documents/kmx-courses-service';
import { KmxDesignationService } from './documents/roles/kmx-designation-service';
import { KmxMansioneService } from './documents/roles/kmx-mansione-service';
import { KmxCourseTodoCountService } from './documents/types/kmx-course-todo-count-service';
import { KmxSrv } from './kmx-srv';
import { EmployeeSchema } from './registry/employee-schema';
import { KmxEmployeesService } from './registry/kmx-employees-service';

/**
 * Shared by several rows. `created_after` is expected as `issued_from`, and a profile item only
 * counts as a pair of key and value.
 */
const wanted = {
  ...FIRST_CHOICE,
  page: 2,
  by: 'expires_on',
  order: 'desc' as const,
  filters: {
    cid: '3,4',
    created_after: '2026-03-05',
    profile_item_1: 'badge',
    profile_item_value_1: 'R&D #1',
    // This filter is ignored, since `profile_item_value_2` is missing.
    profile_item_2: 'hall',
  },
};

/**
 * The same box, place and app that the test body opens, so calls with these ids and calls that
 * look them up expect the same numbers. The token appears in no expected request.
 */
const ids = { context_id: 7, place_id: 5, app_uid: 'mine', token: 'secret' };
/**
 * For services that take the category together with the ids: its `id` 9 is expected as
 * `doc_category_id` when reading and as `doc_cat_id` when editing.
 */
const category = { ...ids, category: { id: 9, title: 'Sicurezza', can_edit: true } };

// Most requests name the open app by `app_uid`, since a box may have several training apps with rights of their own.
it.each([
  {
    // Dates that aren't filtered by are sent as the text `undefined`. "R&D #1" has to arrive as
    // `R%26D%20%231`, because a bare "&" or "#" would end the value, while the comma in `cid`
    // stays as it is.
    ask: () => TestBed.inject(KmxCertificatesService).getCertificates(wanted, 9, ids),
    request:
      'GET kmxdata/certificates?env=production&context_id=7&sort=expires_on&order=desc&doc_category_id=9&page=2' +
      '&per_page=20&issued_from=2026-03-05&issued_to=undefined&expire_from=undefined&expire_by=undefined&app_uid=mine' +
      '&profile_value_1=R%26D%20%231&profile_key_1=badge&cid=3,4',
  },
  {
    // Only the address is compared, so an empty body will do here.
    ask: () => TestBed.inject(KmxCertificatesService).createCertificate({} as never, 9, ids),
    request: 'POST kmxdata/certificates?env=production&doc_cat_id=9',
  },
  {
    ask: () =>
      TestBed.inject(KmxCertificatesService).editCertificate(57, [{ field: 'note', value: '' }], 9, ids),
    request: 'PATCH kmxdata/certificates/57?env=production&context_id=7&app_uid=mine&doc_cat_id=9',
  },
  {
    // With an empty list as the first argument, the path has `false` in the place where the edit
    // request above has the id 57.
    ask: () => TestBed.inject(KmxCertificatesService).updateCertificateFiles([], {} as never, 9, ids),
    request: 'POST kmxdata/certificates/false/file?env=production&context_id=7&app_uid=mine&doc_cat_id=9',
  },
  {
    // The category -1 is passed on unchanged.
    ask: () => TestBed.inject(KmxCoursesService).getCourses(-1, ids),
    request: 'GET kmxdata/courses?env=production&context_id=7&place_id=5&doc_category_id=-1&app_uid=mine',
  },
  {
    // The method adds the type itself. Its space has to be sent as `%20`, not as "+".
    ask: () => TestBed.inject(KmxCoursesService).getFirstIssues(9, ids),
    request:
      'GET kmxdata/courses?env=production&context_id=7&place_id=5&app_uid=mine&doc_category_id=9&type=PRIMO%20CORSO',
  },
  {
    // Unlike the two requests above, this one names no `place_id`.
    ask: () => TestBed.inject(KmxCoursesService).getAllCourses(9, ids),
    request: 'GET kmxdata/courses?env=production&context_id=7&doc_category_id=9&app_uid=mine',
  },
  {
    // The `courses` filter follows `app_uid` at the end, again with a bare comma.
    ask: () => {
      const query = { ...FIRST_CHOICE, page: 2, perPage: 25, by: 'title', order: 'asc' as const };
      return TestBed.inject(KmxCoursesService).getCoursesPage(
        { ...query, filters: { courses: '3,4' } },
        9,
        ids,
      );
    },
    request:
      'GET kmxdata/courses?env=production&context_id=7&sort=title&order=asc&doc_category_id=9&page=2&per_page=25' +
      '&app_uid=mine&courses=3,4',
  },
  {
    // No ids are passed, so box 7, place 5 and app `mine` come from what the test body has opened.
    // The signal is never aborted.
    ask: () =>
      TestBed.inject(KmxCourseTodoCountService).getUpdateCount(
        { id: 3, type: 'PRIMO CORSO' },
        new AbortController().signal,
      ),
    request:
      'GET courses-todo?env=production&context_id=7&course_id=3&place_id=5&type=PRIMO%20CORSO&app_uid=mine',
  },
  {
    // The category 9 is an argument, but isn't expected in the address.
    ask: () => TestBed.inject(KmxCoursesService).createCourse({ title: 'Carrello' }, 9, ids),
    request: 'POST kmxdata/courses?env=production',
  },
  {
    ask: () =>
      TestBed.inject(KmxCoursesService).editCourse(
        3,
        [{ field: 'expires_in', value: { expires_in: 5 } }],
        9,
        ids,
      ),
    request: 'PATCH kmxdata/courses/3?env=production&context_id=7&app_uid=mine&doc_cat_id=9',
  },
  {
    // Here `app_uid` comes before `context_id`, the reverse of the edit request; the comparison
    // notices such a swap.
    ask: () => TestBed.inject(KmxCoursesService).deleteCourse(3, 9, ids),
    request: 'DELETE kmxdata/courses/3?env=production&app_uid=mine&context_id=7&doc_cat_id=9',
  },
  {
    ask: () => TestBed.inject(KmxMansioneService).getMansione(category, { ...wanted, filters: undefined }),
    request:
      'GET kmxdata/mansione?context_id=7&sort=expires_on&order=desc&doc_category_id=9&page=2&per_page=20&app_uid=mine' +
      '&type_id=mansione',
  },
  {
    ask: () => TestBed.inject(KmxMansioneService).editMansioneCourse({ id: 3 } as never, category),
    request: 'PUT kmxdata/mansione/course/3?env=production&context_id=7&app_uid=mine&doc_cat_id=9',
  },
  {
    // `wanted` has filters, yet none of them is expected in this request: only sorting and paging
    // are.
    ask: () => TestBed.inject(KmxDesignationService).getDesignation(category, wanted),
    request:
      'GET kmxdata/designation?context_id=7&sort=expires_on&order=desc&doc_category_id=9&page=2&per_page=20&app_uid=mine',
  },
  {
    ask: () => TestBed.inject(KmxSrv).getTabs(),
    request: 'GET kmxdata/tabs?place_id=5&context_id=7&app_uid=mine',
  },
  {
    ask: () => TestBed.inject(KmxSrv).canEditDocCategory(9, ids),
    request: 'GET kmxdata/kelto/can-edit?place_id=5&doc_cat_id=9&context_id=7&app_uid=mine',
  },
  {
    ask: () => TestBed.inject(KmxSrv).listDocCategory(),
    request: 'GET kmxdata/category/list?place_id=5&context_id=7&app_uid=mine',
  },
  {
    ask: () => TestBed.inject(EmployeeSchema).getSchemaView(ids),
    request: 'GET kmxdata/schema/employee/list-view?context_id=7&place_id=5&app_uid=mine',
  },
  {
    // A category of documents may have a schema of its own.
    ask: () => TestBed.inject(EmployeeSchema).getSchemaView(ids, 9),
    request: 'GET kmxdata/schema/employee/list-view?context_id=7&place_id=5&doc_category_id=9&app_uid=mine',
  },
  {
    // The dialog with the documents of a shop knows no category, so its request has no `doc_category_id`.
    ask: () =>
      TestBed.inject(KmxCertificatesService).getCertificates({ ...FIRST_CHOICE, page: 1 }, undefined, ids),
    request:
      'GET kmxdata/certificates?env=production&context_id=7&sort=&order=datelast&page=1&per_page=20' +
      '&issued_from=undefined&issued_to=undefined&expire_from=undefined&expire_by=undefined&app_uid=mine',
  },
  {
    // Requests for employees spell the ids `placeId` and `contextId`, unlike those under
    // `kmxdata`.
    ask: () => TestBed.inject(KmxEmployeesService).getEmployees('ros', ids, 9),
    request:
      'GET employees?env=production&sort=last_name&order=asc&doc_category_id=9&open_search=ros&search_in=employees' +
      '&placeId=5&contextId=7&app_uid=mine',
  },
  {
    // Without a category, `app_uid` is left out as well as `doc_category_id`.
    ask: () => TestBed.inject(KmxEmployeesService).getEmployees('ros', ids),
    request:
      'GET employees?env=production&sort=last_name&order=asc&open_search=ros&search_in=employees&placeId=5&contextId=7',
  },
  {
    // The role is expected as `open_search_type_value`. The list is sorted by last name, although
    // `FIRST_CHOICE` leads to `order=datelast` in the request for certificates above.
    ask: () =>
      TestBed.inject(KmxEmployeesService).getPage(
        { ...FIRST_CHOICE, page: 3 },
        { role: '8', status: 'ACTIVE' },
        ids,
      ),
    request:
      'GET employees?env=production&sort=last_name&order=asc&page=3&per_page=20&placeId=5&app_uid=mine&contextId=7' +
      '&open_search_type_value=8&open_search=undefined&status=ACTIVE',
  },
])('$request', async ({ ask, request }) => {
  // The stub for the translations returns the key itself, so no texts have to be loaded.
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      provideHttpClientTesting(),
      { provide: Translations, useValue: { get: (key: string) => key } },
    ],
  });
  // Has to come before `ask`: calls without `ids` take `context_id` from `objid` and `place_id`
  // from `realPlaceId`.
  TestBed.inject(BoxSyncService).set({ objid: 7, realPlaceId: 5 } as OpenBox);
  TestBed.inject(Appdatasynch).set({ appUID: 'mine' } as OpenApp);

  // Not awaited, since the testing backend never answers and the promise would stay pending.
  void ask();
  // Some requests wait in a queue, and are only sent a moment later.
  await new Promise((done) => setTimeout(done));
  // Takes the first request, whatever its address. If none was sent, the destructuring throws and
  // the row fails.
  const [{ request: sent }] = TestBed.inject(HttpTestingController).match(() => true);
  expect(`${sent.method} ${sent.urlWithParams.replace(/^.*?(?=kmxdata|employees|courses-todo)/, '')}`).toBe(
    request,
  );
});
