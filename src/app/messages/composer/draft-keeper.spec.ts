/*
 * Checks that a stored draft stays with the user who wrote it. Two sign-ins share one window's
 * storage, and the second happens while `Auth` still holds the first user.
 */
import { provideHttpClient } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';

import type { SessionUser } from '../../../contract/session';
import { Auth } from '../../session/auth';
import { keepCachedUser } from '../../session/cached-user';
import { STORED_TOKEN } from '../../session/session-interceptor';
import { DraftKeeper, MessageDraft } from './draft-keeper';

it('what somebody writes is not offered to the next one who signs in, in this window or beside it', () => {
  TestBed.configureTestingModule({ providers: [provideHttpClient()] });
  // `exp` counts seconds, hence the division; the token is valid for one more minute.
  const ends = btoa(JSON.stringify({ exp: Date.now() / 1000 + 60 }));
  const signIn = (name: string) => {
    const token = `head.${ends}.the-seal-of-${name}`;
    keepCachedUser({ authToken: [token] } as SessionUser);
    localStorage.setItem(STORED_TOKEN, token);
  };
  signIn('anna');
  TestBed.inject(Auth).restore();
  const draftKeeper = TestBed.inject(DraftKeeper);
  const draft: MessageDraft = {
    content: 'A surprise for Bruno',
    sendEmail: '',
    recipients: { from: 1, destination: {}, groups: [] },
  };
  draftKeeper.keep(draft);
  expect(draftKeeper.read()).toMatchObject(draft);

  // This changes storage alone. The order matters: the draft is kept again before `restore()` lets
  // `Auth` notice the new user.
  signIn('bruno');
  // Her window closes now, and keeps what stands in it.
  draftKeeper.keep(draft);
  TestBed.inject(Auth).restore();
  expect(draftKeeper.read()).toBeUndefined();
});
