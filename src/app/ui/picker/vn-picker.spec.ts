/*
 * Exercises `VnPicker` through the DOM, as a user would: text goes into its textarea, keys and
 * clicks follow, and the rendered options and the `picked` model are checked. `beforeEach` builds
 * a new picker with a fixed list of shops, and single tests replace inputs such as `from` or
 * `read`. Several tests hold back a render or a response on purpose, so there the order of typing,
 * Enter and awaiting is what is being tested.
 */
import { ComponentFixture, TestBed } from '@angular/core/testing';
import { Subject, firstValueFrom } from 'rxjs';

import { Translations } from '../../startup/translations';
import { VnPicker } from './vn-picker';

interface Shop {
  readonly id: number;
  readonly title: string;
}

const shops = ['Bar Roma', 'Libreria Nuova', 'Nuovo Bar', 'Roma Nord'].map((title, id) => ({ id, title }));

let fixture: ComponentFixture<VnPicker<Shop>>;

beforeEach(async () => {
  // The tests compare Italian error texts, so the language must be loaded before the component
  // renders.
  await TestBed.inject(Translations).use('it');
  fixture = TestBed.createComponent<VnPicker<Shop>>(VnPicker);
  fixture.componentRef.setInput('label', 'Negozi');
  fixture.componentRef.setInput('shown', ({ id, title }: Shop) => ({ id, name: title }));
  fixture.componentRef.setInput('from', shops);
  fixture.componentRef.setInput('picked', []);
  await fixture.whenStable();
});

const area = (): HTMLTextAreaElement => fixture.nativeElement.querySelector('textarea');
/**
 * Searches the whole document, because Material renders the suggestions in an overlay outside the
 * component's element.
 */
const options = () => [...document.querySelectorAll<HTMLElement>('mat-option')];
const offered = () => options().map(({ textContent }) => textContent.trim());
const picked = () => fixture.componentInstance.picked().map(({ title }) => title);

/**
 * Replaces the whole text rather than appending. Everything up to `whenStable` runs synchronously,
 * so a caller that doesn't await it gets the new text before it is rendered.
 */
async function type(text: string): Promise<void> {
  area().focus();
  area().value = text;
  area().dispatchEvent(new Event('input'));
  await fixture.whenStable();
}

async function pick(text: string, place = 0): Promise<void> {
  await type(text);
  options()[place].click();
  await fixture.whenStable();
}

it('suggests items that contain all words in any order, but none that is selected already', async () => {
  // Focus alone must not open the suggestions, as `VnOffer` overrides `_handleFocus`.
  area().focus();
  await fixture.whenStable();
  expect(offered()).toEqual([]);
  await type('roma BAR');
  expect(offered()).toEqual(['Bar Roma']);
  await pick('bar');
  expect(picked()).toEqual(['Bar Roma']);
  expect(area().value).toBe('');
  await type('bar');
  expect(offered()).toEqual(['Nuovo Bar']);
  await type('cinema');
  expect(offered()).toEqual([expect.stringContaining('cinema')]);
});

it('offers first what the user most likely means', async () => {
  // For "ann", Bruni's name starts with it (rank 1), both Rossi have a word that does (2), Verdi
  // only in the address (3), and Arianna just contains the letters (4). Equal ranks keep the order
  // of this list.
  const people = [
    ['Agazzi Alice', 'alice@gallo.example'],
    ['Arianna Neri', 'ari@neri.example'],
    ['Rossi Annalisa', 'lisa@rossi.example'],
    ['Verdi Ugo', 'anna@verdi.example'],
    ['Agazzi Gaia', 'gaia@agazzi.example'],
    ['Rossi Anna', 'anna@rossi.example'],
    ['Anna Bruni', 'bruni@anna.example'],
  ];
  fixture.componentRef.setInput('from', people);
  fixture.componentRef.setInput('shown', ([name, detail]: string[]) => ({ id: detail, name, detail }));
  const first: Record<string, string[]> = {
    'agazzi ga': ['Agazzi Gaia', 'Agazzi Alice'],
    ann: ['Anna Bruni', 'Rossi Annalisa', 'Rossi Anna', 'Verdi Ugo', 'Arianna Neri'],
    'Anna Rossi': ['Rossi Anna', 'Rossi Annalisa'],
    'anna@rossi': ['Rossi Anna'],
  };
  for (const [text, names] of Object.entries(first)) {
    await type(text);
    expect(options().map((option) => option.querySelector('.row > span')?.textContent.trim())).toEqual(names);
  }
  // In the second round, Enter comes while the options for "agazzi" are still displayed, where
  // Alice is first. Gaia must be selected all the same.
  for (const isRendered of [true, false]) {
    // Without this, Gaia would still be selected from the first round and no longer be suggested.
    fixture.componentRef.setInput('picked', []);
    await type('agazzi');
    const typing = type('agazzi ga');
    await (isRendered && typing);
    area().dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter' }));
    expect(fixture.componentInstance.picked()).toEqual([people[4]]);
    await typing;
  }
});

