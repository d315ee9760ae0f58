/*
 * Renders the count and list cards on one page against a fake `HttpHandler` and compares the
 * complete list of requested paths. A figure that two cards request separately would appear twice
 * in that list and fail the test.
 */
import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';

import { BoxSyncService } from '../core/box-sync-service';
import { rootBox } from '../core/open-box';
import { HttpHandler } from '../session/http-handler';
import { TenantChoice } from '../session/tenant-choice';
import { VnCountCard } from './counts/vn-count-card';
import { VnListCard } from './lists/vn-list-card';

@Component({
  imports: [VnCountCard, VnListCard],
  template: `
    <vn-context-count />
    <vn-contexts-sub-count />
    <vn-invitation-count />
    <vn-organization-count />
    <vn-people-count />
    <vn-place-context-count />
    <vn-place-group-count />
    <vn-place-owner-detail />
    <vn-place-storage-count />
    <vn-storage-count />
    <vn-contexts-widget />
    <vn-events-widget />
    <vn-invitation-widget />
    <vn-media-widget />
    <vn-members-widget />
    <vn-places-widget />
    <vn-ridirer-widget />
    <vn-tasks-widget />
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class Page {}

/**
 * Requests for data that doesn't depend on the open box. Invitations are missing here: the top bar loads them for all
 * views.
 */
const ofUser = [
  'cluster/vontrel/user-resources',
  'place/update',
  'summary/organizations-count',
  'summary/people-count',
  'summary/places-count',
];

// The third column is added to `ofUser`. In box 5, for example, `context/5/summary/contexts-count`
// is expected once, although `vn-contexts-sub-count` and `vn-place-context-count` both show it.
// With `isOwner`, the storage card shows figures instead of its remark, but it adds no path,
// because the open box already contains them.
it.each([
  ['at the root', rootBox, ['people']],
  [
    'in a box',
    { ...rootBox, objid: 5, isOwner: true },
    [
      'context',
      'context/5/people',
      'context/5/summary/contexts-count',
      'context/5/summary/groups-count',
      'context/5/summary/people-count',
      'context/5/summary/place-owner',
      'doc/updateDoc',
      'media/update',
      'planner/planUpdate',
      'task/taskUpdate',
    ],
  ],
])('all cards %s together request each figure and each list once', async (_, box, ofBox) => {
  const requests: string[] = [];
  // One reply serves all paths, so it combines the fields that different callers read.
  const answer = async (path: string) => {
    requests.push(path);
    return { total: 0, data: [], members: [], quota: {} };
  };
  TestBed.configureTestingModule({
    providers: [
      provideRouter([]),
      { provide: HttpHandler, useValue: { get: answer, post: answer } },
      { provide: TenantChoice, useValue: { brand: signal('vontrel'), organizationId: signal(undefined) } },
    ],
  });
  // Set before the page is created, so that the cards find this box when they first render.
  TestBed.inject(BoxSyncService).set(box);
  const page = TestBed.createComponent(Page);
  await page.whenStable();
  // Both sides are sorted because the order of the requests doesn't matter, while duplicates still
  // count.
  expect(requests.sort()).toEqual([...ofUser, ...ofBox].sort());
});
