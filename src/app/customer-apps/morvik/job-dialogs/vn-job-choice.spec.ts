/*
 * Follows one choice in a select through three states: options still loading, options that contain
 * it, and options that don't.
 */
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';

import { Translations } from '../../../startup/translations';
import { Choice, VnJobChoice } from './vn-job-choice';

it('accepts a restored choice before the options have loaded, and a removed one only until then', async () => {
  const answer = signal<Choice[] | undefined>(undefined);
  // An undefined answer counts as loading, so setting the signal ends the loading as well.
  const from = { answer, underWay: () => !answer(), failure: () => undefined };
  await TestBed.inject(Translations).use('it');
  const fixture = TestBed.createComponent(VnJobChoice);
  for (const [name, value] of Object.entries({ label: 'Operatori', from, own: { id: '' }, chosen: '125' })) {
    fixture.componentRef.setInput(name, value);
  }
  const select: HTMLSelectElement = fixture.nativeElement.querySelector('select');
  const state = async () => {
    // Lets the rendering catch up with the signal before the element is read.
    await fixture.whenStable();
    return [select.value, select.selectedOptions[0]?.text, select.checkValidity()];
  };
  expect(await state()).toEqual(['125', expect.stringMatching(/caricamento/i), true]);
  answer.set([{ id: '125', name: 'Youssef Amrani' }]);
  expect(await state()).toEqual(['125', 'Youssef Amrani', true]);
  // The chosen id stays "125", but no option has it any more, so the select must turn empty and
  // invalid.
  answer.set([{ id: '7', name: 'Sara Bonetti' }]);
  expect(await state()).toEqual(['', '', false]);
});
