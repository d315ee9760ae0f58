/*
 * Drives a form with a single title field through its DOM: the tests type into the input, press
 * buttons by their Italian labels, and compare what the mocked requests received. `open` puts the
 * record and the optional outcome into `edited` and then creates the component, which reads them
 * during construction. Several forms can be opened within one test, and they share the injector,
 * so a draft kept by one form is there for the next. Requests that must stay pending are promises
 * fed by a `Subject`, so a test can type, leave or destroy the form before it lets the answer
 * arrive.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { ComponentFixture, TestBed } from '@angular/core/testing';
import { Subject, firstValueFrom } from 'rxjs';

import { ConflictError } from '../../core/merge-changes';
import type { Created } from '../../core/once';
import { Translations } from '../../startup/translations';
import { FormDrafts } from '../dialogs/form-drafts';
import { UnsavedInput } from '../dialogs/unsaved-input';
import { VnDialog } from '../dialogs/vn-dialog';
import { ToasterService } from '../toaster-service';
import { Edited, Editing } from './editing';
import { VnControl } from './vn-control';
import { VnEditing } from './vn-editing';
import { VnField } from './vn-field';

type Course = { id?: number; title: string } | undefined;

const close = vi.fn();
const find = vi.fn();
const change = vi.fn();
const create = vi.fn();
/** Called by each form that opens. Returns the function that creates a course. */
const begin = vi.fn(() => create);
/**
 * Must be assigned before the component is created, because the initializer of `editing` spreads
 * it only once.
 */
let edited: Pick<Edited<{ title: string }, Course>, 'record' | 'outcome'>;

