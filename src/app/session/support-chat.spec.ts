/*
 * Takes the chat through a user without a chat identity, one who has it, and the end of the
 * session. A mock stands in for the widget's global function; it has to be there before `boot`,
 * which would otherwise add the script to the page.
 */
import { TestBed } from '@angular/core/testing';

import type { SessionUser } from '../../contract/session';
import { ENVIRONMENT_GLOBALS, readSettings } from '../startup/environment-globals';
import { SessionEvents } from './session-events';
import { SupportChat } from './support-chat';

const user = { name: 'Anna', surname: 'Ferri', uid: 'anna', language: { value: 'it' } } as SessionUser;

it('starts the chat only for users with a chat identity, and stops it when the session ends', () => {
  const settings = { ...readSettings(), INTERCOM_CODE: 'abcd1234', GO_UP_TOUR: { it: '77' } };
  TestBed.configureTestingModule({ providers: [{ provide: ENVIRONMENT_GLOBALS, useValue: settings }] });
  const widget = vi.fn();
  window.Intercom = widget;
  const chat = TestBed.inject(SupportChat);

  chat.boot(user);
  expect(widget).not.toHaveBeenCalled();
  expect(chat.goUpTour()).toBeUndefined();

  const intercom_metadata = ['en', 'it'].map((lang) => ({
    key: `vn_oxel_tour_${lang}`,
    value: `tour-${lang}`,
  }));
  chat.boot({ ...user, intercom_id: 'hash', intercom_metadata });
  expect(chat.goUpTour()).toBe('77');
  TestBed.inject(SessionEvents).broadcast('ended');
  expect(chat.goUpTour()).toBeUndefined();
  // `boot` sends a shutdown before it boots, and the end of the session sends the other one. The
  // call at index 1 is therefore the boot itself.
  expect(widget.mock.calls.map(([command]) => command)).toEqual(['shutdown', 'boot', 'shutdown']);
  expect(widget.mock.calls[1][1]).toMatchObject({
    app_id: 'abcd1234',
    name: 'Anna Ferri',
    user_hash: 'hash',
  });
  // The user's language `it` selects the entry `vn_oxel_tour_it`, not the first one in the list.
  expect(localStorage.getItem('intercom_oxel_tour_code')).toBe('tour-it');
});
