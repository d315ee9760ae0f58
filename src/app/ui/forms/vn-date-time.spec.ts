/*
 * Drives the date field through its rendered controls, mostly with Italian texts. Every test
 * starts from the same `min` and value, types or clicks, waits for the rendering, and then
 * compares the texts, the error or `value`. Typed text changes `value` at once, while formatting
 * and errors wait for blur or Enter, which is why `type` takes further events.
 */
import { ComponentFixture, TestBed } from '@angular/core/testing';

import { readTime } from '../../core/dates';
import { Translations } from '../../startup/translations';
import { VnDateTime } from './vn-date-time';

let fixture: ComponentFixture<VnDateTime>;

beforeEach(async () => {
  fixture = TestBed.createComponent(VnDateTime);
  fixture.componentRef.setInput('label', 'Inizio');
  // The minimum is at noon, so that even a time on the first allowed day can be too early. It also
  // settles the year of a day typed without one, whatever the current date: 5/7 becomes July 5,
  // 2026.
  fixture.componentRef.setInput('min', readTime('2026-03-09 12:00:00'));
  fixture.componentRef.setInput('value', readTime('2026-03-09 14:30:42'));
  await fixture.whenStable();
});

const texts = () => [...fixture.nativeElement.querySelectorAll('input')].map(({ value }) => value);
const notice = () => fixture.nativeElement.querySelector('[role=alert]')?.textContent;

/**
 * Index 0 is the day, 1 the time. Without "blur" among the events, the user counts as still
 * typing.
 */
async function type(index: number, text: string, ...events: string[]): Promise<void> {
  const input: HTMLInputElement = fixture.nativeElement.querySelectorAll('input')[index];
  input.value = text;
  ['input', ...events].forEach((name) => input.dispatchEvent(new Event(name)));
  await fixture.whenStable();
}

it('keeps the text while the user types, and formats it on blur', async () => {
  await type(0, '5/7');
  expect(texts()).toEqual(['5/7', '14:30']);
  await type(1, '9');
  expect(fixture.componentInstance.value()).toEqual(readTime('2026-07-05 09:00:00'));
  await type(1, '930', 'blur');
  expect(texts()).toEqual(['05 luglio 2026', '09:30']);
  // An incomplete day makes `value` undefined, so `settle` has no date to format and leaves the
  // text for the user to correct.
  await type(0, '5/', 'blur');
  expect(fixture.componentInstance.value()).toBeUndefined();
  expect(texts()).toEqual(['5/', '09:30']);
});

it('shows a value that is set from outside, in the language of the client', async () => {
  await TestBed.inject(Translations).use('en');
  fixture.componentRef.setInput('value', readTime('2026-12-24 20:00:00'));
  await fixture.whenStable();
  // `\s` also matches the narrow no-break space that some versions of `Intl` put before PM.
  expect(texts()).toEqual(['24 December 2026', expect.stringMatching(/^8:00\sPM$/)]);
  fixture.componentRef.setInput('value', undefined);
  await fixture.whenStable();
  expect(texts()).toEqual(['', '']);
});

it('shows an error for a date before the minimum, but not during typing', async () => {
  await type(1, '1');
  expect(notice()).toBeUndefined();
  await type(1, '11', 'blur');
  expect(notice()).toContain('09 marzo 2026');
  // Noon is exactly the minimum, and only a value before it is early.
  await type(1, '12', 'blur');
  expect(notice()).toBeUndefined();
});

// 31/2 is no date at all, while 5/3/2026 is a date, but before the minimum.
it.each([
  ['31/2', 'Inserisci una data'],
  ['5/3/2026', 'Non prima del 09 marzo 2026'],
])('shows the error for %s when Enter is pressed', async (typed, told) => {
  await type(0, typed);
  expect(fixture.nativeElement.textContent).not.toContain(told);
  const input: HTMLInputElement = fixture.nativeElement.querySelector('input');
  input.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter' }));
  await fixture.whenStable();
  expect(fixture.nativeElement.textContent).toContain(told);
  await type(0, '10/3/2026');
  expect(fixture.nativeElement.textContent).not.toContain(told);
});

