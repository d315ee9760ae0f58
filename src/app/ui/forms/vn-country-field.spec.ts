/*
 * Checks the list of countries by itself, then the field that shows it. A country has a `title` in
 * the client's language, which the user sees, and a `name` that is stored and doesn't follow the
 * language. The list loads asynchronously, so the field tests poll the select until it has what
 * they need.
 */
import { ComponentFixture, TestBed } from '@angular/core/testing';

import { Translations } from '../../startup/translations';
import { loadCountries } from './countries';
import { VnCountryField } from './vn-country-field';

it.each([
  ['it', 'DE', 'Germania', 'Germany'],
  ['it', 'TW', 'Taiwan', 'Taiwan, Province of China'],
  ['en', 'CN', 'China', "People's Republic of China"],
  ['en', 'CG', 'Republic of the Congo', 'Republic of the Congo'],
  ['en', 'GB', 'United Kingdom', 'United Kingdom'],
] as const)('lists in "%s" the country %s as %s, and keeps it as %s', async (lang, code, title, name) => {
  expect(await loadCountries(lang)).toContainEqual({ code, title, name });
});

describe('the country field', () => {
  let fixture: ComponentFixture<VnCountryField>;

  const list = (): HTMLSelectElement => fixture.nativeElement.querySelector('select');
  const shown = () => list().selectedOptions[0]?.text;
  // The list of countries has to load first.
  const shows = (title: string) => vi.waitUntil(() => shown() === title, { timeout: 4000 });

  beforeEach(async () => {
    await TestBed.inject(Translations).use('it');
    fixture = TestBed.createComponent(VnCountryField);
    fixture.componentRef.setInput('label', 'Paese');
  });

  it('keeps the choice when the language changes, and sorts by the new names', async () => {
    fixture.componentRef.setInput('country', { code: 'DE', name: 'Germany' });
    await shows('Germania');
    await TestBed.inject(Translations).use('en');
    await shows('Germany');
    const titles = [...list().options].map(({ text }) => text);
    // By character codes, "Å" would come after "Z". The list needs the order of a dictionary,
    // where "Åla" precedes "Alb".
    expect(titles.indexOf('Åland Islands')).toBeLessThan(titles.indexOf('Albania'));
    expect(titles.indexOf('Spain')).toBeGreaterThan(titles.indexOf('Germany'));
  });

  it('selects a stored country that has only a name', async () => {
    // The empty code matches no entry, so the country is found by comparing "Greece" with the
    // stored names, not with the Italian titles.
    fixture.componentRef.setInput('country', { code: '', name: 'Greece' });
    await shows('Grecia');
  });

  it.each(['input', 'change'])('accepts an autofilled country that is reported by "%s"', async (event) => {
    // A select can't take a value without a matching option, so GR has to be in the list first.
    await vi.waitUntil(() => list().options.length > 200, { timeout: 4000 });
    list().value = 'GR';
    list().dispatchEvent(new Event(event));
    expect(fixture.componentInstance.country()).toEqual({ code: 'GR', name: 'Greece' });
  });
});
