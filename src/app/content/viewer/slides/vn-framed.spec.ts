import { provideHttpClient } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';

import { ENVIRONMENT_GLOBALS, readSettings } from '../../../startup/environment-globals';
import { VnFramed } from './vn-framed';

it.each([
  ['https://viewer.example/?of={address}&small', 'https://viewer.example/?of=a%26b&small'],
  ['https://viewer.example/', undefined],
  ['', undefined],
])('frames a viewer that can be told what to show, and no other: %s', async (viewer, framed) => {
  const settings = { ...readSettings(), DOCUMENT_VIEWER: viewer };
  TestBed.configureTestingModule({
    providers: [provideHttpClient(), { provide: ENVIRONMENT_GLOBALS, useValue: settings }],
  });
  const fixture = TestBed.createComponent(VnFramed);
  const inputs = { viewer: 'DOCUMENT_VIEWER', value: 'a&b', name: 'a', item: { type: 'internal', id: 1 } };
  Object.entries(inputs).forEach(([name, value]) => fixture.componentRef.setInput(name, value));
  await fixture.whenStable();

  const page: HTMLElement = fixture.nativeElement;
  expect(page.querySelector('iframe')?.src).toBe(framed);
  expect(page.querySelector('vn-no-preview button') === null).toBe(framed !== undefined);
});
