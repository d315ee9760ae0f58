/*
 * Checks that closing one toast leaves the other in place, and that the other expires on time.
 */
import { TestBed } from '@angular/core/testing';

import { Translations } from '../../startup/translations';
import { ToastService } from './toast-service';

it('a toast at the top disappears after five seconds, or when its caller closes it', () => {
  // Stubbed, so that the test doesn't depend on a DOM with the popover API.
  Object.assign(HTMLElement.prototype, { togglePopover: vi.fn() });
  // Has to come before `show`, or the toasts would start real timers.
  vi.useFakeTimers();
  TestBed.configureTestingModule({
    providers: [{ provide: Translations, useValue: { get: (key: string) => key } }],
  });
  const toastService = TestBed.inject(ToastService);
  const [first, second] = ['Uno', 'Due'].map((text) => toastService.show({ type: 'success', text }));
  first.close();
  expect([first.isVisible(), second.isVisible()]).toEqual([false, true]);
  // One millisecond short of the 5000 after which the toast has to go.
  vi.advanceTimersByTime(4999);
  expect(second.isVisible()).toBe(true);
  vi.advanceTimersByTime(1);
  expect(second.isVisible()).toBe(false);
  vi.useRealTimers();
});
