/*
 * Renders `VnFramed` with different viewer settings and checks whether a frame or the replacement
 * without preview appears.
 */
import { provideHttpClient } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';

import { ENVIRONMENT_GLOBALS, readSettings } from '../../../startup/environment-globals';
import { VnFramed } from './vn-framed';

it.each([
  [
    'https://viewer.example/?of={address}&small',
    'https://viewer.example/?of=https%3A%2F%2Ffiles.example%2Fa%26b&small',
  ],
  ['https://viewer.example/', undefined],
  ['', undefined],
])('opens a viewer only if its URL has a placeholder for the item: %s', async (viewer, framed) => {
  // Changes one setting in a copy and keeps the others.
  const settings = { ...readSettings(), DOCUMENT_VIEWER: viewer };
  TestBed.configureTestingModule({
    providers: [provideHttpClient(), { provide: ENVIRONMENT_GLOBALS, useValue: settings }],
  });
  const fixture = TestBed.createComponent(VnFramed);
  // The `&` has to arrive as `%26`, or the viewer would take `b` for a parameter of its own.
  const item = { type: 'internal', id: 1, preview_url: 'https://files.example/a&b' };
  fixture.componentRef.setInput('item', item);
  await fixture.whenStable();

  const page: HTMLElement = fixture.nativeElement;
  expect(page.querySelector('iframe')?.src).toBe(framed);
  // The button must be there exactly when the frame isn't.
  expect(page.querySelector('vn-no-preview button') === null).toBe(framed !== undefined);
});
