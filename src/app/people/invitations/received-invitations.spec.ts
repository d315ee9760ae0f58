import { ElementRef } from '@angular/core';
import { TestBed } from '@angular/core/testing';

import type { ReceivedInvitation } from '../../../contract/invitations';
import { HttpHandler } from '../../session/http-handler';
import { InvSynchronizer } from '../../stores/inv-synchronizer';
import { ReceivedInvitations } from './received-invitations';

const [choir, market] = [{ id: 1 }, { id: 2 }] as ReceivedInvitation[];

interface PendingRequest {
  resolve: (answer: unknown) => void;
  reject: (failure: unknown) => void;
}

/**
 * Loads two invitations, and returns a `ReceivedInvitations` with them as `received`. `createReceived` creates another
 * instance, as a second component on the page would.
 */
async function begin() {
  const listRequests: PendingRequest[] = [];
  const answerRequests: PendingRequest[] = [];
  const recordIn = (asked: PendingRequest[]) => () =>
    new Promise((resolve, reject) => asked.push({ resolve, reject }));
  TestBed.configureTestingModule({
    providers: [
      { provide: ElementRef, useValue: new ElementRef(document.body) },
      { provide: HttpHandler, useValue: { get: recordIn(listRequests), post: recordIn(answerRequests) } },
    ],
  });
  const invSynchronizer = TestBed.inject(InvSynchronizer);
  const createReceived = () => TestBed.runInInjectionContext(() => new ReceivedInvitations(() => undefined));
  const first = invSynchronizer.load();
  listRequests[0].resolve([choir, market]);
  await first;
  return { listRequests, answerRequests, invSynchronizer, createReceived, received: createReceived() };
}

it('a response from before an invitation was declined does not bring it back', async () => {
  const { listRequests, answerRequests, invSynchronizer, received } = await begin();
  void invSynchronizer.load();
  const declined = received.decline(choir);
  answerRequests[0].resolve([]);
  await vi.waitFor(() => expect(listRequests).toHaveLength(3));
  expect(received.items()).toMatchObject([market]);
  listRequests[1].resolve([choir, market]);
  listRequests[2].reject({ error: 'Nothing came back', unanswered: true });
  await declined;
  expect(received.items()).toMatchObject([market]);
});

it('other views on the page are blocked while an answer is sent', async () => {
  const { answerRequests, createReceived, received } = await begin();
  void received.decline(choir);
  const other = createReceived();
  expect(other.isAnswering(choir)).toBe(true);
  await other.accept(choir);
  expect(answerRequests).toHaveLength(1);
  answerRequests[0].resolve([]);
  await vi.waitFor(() => expect(other.areBusy()).toBe(false));
  void other.accept(market);
  expect(answerRequests).toHaveLength(2);
});

it('an accepted invitation disappears although the new Oxel could not be loaded', async () => {
  const { answerRequests, received } = await begin();
  void received.accept(choir);
  answerRequests[0].resolve([]);
  await vi.waitFor(() => expect(answerRequests).toHaveLength(2));
  answerRequests[1].reject({ error: 'Nothing came back', unanswered: true });
  await vi.waitFor(() => expect(received.items()).toMatchObject([market]));
});
