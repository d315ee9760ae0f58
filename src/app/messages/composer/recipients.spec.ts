/*
 * Tests which context and groups a message goes to while boxes are opened, groups are chosen, and
 * answers arrive late or fail. Requests stay pending in Angular's HTTP testing controller until a
 * test answers them, so the test decides the order of the answers. The effects of `Recipients`
 * start the requests, so these effects have to run before a test can find a request.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';

import type { Group } from '../../../contract/groups';
import { BoxSyncService } from '../../core/box-sync-service';
import { rootBox } from '../../core/open-box';
import { Recipients } from './recipients';

describe('recipients of a message', () => {
  let service: HttpTestingController;
  let recipients: Recipients;

  beforeEach(() => {
    TestBed.configureTestingModule({
      providers: [provideHttpClient(), provideHttpClientTesting(), Recipients],
    });
    service = TestBed.inject(HttpTestingController);
    // The box is opened before `Recipients` is created, so `destination` starts at context 110.
    open(110);
    recipients = TestBed.inject(Recipients);
  });

  function open(objid: number): void {
    // `parentid` must not be 0, since `destinationAt` returns a context only for a box that has a
    // parent.
    TestBed.inject(BoxSyncService).set({
      ...rootBox,
      objid,
      realPlaceId: 1,
      parentid: 1,
      name: `Box ${objid}`,
    });
  }

  const group = (id: number) => ({ id, name: `Group ${id}` }) as Group;
  // The first tick runs the effects, the timeout lets the promises of answered requests resolve,
  // and the second tick runs the effects that depend on those answers.
  const settle = async () => {
    TestBed.tick();
    await new Promise((done) => setTimeout(done));
    TestBed.tick();
  };
  /** Pending requests whose URL ends with `url`. */
  const pendingRequests = (url: string) => {
    TestBed.tick();
    return service.match((request) => request.urlWithParams.endsWith(url));
  };
  // Reads `groups` rather than `chosen`, so ids that aren't among the loaded groups are missing
  // here.
  const chosen = () => [recipients.destination().context?.id, recipients.groups().map(({ id }) => id)];

  it('follow the open box until the user has chosen a group', async () => {
    open(111);
    expect(chosen()).toEqual([111, []]);
    const [groups] = pendingRequests('context/111/groups?active=true');
    groups.flush({ groups: [group(1), group(2)] });
    await settle();
    recipients.toggle(group(2));
    open(112);
    await settle();
    expect(chosen()).toEqual([111, [2]]);
  });

  it('never include groups of the previous context, even if these load late', async () => {
    const [late] = pendingRequests('context/110/groups?active=true');
    recipients.moveTo({ context: { id: 200, name: '', icon: '', image: '', placetype: 'context' } }, [1]);
    const [groups] = pendingRequests('context/200/groups?active=true');
    groups.flush({ groups: [group(3)] });
    await settle();
    // Group 1 is still wanted, so it would appear if this answer for context 110 replaced the one
    // for context 200.
    late.flush({ groups: [group(1)] });
    await settle();
    expect(chosen()).toEqual([200, []]);
  });

  it('a removed group stays removed, even if the people fail to load', async () => {
    pendingRequests('context/110/groups?active=true')[0].flush({ groups: [group(1), group(2)] });
    await settle();
    recipients.choose([1, 2]);
    const [both] = pendingRequests('groups/members?groups=1%7C2');
    recipients.toggle(group(1));
    const [one] = pendingRequests('groups/members?groups=2');
    // The newer request fails through an `error` in its body before the older one succeeds. The
    // members that arrive last belong to groups 1 and 2 together, so they must not become the
    // answer.
    one.flush({ error: 'Not now' });
    both.flush({ members: [{ idu: 7 }] });
    await settle();
    expect(chosen()).toEqual([110, [2]]);
    expect([recipients.people.answer(), recipients.people.failure()?.error]).toEqual([undefined, 'Not now']);
  });

  it('a group that was deactivated meanwhile is no longer chosen', async () => {
    pendingRequests('context/110/groups?active=true')[0].flush({ groups: [group(1), group(2)] });
    await settle();
    recipients.choose([2, 1]);
    expect(chosen()).toEqual([110, [2, 1]]);
    recipients.refresh();
    // `match` has already taken the first request off the pending ones, so this is the one that
    // `refresh` sent.
    pendingRequests('context/110/groups?active=true')[0].flush({ groups: [group(1)] });
    await settle();
    expect(chosen()).toEqual([110, [1]]);
  });
});
