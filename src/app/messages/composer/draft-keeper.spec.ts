import { provideHttpClient } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';

import { STORED_TOKEN } from '../../session/session-interceptor';
import { DraftKeeper } from './draft-keeper';

it('a draft comes back in its own session only, which may have ended in another window', () => {
  TestBed.configureTestingModule({ providers: [provideHttpClient()] });
  const draftKeeper = TestBed.inject(DraftKeeper);
  const draft = {
    content: 'For Bruno alone',
    sendEmail: '',
    recipients: { from: 1, destination: {}, groups: [] },
  } as const;
  localStorage.setItem(STORED_TOKEN, 'header.payload.the-seal-of-anna');
  draftKeeper.keep(draft);
  expect(draftKeeper.read()).toMatchObject(draft);
  localStorage.setItem(STORED_TOKEN, 'header.payload.the-seal-of-carla');
  expect(draftKeeper.read()).toBeUndefined();
});
