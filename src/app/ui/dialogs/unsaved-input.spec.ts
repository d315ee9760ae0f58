/*
 * Checks the two answers that `UnsavedInput` derives from its list, whether a reload would lose
 * input and whether work is under way, for waiting drafts and a running request, and that
 * `ProtectedInput` skips input without a form.
 */
import { TestBed } from '@angular/core/testing';

import { FormDrafts } from './form-drafts';
import { ProtectedInput } from './protected-input';
import { UnsavedInput } from './unsaved-input';

it.each([
  { what: 'a form that was closed before its request failed', isStored: false, isAsked: true },
  { what: 'a form whose draft outlives the reload', isStored: true, isAsked: false },
])('the browser asks only about what a reload would delete: $what', ({ isStored, isAsked }) => {
  const [formDrafts, unsavedInput] = [TestBed.inject(FormDrafts), TestBed.inject(UnsavedInput)];
  // An entry counts as lost unless its `keptIn` is `storage`, but as under way only without
  // `keptIn`, so a draft in memory gives `true` and `false`.
  formDrafts.keep('course', { title: 'Gru' }, { kind: 'MISC.UNSAVED_TITLE' }, isStored);
  // Nobody is working on the input, so the open page may close by itself.
  expect([unsavedInput.isLostByReload(), unsavedInput.isUnderWay()]).toEqual([isAsked, false]);
  formDrafts.giveBack('course');
  expect(unsavedInput.isLostByReload()).toBe(false);
});

it('keeps nothing if no form could restore it, such as the number of a card', () => {
  const noForm = () => '';
  // The empty object is truthy, so only the empty form name stops `keep`.
  const card = TestBed.runInInjectionContext(() => new ProtectedInput(noForm, () => ({})));
  card.keep();
  expect(card.areKept()).toBe(false);
});

it('the browser asks as long as something is being saved', async () => {
  const unsavedInput = TestBed.inject(UnsavedInput);
  let end!: () => void;
  // `whileSaving` registers the request before its first `await`, so the next check already sees
  // it.
  const saving = unsavedInput.whileSaving(new Promise<void>((resolve) => (end = resolve)), {
    kind: 'MISC.UNSAVED_TITLE',
  });
  expect([unsavedInput.isLostByReload(), unsavedInput.isUnderWay()]).toEqual([true, true]);
  end();
  // The entry is removed in a `finally` block, which has run once this promise settles.
  await saving;
  expect([unsavedInput.isLostByReload(), unsavedInput.isUnderWay()]).toEqual([false, false]);
});
