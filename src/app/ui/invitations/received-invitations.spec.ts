/*
 * Checks that views of received invitations stay consistent when responses arrive late or out of
 * order. The HTTP handler is replaced by one that leaves requests pending, and each test settles
 * them by index in the order it wants to examine. The views share state through injected services,
 * so an answer given in one affects another.
 */
import { ElementRef } from '@angular/core';
import { TestBed } from '@angular/core/testing';

import type { ReceivedInvitation } from '../../../contract/invitations';
import { HttpHandler } from '../../session/http-handler';
import { SessionScope } from '../../session/session-scope';
import { InvSynchronizer } from '../../stores/inv-synchronizer';
import { ReceivedInvitations } from './received-invitations';

const [choir, market] = [{ id: 1 }, { id: 2 }] as ReceivedInvitation[];

interface PendingRequest {
  resolve: (answer: unknown) => void;
  reject: (failure: unknown) => void;
}

/**
 * Loads two invitations. `received` answers them, and `view()` returns another instance, as for a second view of the
 * same list.
 */
async function begin() {
  const lists: PendingRequest[] = [];
  const answers: PendingRequest[] = [];
  // Records the request during the call itself, so `lists[0]` exists as soon as `load()` has
  // returned, without awaiting it.
  const recordIn = (asked: PendingRequest[]) => () =>
    new Promise((resolve, reject) => asked.push({ resolve, reject }));
  TestBed.configureTestingModule({
    providers: [
      { provide: ElementRef, useValue: new ElementRef(document.body) },
      { provide: HttpHandler, useValue: { get: recordIn(lists), post: recordIn(answers) } },
    ],
  });
  const invSynchronizer = TestBed.inject(InvSynchronizer);
  const view = () => TestBed.runInInjectionContext(() => new ReceivedInvitations(() => undefined));
  const first = invSynchronizer.load();
  lists[0].resolve([choir, market]);
  await first;
  return { lists, answers, invSynchronizer, view, received: view() };
}

it('a response from before an invitation was declined does not bring it back', async () => {
  const { lists, answers, invSynchronizer, received } = await begin();
  void invSynchronizer.load();
  const declined = received.decline(choir);
  answers[0].resolve([]);
  await vi.waitFor(() => expect(lists).toHaveLength(3));
  expect(received.items()).toMatchObject([market]);
  lists[1].resolve([choir, market]);
  // The reload after declining fails, so the outdated response with both invitations is the only
  // one that could bring `choir` back.
  lists[2].reject({ error: 'Nothing came back', unanswered: true });
  await declined;
  expect(received.items()).toMatchObject([market]);
});

it('other views on the page are blocked while an answer is sent, until another user signs in', async () => {
  const { answers, view, received } = await begin();
  void received.decline(choir);
  const other = view();
  expect(other.isAnswering(choir)).toBe(true);
  await other.accept(choir);
  expect(answers).toHaveLength(1);
  TestBed.inject(SessionScope).end();
  // This is the second request, `answers[1]`; the late response to `answers[0]`, from the ended
  // session, must not unblock `market`.
  void other.accept(market);
  answers[0].resolve([]);
  // Lets pending promise callbacks run first, otherwise the checks would precede any effect of the
  // late response.
  await new Promise((later) => setTimeout(later));
  expect(answers).toHaveLength(2);
  expect(other.isAnswering(market)).toBe(true);
});
