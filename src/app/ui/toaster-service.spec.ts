/*
 * Checks the texts that `ToasterService` keeps in its `toasts` signal, both their shortening and
 * their replacement. Each test reads the signal right after the calls, before the timer that
 * removes toasts can fire.
 */
import { TestBed } from '@angular/core/testing';

import { Translations } from '../startup/translations';
import { ToasterService } from './toaster-service';

const reason = 'Il contesto non è stato spostato: chi lo ospitava lo ha appena eliminato.';

it.each([
  { tell: (toaster: ToasterService) => toaster.error('x'.repeat(70)), shown: 'x'.repeat(70) },
  { tell: (toaster: ToasterService) => toaster.error('x'.repeat(71)), shown: `${'x'.repeat(70)}...` },
  {
    tell: (toaster: ToasterService) => toaster.failed('Cucina della famiglia Rossi', 'Non ora'),
    shown: 'Cucina della famiglia Rossi: Non ora',
  },
  {
    // The reason has 73 characters, so 70 - 73 is negative and the minimum of 20 applies to the
    // name: "Cucina della famigli" is kept, followed by dots.
    tell: (toaster: ToasterService) => toaster.failed('Cucina della famiglia Rossi', reason),
    shown: `Cucina della famigli...: ${reason}`,
  },
])('shortens long toasts, but never the reason of a failure: $shown', ({ tell, shown }) => {
  // An empty object is enough, since only `done` reads translations and no test here calls it.
  TestBed.configureTestingModule({ providers: [{ provide: Translations, useValue: {} }] });
  const toaster = TestBed.inject(ToasterService);
  tell(toaster);
  expect(toaster.toasts().map(({ text }) => text)).toEqual([shown]);
});

// `news` removes toasts that have a title. "Salvato" has none, so it stays.
it('shows only the latest message of other users', () => {
  TestBed.configureTestingModule({ providers: [{ provide: Translations, useValue: {} }] });
  const toaster = TestBed.inject(ToasterService);
  toaster.success('Salvato');
  toaster.news('Bruno', 'Uno');
  toaster.news('Bruno', 'Due');
  expect(toaster.toasts().map(({ text }) => text)).toEqual(['Salvato', 'Due']);
});