it('renders the visible suggestions first, and the others after an arrow key', async () => {
  const many = Array.from({ length: 30 }, (_, id) => ({ id, title: `Bar ${id}` }));
  fixture.componentRef.setInput('from', many);
  await type('bar');
  expect(offered()).toEqual(many.slice(0, 6).map(({ title }) => title));
  // `VnOffer` checks `key`, but the key manager of the library reads `keyCode`, so the event needs
  // both.
  area().dispatchEvent(new KeyboardEvent('keydown', { key: 'ArrowDown', keyCode: 40 }));
  await fixture.whenStable();
  expect(offered()).toHaveLength(30);
  // Wait until the arrow key has moved from the first option to the second. `VnOffer` handles the key with a short
  // delay, after the other options were rendered.
  await new Promise((done) => setTimeout(done, 20));
  area().dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter' }));
  expect(picked()).toEqual(['Bar 1']);
});

it('selects the first match with Enter, even before the typed text is rendered', async () => {
  await type('bar');
  // Deliberately not awaited: the active option still belongs to "bar" when Enter arrives.
  void type('nor');
  area().dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter' }));
  await fixture.whenStable();
  expect(picked()).toEqual(['Roma Nord']);
});

it('is invalid and shows an error while its text matches no selection', async () => {
  // The text matches the suggestion "Bar Roma", but leaving the field selects nothing, so the text
  // remains as an error.
  await type('Bar R');
  area().blur();
  await fixture.whenStable();
  expect(area().checkValidity()).toBe(false);
  expect(fixture.nativeElement.textContent).toContain("Scegli una voce dall'elenco");
  await type('');
  expect(area().checkValidity()).toBe(true);
});

it('replaces the selected item if only one is allowed', async () => {
  fixture.componentRef.setInput('single', true);
  fixture.componentRef.setInput('required', true);
  await fixture.whenStable();
  expect(area().checkValidity()).toBe(false);
  await pick('bar');
  await pick('nord');
  expect(picked()).toEqual(['Roma Nord']);
  expect(area().checkValidity()).toBe(true);
});

it('adds each item of free text once, and leaves the text that it can not read', async () => {
  // Accepts only titles that end with "!". The id is the length of the title, so both "Edicola!"
  // get id 8 and count as the same item.
  const read = (text: string) => {
    const titles = text.split(',').map((title) => title.trim());
    const found = titles.filter((title) => title.endsWith('!')).map((title) => ({ id: title.length, title }));
    return { found, rest: titles.filter((title) => !title.endsWith('!')).join() };
  };
  fixture.componentRef.setInput('read', read);
  await type('Edicola!, Edicola!, Cinema');
  area().dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter' }));
  await fixture.whenStable();
  expect(picked()).toEqual(['Edicola!']);
  expect(area().value).toBe('Cinema');
});

it('debounces requests to the service, and retries after a failure', async () => {
  const find = vi
    .fn<(text: string) => Promise<Shop[]>>()
    .mockRejectedValueOnce({ error: 'Nessuna risposta', unanswered: true })
    // The name of this shop doesn't contain "via v": the service may search fields that are not shown.
    .mockResolvedValue([shops[1]]);
  fixture.componentRef.setInput('from', find);
  // "vi" is shorter than the three characters needed for a request, and the timer of "via" is
  // cancelled by the next input, so only "via v" is sent.
  for (const text of ['vi', 'via', 'via v']) {
    await type(text);
  }
  await vi.waitFor(() => expect(offered()).toEqual([expect.stringContaining('Nessuna risposta')]));
  // The only option is the error, which has no item: clicking it repeats the request with the same
  // text.
  options()[0].click();
  await vi.waitFor(() => expect(offered()).toEqual(['Libreria Nuova']));
  expect(find.mock.calls).toEqual([['via v'], ['via v']]);
  expect(area().value).toBe('via v');
});

it('selects the first result if Enter was pressed before the response', async () => {
  const answer = new Subject<Shop[]>();
  const find = vi.fn<(text: string) => Promise<Shop[]>>().mockReturnValue(firstValueFrom(answer));
  fixture.componentRef.setInput('from', find);
  const enter = () => area().dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter' }));
  await type('libreria');
  // No result exists yet, so the picker remembers the text instead of marking it as unfit.
  enter();
  await fixture.whenStable();
  expect(area().getAttribute('aria-invalid')).toBeNull();
  await vi.waitFor(() => expect(find).toHaveBeenCalled());
  answer.next([shops[1]]);
  await vi.waitFor(() => expect(picked()).toEqual(['Libreria Nuova']));
  // Clearing the field after the selection must not cause another request.
  expect([area().value, find.mock.calls.length]).toEqual(['', 1]);
});
