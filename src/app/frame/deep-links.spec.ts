/*
 * Runs DeepLinks against a table of addresses, with a fake StateRouter and a fake window.open.
 * Each case sends one address as a document event and compares the calls that both fakes received.
 * A row without went or opened expects no call of that kind, so the last two rows require that
 * nothing happens at all.
 */
import { TestBed } from '@angular/core/testing';

import { StateRouter } from '../session/state-router';
import { DeepLinks } from './deep-links';

const CLIENT = 'https://client.example/app/';

it.each([
  { address: `${CLIENT}context/42/home`, went: ['vontrelApp.context', { type: 'context', uid: '42' }] },
  {
    address: `${CLIENT}context/42?message=true`,
    went: ['vontrelApp.context', { type: 'context', uid: '42' }],
  },
  { address: `${CLIENT}foo/bar`, went: ['vontrelApp', {}] },
  { address: `${CLIENT}settings/profile`, opened: `${CLIENT}settings/profile` },
  { address: `${CLIENT}context`, opened: `${CLIENT}context` },
  { address: 'https://elsewhere.example/page/1', opened: 'https://elsewhere.example/page/1' },
  { address: 'javascript:alert(1)/app/settings/profile' },
  { address: 'no address' },
])('$address leads to $went$opened', ({ address, went, opened }) => {
  const go = vi.fn();
  const open = vi.spyOn(window, 'open').mockReturnValue(null);
  TestBed.configureTestingModule({ providers: [{ provide: StateRouter, useValue: { go } }] });
  // Creating the service attaches its listener, so this has to come before the event is
  // dispatched.
  TestBed.inject(DeepLinks);

  document.dispatchEvent(new CustomEvent('CUSTOM_EVENT_DEEPLINK', { detail: address }));

  expect(go.mock.calls).toEqual(went ? [went] : []);
  expect(open.mock.calls).toEqual(opened ? [[opened, '_system', 'location=yes']] : []);
  open.mockRestore();
});
