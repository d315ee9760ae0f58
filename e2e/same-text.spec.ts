/*
 * Two pages work on the same record at once, and the tests check that the page which sends last is
 * shown the other one's change before it overwrites or deletes it. The cases come from `deeds` and
 * `deletions`, which supply the steps for opening, finding the field, sending and confirming, so
 * that one sequence serves them all. Both pages open the record before either sends, which makes
 * the second one outdated. Its first send brings up the foreign values, and sending again goes
 * through.
 */
import type { Locator, Page } from '@playwright/test';

import { test } from './callers';
import { deeds, deletions } from './deeds/all';
import type { Deed } from './deeds/deed';
import { dialog, enter, expect } from './fixtures';

/** Name of the record at first, which the deeds expect in this form. */
const NAME = 'Prima: refused';

/**
 * Both pages of a test enter as `anna`, so the conflict arises between two windows of one account,
 * not between two users.
 */
async function openTo(page: Page, { address, open }: Deed): Promise<void> {
  await page.setViewportSize({ width: 1100, height: 2400 });
  await enter(page, 'anna', address);
  await open(page, NAME);
}

/** A label without its unit, its language, and the asterisk of a required field. */
const plain = (label: string): string => label.replace(/( \(.*\)|, EUR)? ?\*?$/, '').trim();

/**
 * Changes every visible field of a form in which people write or choose, in another way for each `person`. Returns the
 * labels of the changed fields.
 */
async function changeAll(form: Locator, person: 1 | 2): Promise<string[]> {
  // `all()` below doesn't wait for elements. Without this line, a form that is still loading would
  // give an empty list, and nothing would be changed.
  await form.waitFor();
  const labels: string[] = [];
  const fields = form.locator(
    'input:not([type=checkbox], [type=file]), textarea, select, [contenteditable=true]',
  );
  for (const field of await fields.filter({ visible: true }).all()) {
    const { label, kind, options } = await field.evaluate((element) => {
      const control = element as HTMLInputElement & Partial<Pick<HTMLSelectElement, 'options'>>;
      const isDay = element.matches('vn-date-time > .controls > :first-child input');
      const isOther = element.closest('vn-date-time, vn-picker, vn-country-field') || control.disabled;
      // Leaves out the empty option and the current one, so that whatever is chosen from the rest
      // is a real change.
      const others = [...(control.options ?? [])].filter(({ value }) => value && value !== control.value);
      return {
        label: control.labels?.[0]?.textContent ?? '',
        kind: isDay
          ? 'day'
          : isOther
            ? 'other'
            : control.type === 'number' || /decimal|numeric/.test(control.inputMode)
              ? 'number'
              : control.type,
        options: others.map(({ value }) => value),
      };
    });
    // Counts from the end: if B, C and D are left, person 1 takes D and person 2 takes C. With
    // fewer than two options left, both people couldn't choose differently, so the field is
    // skipped.
    if (kind === 'select-one' && options.length > 1) {
      await field.selectOption(options[options.length - person]);
    } else if (kind === 'day') {
      await field.fill(`1${person}/01/${new Date().getFullYear() + 1}`);
    } else if (kind === 'number') {
      // Reads a decimal comma as a point: from "7,5", person 2 makes "9.5". An empty field counts
      // as 0.
      await field.fill(String(Number((await field.inputValue()).replace(',', '.')) + person));
    } else if (!['other', 'select-one'].includes(kind)) {
      await field.fill(`Scritto da ${person}`);
    } else {
      // Skipped fields must not reach `labels`, because the test expects a reported conflict for
      // each label in it.
      continue;
    }
    labels.push(...(label ? [plain(label)] : []));
  }
  return labels;
}

const isEditing = ({ name, field }: Deed) => /^(renaming|changing|editing)/.test(name) && field !== undefined;

for (const deed of deeds.filter(isEditing)) {
  test(`whoever saves second decides whose values stay: ${deed.name}`, async ({
    page,
    elsewhere,
    signedIn,
  }) => {
    const { prepare, field, send, confirmation } = deed;
    // If the deed has no `prepare`, the arguments aren't evaluated either, so neither user is
    // signed in here.
    await prepare?.(await signedIn('anna'), NAME, await signedIn('bruno'));
    const form = (page: Page) => field!(page).locator('xpath=ancestor::form');
    // A deed without a confirmation text counts as saved when its field has disappeared.
    const expectSaved = (page: Page) =>
      confirmation
        ? expect(dialog(page).getByRole('status').filter({ hasText: confirmation })).toBeVisible()
        : expect(field!(page)).toHaveCount(0);

    for (const each of [elsewhere, page]) {
      await openTo(each, deed);
    }
    await changeAll(form(elsewhere), 1);
    const labels = await changeAll(form(page), 2);
    await send(elsewhere, NAME).click();
    await expectSaved(elsewhere);

    await send(page, NAME).click();
    const versions = page.locator('vn-changed-values section');
    await expect(page.getByRole('alert').filter({ hasText: 'anche altrove' })).toBeVisible();
    // The page may report further fields, and in any order, but each label changed here must be
    // among them.
    const told = await versions.getByRole('heading', { level: 3 }).allTextContents();
    expect(told.map(plain)).toEqual(expect.arrayContaining(labels));
    await expect(versions.filter({ hasText: 'Scritto da 1' }).first()).toContainText('Scritto da 2');

    await send(page, NAME).click();
    await expectSaved(page);
  });
}

for (const { deleting, changing } of deletions) {
  test(`nobody deletes what was changed unseen: ${deleting.name}`, async ({ page, elsewhere, signedIn }) => {
    const anna = await signedIn('anna');
    await deleting.prepare?.(anna, NAME, await signedIn('bruno'));
    await openTo(page, deleting);
    await openTo(elsewhere, changing);
    const field = changing.field!(elsewhere);
    await field.fill('Cambiato altrove');
    await changing.send(elsewhere, NAME).click();
    await (changing.confirmation
      ? expect(dialog(elsewhere).getByRole('status').filter({ hasText: changing.confirmation })).toBeVisible()
      : expect(field).toHaveCount(0));

    await deleting.send(page, NAME).click();
    const question = page.locator('dialog').filter({ hasText: 'modificati poco fa' });
    await expect(question).toContainText('Cambiato altrove');
    const found = async () => (await changing.list(anna)).map(({ content, name }) => content ?? name);
    expect(await found()).toContain('Cambiato altrove');
    // The first press only raised the question, as the record was still listed. This second press
    // deletes it, and the list is polled because that can take a moment.
    await deleting.send(page, NAME).click();
    await expect.poll(found).not.toContain('Cambiato altrove');
  });
}
