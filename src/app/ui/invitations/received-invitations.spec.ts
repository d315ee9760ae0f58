import { ElementRef } from '@angular/core';
import { TestBed } from '@angular/core/testing';

import type { ReceivedInvitation } from '../../../contract/invitations';
import { InvSynchronizer } from '../../stores/inv-synchronizer';
import { InvitationAnswers } from '../../stores/invitation-answers';
import { PlcsExplSrv } from '../../stores/plcs-expl-srv';
import { ReceivedInvitations } from './received-invitations';

const [choir, market] = [{ id: 1 }, { id: 2 }] as ReceivedInvitation[];

it('what was on its way before an invitation was declined does not bring it back', async () => {
  const lists: {
    resolve: (invitations: ReceivedInvitation[]) => void;
    reject: (failure: unknown) => void;
  }[] = [];
  const getInvitations = () => new Promise((resolve, reject) => lists.push({ resolve, reject }));
  TestBed.configureTestingModule({
    providers: [
      { provide: ElementRef, useValue: new ElementRef(document.body) },
      { provide: InvitationAnswers, useValue: { decline: () => Promise.resolve() } },
      { provide: PlcsExplSrv, useValue: { getInvitations } },
    ],
  });
  const invSynchronizer = TestBed.inject(InvSynchronizer);
  const received = TestBed.runInInjectionContext(() => new ReceivedInvitations(() => undefined));
  const first = invSynchronizer.load();
  lists[0].resolve([choir, market]);
  await first;

  void invSynchronizer.load();
  const declined = received.decline(choir);
  await new Promise((later) => setTimeout(later));
  expect(received.items()).toEqual([market]);
  lists[1].resolve([choir, market]);
  await vi.waitFor(() => expect(lists).toHaveLength(3));
  lists[2].reject({ error: 'Nothing came back', unanswered: true });
  await declined;
  expect(received.items()).toEqual([market]);
});
