import type { Page } from '@playwright/test';

import { test } from './callers';
import { deeds } from './deeds/all';
import { dialog, enter, expect } from './fixtures';

/** Name of the record at first, which the deeds expect in this form. */
const NAME = 'Prima: refused';

/** The form may be in a dialog above another one. */
const form = (page: Page) => dialog(page).last();
const described = (page: Page) => form(page).getByRole('textbox', { name: 'Descrizione' });
const noted = (page: Page) => form(page).getByRole('textbox', { name: /^Not[ae]/ });

/**
 * Texts that two people change at the same time, by the deed that opens their form. Where Marta has no right to do so,
 * Anna uses a second browser.
 */
const texts: { deed: string; by?: 'anna'; text: (page: Page) => ReturnType<typeof described> }[] = [
  { deed: 'renaming a note', text: noted },
  { deed: 'renaming a picture', text: described },
  { deed: 'renaming a report', text: described },
  { deed: 'renaming a document', text: described },
  { deed: 'renaming an event', text: described },
  { deed: 'renaming a task in its details', by: 'anna', text: described },
  { deed: 'renaming a task schedule', text: described },
  { deed: 'changing the comment on homework', by: 'anna', text: (page) => form(page).getByRole('textbox') },
  { deed: 'renaming a context', by: 'anna', text: described },
  { deed: 'renaming an Oxel', by: 'anna', text: described },
  { deed: 'renaming a group', text: described },
  {
    deed: 'changing the title of a bio in an Oxel',
    text: (page) => form(page).getByRole('textbox', { name: 'Bio' }),
  },
  { deed: 'changing the note of a training document', text: noted },
  { deed: 'renaming a document type', text: noted },
  { deed: 'renaming a product', by: 'anna', text: described },
  { deed: 'renaming an item of a product', by: 'anna', text: described },
  { deed: 'renaming an article in the costs', by: 'anna', text: described },
];

for (const { deed, by = 'marta', text } of texts) {
  const { address, prepare, open, send, confirmation } = deeds.find(({ name }) => name === deed)!;

  test(`whoever saves second decides whose text stays: ${deed}`, async ({ page, elsewhere, signedIn }) => {
    await prepare?.(await signedIn('anna'), NAME, await signedIn('bruno'));
    const people = [
      { page, name: 'anna', words: `${NAME}, scritto da Anna` },
      { page: elsewhere, name: by, words: `${NAME}, scritto da Marta` },
    ];
    const expectSaved = async (page: Page) => {
      await (confirmation
        ? expect(form(page).getByRole('status').filter({ hasText: confirmation })).toBeVisible()
        : expect(text(page)).toHaveCount(0));
    };
    const conflict = 'Qualcun altro ha modificato questo testo';

    for (const [first, second] of [people, [...people].reverse()]) {
      const at = first === people[0] ? 'prima' : 'dopo';
      for (const { page, name, words } of [first, second]) {
        await page.setViewportSize({ width: 1100, height: 2000 });
        await enter(page, name, address);
        await open(page, NAME);
        await text(page).fill(`${words} ${at}`);
      }
      await send(first.page, NAME).click();
      await expectSaved(first.page);
      await send(second.page, NAME).click();
      await expect(form(second.page).getByRole('alert')).toContainText(conflict);
      await expect(form(second.page)).toContainText(`${first.words} ${at}`);
      await send(second.page, NAME).click();
      await expectSaved(second.page);
    }
  });
}
