/*
 * Renders `VnHttpStatus` for each row of a table and checks the role and text of its line. Rows
 * with several flags pin down the order: progress wins over an error, and an error over success.
 */
import { inputBinding } from '@angular/core';
import { TestBed } from '@angular/core/testing';

import { Translations } from '../startup/translations';
import { HttpStatus, VnHttpStatus } from './vn-http-status';

it.each<{ status: HttpStatus; role: string; told: string }>([
  { status: {}, role: 'status', told: '' },
  { status: { progress: true, error: true, message: 'Salvo' }, role: 'status', told: 'Salvo' },
  { status: { error: true, success: true, message: 'Pieno' }, role: 'alert', told: 'Pieno' },
  { status: { error: true }, role: 'alert', told: 'NOTIFICATIONS.ON_ERROR' },
  { status: { success: true, message: 'Ecco' }, role: 'status', told: 'MISC.SUCCESS Ecco' },
])('tells the first that holds: $status', async ({ status, role, told }) => {
  // Returns the keys themselves, so the expected texts contain keys instead of words.
  const translations = { get: (key: string) => key, lang: () => 'it' };
  TestBed.configureTestingModule({ providers: [{ provide: Translations, useValue: translations }] });
  const fixture = TestBed.createComponent(VnHttpStatus, {
    bindings: [inputBinding('httpStatus', () => status)],
  });
  await fixture.whenStable();
  // Also tests the role: if it is wrong, nothing is found and the next line throws.
  const line = fixture.nativeElement.querySelector(`[role=${role}]`);
  // Collapses the whitespace of the template, so that the last row reads as `MISC.SUCCESS Ecco`
  // with one space.
  expect(line.textContent.replace(/\s+/g, ' ').trim()).toBe(told);
});
