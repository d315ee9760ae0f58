import { TestBed } from '@angular/core/testing';

import { Translations } from '../startup/translations';
import { ToastService } from './toast-service';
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
    tell: (toaster: ToasterService) => toaster.failed('Cucina della famiglia Rossi', reason),
    shown: `Cucina della famigli...: ${reason}`,
  },
])('shortens long toasts, but never the reason of a failure: $shown', ({ tell, shown }) => {
  TestBed.configureTestingModule({ providers: [{ provide: Translations, useValue: {} }] });
  const toaster = TestBed.inject(ToasterService);
  tell(toaster);
  expect(toaster.toasts().map(({ text }) => text)).toEqual([shown]);
});

it('shows only the latest message of other users', () => {
  TestBed.configureTestingModule({ providers: [{ provide: Translations, useValue: {} }] });
  const toaster = TestBed.inject(ToasterService);
  toaster.success('Salvato');
  toaster.news('Bruno', 'Uno');
  toaster.news('Bruno', 'Due');
  expect(toaster.toasts().map(({ text }) => text)).toEqual(['Salvato', 'Due']);
});

it('a toast at the top disappears after five seconds, or when its caller closes it', () => {
  Object.assign(HTMLElement.prototype, { togglePopover: vi.fn() });
  vi.useFakeTimers();
  TestBed.configureTestingModule({
    providers: [{ provide: Translations, useValue: { get: (key: string) => key } }],
  });
  const toastService = TestBed.inject(ToastService);
  const [first, second] = ['Uno', 'Due'].map((text) => toastService.show({ type: 'success', text }));
  first.close();
  expect([first.isVisible(), second.isVisible()]).toEqual([false, true]);
  vi.advanceTimersByTime(4999);
  expect(second.isVisible()).toBe(true);
  vi.advanceTimersByTime(1);
  expect(second.isVisible()).toBe(false);
  vi.useRealTimers();
});