it('has a date at midnight if there is no field for the time', async () => {
  fixture.componentRef.setInput('dayOnly', true);
  await type(0, '24/12/2026', 'blur');
  expect(texts()).toEqual(['24 dicembre 2026']);
  expect(fixture.componentInstance.value()).toEqual(readTime('2026-12-24 00:00:00'));
});

it('reads a day without a year as its last occurrence if the date is in the past', async () => {
  const now = new Date();
  const day = (days: number) => new Date(now.getFullYear(), now.getMonth(), now.getDate() + days);
  fixture.componentRef.setInput('dayOnly', true);
  fixture.componentRef.setInput('past', true);
  // `min` would take precedence over `past` when the year is worked out.
  fixture.componentRef.setInput('min', undefined);
  // If today is May 10, 2026, then 10/5 means today, but 11/5 means May 11, 2025.
  for (const [typed, meant] of [
    [day(0), day(0)],
    [day(1), new Date(day(1).setFullYear(day(1).getFullYear() - 1))],
  ]) {
    await type(0, `${typed.getDate()}/${typed.getMonth() + 1}`, 'blur');
    expect(fixture.componentInstance.value()).toEqual(meant);
  }
  fixture.componentRef.setInput('min', readTime('2020-03-09'));
  await type(0, '5/7', 'blur');
  expect(fixture.componentInstance.value()).toEqual(readTime('2020-07-05'));
});

it('selects the current time in the list, so that every other one can be chosen', async () => {
  const list: HTMLSelectElement = fixture.nativeElement.querySelector('select');
  // 14:10 is no half hour, so the list gets an extra entry for it. If the list stayed on another
  // time, picking that one would fire no change event.
  await type(1, '14:10', 'blur');
  list.value = '14:30';
  list.dispatchEvent(new Event('change'));
  await fixture.whenStable();
  expect(list.value).toBe('14:30');
  await type(1, '', 'blur');
  expect(list.value).toBe('');
});

it('lets the user pick a day of long ago by its year', async () => {
  fixture.componentRef.setInput('min', undefined);
  fixture.componentRef.setInput('dayOnly', true);
  await fixture.whenStable();
  const earlier = 'Anni precedenti';
  // Material shows 24 years at a time. Two steps back from 2016–2039, the page with 2026, lead to
  // 1968–1991, which has 1985.
  for (const name of ['Apri il calendario', 'Scegli mese e anno', earlier, earlier, '1985', 'FEB', '28']) {
    const isMeant = (button: HTMLElement) =>
      [button.getAttribute('aria-label'), button.textContent.trim()].includes(name);
    const find = () => [...document.querySelectorAll('button')].find(isMeant);
    // The calendar is lazy-loaded, which can take a while on a busy machine.
    (await vi.waitUntil(find, { timeout: 15_000 })).click();
    await fixture.whenStable();
  }
  expect(fixture.componentInstance.value()).toEqual(readTime('1985-02-28 00:00:00'));
  expect(texts()).toEqual(['28 febbraio 1985']);
  expect(document.querySelector('[role=dialog]')).toBeNull();
}, 20_000);

it('shows the chosen day again when the calendar is reopened immediately', async () => {
  const opener: HTMLElement = fixture.nativeElement.querySelector('[aria-haspopup=dialog]');
  // The space before the 9 excludes the 19th and the 29th.
  const chosen = () => document.querySelector('[aria-label$=" 9 marzo 2026"]');
  opener.click();
  const next = await vi.waitUntil(
    () => document.querySelector<HTMLElement>('[aria-label="Mese successivo"]'),
    { timeout: 4000 },
  );
  next.click();
  await fixture.whenStable();
  expect(chosen()).toBeNull();
  const escape = new KeyboardEvent('keydown', { key: 'Escape', bubbles: true });
  document.querySelector('[role=dialog]')?.dispatchEvent(escape);
  // Nothing is awaited between closing and reopening: `close` has to remove the old calendar
  // itself, or April would still be on view.
  opener.click();
  await fixture.whenStable();
  expect(chosen()).not.toBeNull();
});