@Component({
  selector: 'vn-course',
  imports: [VnControl, VnEditing, VnField],
  template: `
    <h2>{{ editing.values().title }}</h2>
    <form [vnEditing]="editing">
      <vn-field label="Titolo">
        <input [(vnControl)]="editing.fields.title" />
      </vn-field>
    </form>
  `,
  providers: [
    { provide: ToasterService, useValue: { done: vi.fn(), failed: vi.fn() } },
    { provide: VnDialog, useValue: { close, isOver: true } },
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class VnCourse {
  readonly editing = new Editing<{ title: string }, Course>({
    key: () => 'course',
    // Without a record the title starts as an empty string, so the same form serves for creating
    // and changing.
    values: (course) => ({ title: course?.title ?? '' }),
    name: ({ title }) => title,
    labels: { title: 'NOUNS.TITLE' },
    find,
    // Passes on just the id and the title, so that the tests can compare calls with plain pairs
    // such as `[7, 'Gru a torre']`.
    change: (_, { title }, course) => change(course.id, title),
    create: begin,
    ...edited,
  });
}

let fixture: ComponentFixture<VnCourse>;

const page = (): HTMLElement => fixture.nativeElement;
/**
 * Looks the input up anew at each call, since the form can be replaced by its outcome. The result
 * is null meanwhile.
 */
const field = () => page().querySelector('input');
const button = (name: string) =>
  [...page().querySelectorAll('button')].find(({ textContent }) => textContent.trim() === name);

async function open(record: Course, outcome?: typeof edited.outcome): Promise<void> {
  edited = { record: () => record, outcome };
  // The buttons are found by their Italian text, so the language has to be loaded before the first
  // rendering.
  await TestBed.inject(Translations).use('it');
  fixture = TestBed.createComponent(VnCourse);
  await fixture.whenStable();
}

async function write(title: string): Promise<void> {
  // Assigning `value` fires no event, so the `input` event has to follow for the form to notice
  // the text.
  field()!.value = title;
  field()!.dispatchEvent(new Event('input'));
  await fixture.whenStable();
}

async function press(name: string): Promise<void> {
  button(name)!.click();
  await fixture.whenStable();
}

beforeEach(() => {
  Element.prototype.scrollIntoView = () => undefined;
  // By default each request succeeds with `undefined`. `begin` isn't reset here, and goes on
  // returning `create` except where a test queues another function for one call.
  [close, change, create].forEach((mock) => mock.mockReset().mockResolvedValue(undefined));
  // By default the lookup finds the record just as the form knows it, so nothing seems to have
  // changed elsewhere.
  find.mockReset().mockImplementation(async (course) => course);
});

it('updates the record instead of creating a second one when the text changes during the creation', async () => {
  const answer = new Subject<Created<{ title: string }, Course>>();
  // The creation stays pending until `answer` emits, which leaves time to type the longer title.
  create.mockReturnValue(firstValueFrom(answer));
  await open(undefined);
  await write('Gru');
  await press('Salva');
  await write('Gru a torre');
  answer.next({ record: { id: 7, title: 'Gru' }, values: { title: 'Gru' } });
  await vi.waitFor(() => expect(button('Salva')!.getAttribute('aria-disabled')).toBeNull());
  // The creation stored "Gru", but the field says "Gru a torre" by now. Closing here would lose
  // the rest.
  expect(close).not.toHaveBeenCalled();
  await press('Salva');
  await vi.waitFor(() => expect(close).toHaveBeenCalled());
  expect([create.mock.calls.map(([values]) => values), change.mock.calls]).toEqual([
    [{ title: 'Gru' }],
    [[7, 'Gru a torre']],
  ]);
});

/**
 * Stands for a server that stores titles in capitals: "Gru a torre" has to be normalized before it
 * equals the "GRU A TORRE" in the conflict.
 */
const inCapitals = (text: unknown) => String(text).toUpperCase();

it.each([
  { whose: 'another user', text: 'Betoniera', isAsked: true },
  { whose: 'an earlier attempt without a response', text: 'Gru a torre', isAsked: false },
  { whose: 'such an attempt, in another form', text: 'GRU A TORRE', normalize: inCapitals, isAsked: false },
])('asks before replacing a text of $whose: $isAsked', async ({ text, normalize, isAsked }) => {
  await open({ id: 7, title: 'Gru' });
  await write('Gru a torre');
  // The user can't know whether this attempt was stored. If the later conflict reports exactly its
  // text, the other version is the user's own, and no question is needed.
  change.mockRejectedValueOnce({ error: 'Nessuna risposta', unanswered: true });
  await press('Salva');
  await write('Gru a torre girevole');
  change.mockRejectedValueOnce(new ConflictError([{ path: ['title'], theirs: text, normalize }]));
  // Only `setTimeout` is faked, so promises still settle by themselves while the delay of the
  // question stands still.
  vi.useFakeTimers({ toFake: ['setTimeout'] });
  await press('Salva');
  expect(close).toHaveBeenCalledTimes(isAsked ? 0 : 1);
  const versions = [...page().querySelectorAll('section p')].map(({ textContent }) => textContent);
  expect(versions).toEqual(isAsked ? [text, 'Gru a torre girevole'] : []);
  if (isAsked) {
    // An impatient second click doesn't count: nobody can have read the other text yet.
    await press('Salva');
    expect(change).toHaveBeenCalledTimes(2);
    vi.advanceTimersByTime(1500);
    await press('Salva');
  }
  vi.useRealTimers();
  await vi.waitFor(() => expect(close).toHaveBeenCalled());
  // Both paths need three calls: the one without a response, the one with the conflict, and the
  // one that replaces the text, sent either by the user's click or automatically.
  expect(change).toHaveBeenCalledTimes(3);
});

it('leaves a conflict to the user if the next attempt meets it again', async () => {
  await open({ id: 7, title: 'Gru' });
  await write('Gru a torre');
  change.mockRejectedValueOnce({ error: 'Nessuna risposta', unanswered: true });
  await press('Salva');
  await write('Gru a torre girevole');
  // Rejects every further call, unlike the `Once` variant. The second call meets the conflict, the
  // automatic third one meets it again, and then the question appears instead of a fourth call.
  change.mockRejectedValue(new ConflictError([{ path: ['title'], theirs: 'Gru a torre' }]));
  await press('Salva');
  await vi.waitFor(() => expect(page().querySelector('section p')?.textContent).toBe('Gru a torre'));
  expect(change).toHaveBeenCalledTimes(3);
});

it('updates what a creation without a response has made, even from another form with corrected text', async () => {
  // The first call of `create` gets no response, although the course was created.
  create
    .mockRejectedValueOnce({ error: 'Nessuna risposta', unanswered: true })
    .mockResolvedValue({ record: { id: 7, title: 'Grù' }, values: { title: 'Grù' } });
  await open(undefined);
  await write('Grù');
  await press('Salva');
  await vi.waitFor(() => expect(page().querySelector('[role=alert]')).not.toBeNull());
  // Stores the typed text as a draft, which the form opened next restores.
  fixture.componentInstance.editing.unsaved.keep();

  await open(undefined);
  expect(field()!.value).toBe('Grù');
  await write('Gru a torre');
  await press('Salva');
  await vi.waitFor(() => expect(close).toHaveBeenCalled());
  // The second call of `create` returns the course already made, with the values "Grù". As the
  // field says "Gru a torre", a change of record 7 follows.
  expect([create.mock.calls.length, change.mock.calls]).toEqual([2, [[7, 'Gru a torre']]]);
});

it.each([
  { what: 'a correction that failed at first', stored: 'Grù', corrected: 'Gru' },
  { what: 'a refusal of the same text', stored: undefined, corrected: 'Carrello' },
])('creates another record with the next form, even after $what', async ({ stored, corrected }) => {
  const made = (title: string) => ({ record: { id: 7, title }, values: { title } });
  if (stored) {
    // The values returned, "Grù", differ from the typed "Gru", so a change follows at once, and
    // that is what fails.
    create.mockResolvedValueOnce(made(stored));
    change.mockRejectedValueOnce({ error: 'Nessuna risposta', unanswered: true });
  } else {
    create.mockRejectedValueOnce({ error: 'Non ora' }).mockResolvedValueOnce(made(corrected));
  }
  await open(undefined);
  await write('Gru');
  await press('Salva');
  await vi.waitFor(() => expect(page().querySelector('[role=alert]')).not.toBeNull());
  await write(corrected);
  await press('Salva');
  await vi.waitFor(() => expect(close).toHaveBeenCalled());

  const next = vi.fn().mockResolvedValue(made('Gru'));
  // Gives the next form a creating function of its own. A call of it proves that the same text
  // "Gru" starts a new creation instead of reusing the finished one.
  begin.mockReturnValueOnce(next);
  await open(undefined);
  await write('Gru');
  await press('Salva');
  await vi.waitFor(() => expect(close).toHaveBeenCalledTimes(2));
  expect(next).toHaveBeenCalledOnce();
});

it('shows the changes of other users after opening, unless the user is typing already', async () => {
  for (const { written, shown } of [{ shown: 'Gru a torre' }, { written: 'Carrello', shown: 'Carrello' }]) {
    const answer = new Subject<Course>();
    find.mockReturnValue(firstValueFrom(answer));
    await open({ id: 7, title: 'Gru' });
    if (written) {
      await write(written);
    }
    answer.next({ id: 7, title: 'Gru a torre' });
    // Lets the pending promise callbacks run first, so that the record found has reached the form
    // before the check.
    await new Promise((taken) => setTimeout(taken));
    await fixture.whenStable();
    expect(field()!.value).toBe(shown);
  }
});

it('restores the unsaved text of the last session, and saves it as a change', async () => {
  const values = { before: { title: 'Gru' }, values: { title: 'Carrello' } };
  // The key has to equal the one that `VnCourse` returns from `key`, or the form wouldn't find
  // this draft.
  TestBed.inject(FormDrafts).keep('course', { values }, { kind: 'MISC.UNSAVED_TITLE' });
  find.mockResolvedValue({ id: 7, title: 'Gru a torre' });
  await open({ id: 7, title: 'Gru a torre' });
  expect([field()!.value, page().querySelector('h2')!.textContent]).toEqual(['Carrello', 'Carrello']);
  await press('Salva');
  expect(change).toHaveBeenCalledWith(7, 'Carrello');
});

it('keeps no text for a record that was deleted, which the browser would ask about for ever', async () => {
  await open({ id: 7, title: 'Gru' });
  await write('Carrello');
  const answer = new Subject<Course>();
  change.mockReturnValueOnce(firstValueFrom(answer));
  await press('Salva');
  fixture.destroy();
  // Set before the request fails, so that a lookup after the failure finds the record gone.
  find.mockResolvedValue(undefined);
  answer.error({ error: 'Non esiste' });
  const unsavedInput = TestBed.inject(UnsavedInput);
  await vi.waitFor(() => expect(unsavedInput.savings()).toEqual([]));
  expect(unsavedInput.all()).toEqual([]);
});

it('shows the outcome in place of the form, and the form again after a failure', async () => {
  await open({ id: 7, title: 'Gru' }, { underWay: 'MISC.SAVING', done: 'MISC.SAVED' });
  await write('Carrello');
  const told = (role: string) => page().querySelector(`[role=${role}]`)!.textContent.trim();
  const answer = new Subject<Course>();
  change.mockReturnValueOnce(firstValueFrom(answer));
  await press('Salva');
  // While an outcome is displayed, the form's content isn't rendered, hence no input.
  expect([field(), told('status')]).toEqual([null, 'Salvataggio in corso...']);
  answer.error({ error: 'Non ora' });
  await vi.waitFor(() => expect(told('alert')).toBe('Non ora'));
  await press('Indietro');
  expect(field()!.value).toBe('Carrello');

  // The queued answer is used up, so this attempt gets the default success. The dialog still waits
  // for the user to press the closing button.
  await press('Salva');
  await vi.waitFor(() => expect(told('status')).toBe('Salvato'));
  await press('Chiudi');
  expect(close).toHaveBeenCalled();
});

it('restores the texts of two creations without a response one by one, each with its own attempt', async () => {
  const tries = ['Gru', 'Carrello'].map((title) => ({ title, answer: new Subject<Course>(), send: vi.fn() }));
  for (const { title, answer, send } of tries) {
    const created = { record: { id: 7, title }, values: { title } };
    send.mockReturnValueOnce(firstValueFrom(answer)).mockResolvedValue(created);
    begin.mockReturnValueOnce(send);
    await open(undefined);
    await write(title);
    await press('Salva');
    // The form goes away while its request is pending, so the failure below reaches an attempt
    // that has no form left.
    fixture.destroy();
  }
  tries.forEach(({ answer }) => answer.error({ error: 'Nessuna risposta', unanswered: true }));
  await vi.waitFor(() => expect(TestBed.inject(FormDrafts).has('course')).toBe(true));

  // The latest draft comes back first: "Carrello", then "Gru". Two calls of each `send` show that
  // a retry uses the function of its own attempt.
  for (const { title, send } of tries.reverse()) {
    await open(undefined);
    expect(field()!.value).toBe(title);
    await press('Salva');
    await vi.waitFor(() => expect(send).toHaveBeenCalledTimes(2));
  }
});

it('enables the submit button before Enter takes effect, right after the last letter', async () => {
  await open({ id: 7, title: 'Gru' });
  expect(button('Salva')!.disabled).toBe(true);
  field()!.value = 'Gru a torre';
  field()!.dispatchEvent(new Event('input'));
  // Nothing is awaited after the input event, so only the rendering that `VnForm` does on Enter
  // can have enabled the button. The event must bubble, as the listener is on the form.
  field()!.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter', bubbles: true }));
  expect(button('Salva')!.disabled).toBe(false);
});
