import type { Locator, Page } from '@playwright/test';

import { Caller, test } from './callers';
import { boxDeeds } from './deeds/boxes';
import { contentDeeds } from './deeds/content';
import { costDeeds } from './deeds/costs';
import { faults } from './deeds/faults';
import { itemDeeds } from './deeds/items';
import { machineDeeds } from './deeds/machines';
import { messageDeeds, written } from './deeds/messages';
import { morvikDeeds } from './deeds/morvik';
import { pairDeeds } from './deeds/morvik-pairs';
import { morvikHoursDeeds } from './deeds/morvik-hours';
import { morvikStationDeeds } from './deeds/morvik-stations';
import { peopleDeeds } from './deeds/people';
import { shopDeeds } from './deeds/shop';
import { ok, yes } from './deeds/steps';
import { taskDeeds } from './deeds/tasks';
import { trainingDeeds } from './deeds/training';
import { breakLine, dialog, enter, expect, follow, hold } from './fixtures';

/** Something that a user creates, changes or deletes: one row, and every fault is tried on it. */
export interface Deed {
  name: string;
  address: string;
  /** Makes what is to be changed or deleted, under this name. */
  prepare?: (anna: Caller, before: string, bruno: Caller) => Promise<unknown>;
  /** Goes to the last step. */
  open: (page: Page, before: string) => Promise<void>;
  /** Where the words stand until they are sent, and what else there is to fill in. Deleting needs no words. */
  field?: (page: Page) => Locator;
  complete?: (page: Page) => Promise<void>;
  send: (page: Page, before: string) => Locator;
  /** What is gone then, where all else of the thing stays. */
  gone?: (page: Page, before: string) => Locator;
  /** What is said in the end, where no list shows the words. */
  said?: string;
  /** What it was opened from, and stays. */
  leave?: (page: Page) => Promise<void>;
  request: { base?: 'morvik'; method?: string; path: string; action?: string };
  /** Made twice it is made once, like any change. */
  isChange?: true;
  /** Where the words are to be seen then, if not in a card. */
  shown?: (page: Page) => Locator;
  /** What is there at the service, whatever the page says. */
  list: (anna: Caller) => Promise<{ name?: string; content?: string }[]>;
}

const deeds = [
  ...messageDeeds,
  ...contentDeeds,
  ...taskDeeds,
  ...boxDeeds,
  ...peopleDeeds,
  ...trainingDeeds,
  ...shopDeeds,
  ...itemDeeds,
  ...costDeeds,
  ...machineDeeds,
  ...morvikDeeds,
  ...pairDeeds,
  ...morvikHoursDeeds,
  ...morvikStationDeeds,
];

/** Closes the notice, goes back to the form, or signs in again and comes back. */
async function goOn(page: Page, address: string): Promise<void> {
  const back = page.locator('vn-outcome').getByRole('button', { name: 'Indietro' });
  if (await page.getByRole('alertdialog').isVisible()) {
    await ok(page).click();
  } else if (await back.isVisible()) {
    await back.click();
    await expect(back).toBeHidden();
  } else if (page.url().endsWith('login')) {
    await page.getByLabel(/email/i).fill('anna@vontrel.example');
    await page.getByLabel(/password/i).fill('demo');
    await page.keyboard.press('Enter');
    await expect(page.getByRole('heading', { name: 'Ciao, Anna' })).toBeVisible();
    // As a link would lead there.
    await follow(page, address);
    await expect(page.getByRole('heading', { name: 'Ciao, Anna' })).toBeHidden();
  }
}

const changes = (deed: Deed) =>
  deed.isChange ??
  /^(PUT|PATCH|update|modify|kickout)/.test(deed.request.action ?? deed.request.method ?? '');
const pathOf = ({ request }: Deed) => new RegExp(`/${request.path.replaceAll('*', '[^/]+')}([?]|$)`);

/** Makes what each of them changes or deletes, and opens the page with room for all at once. */
async function begin(
  page: Page,
  signedIn: (name: string) => Promise<Caller>,
  { address, prepare }: Deed,
  all: readonly string[],
): Promise<Caller> {
  const anna = await signedIn('anna');
  const bruno = await signedIn('bruno');
  for (const before of all) {
    await prepare?.(anna, before, bruno);
  }
  await page.setViewportSize({ width: 1100, height: 2000 });
  await page.emulateMedia({ reducedMotion: 'reduce' });
  await enter(page, 'anna', address);
  return anna;
}

for (const deed of deeds) {
  const { name, address, open, field, complete, send, gone, said, leave, request, list } = deed;
  const isChange = changes(deed);
  test(`${name}: after any failure the typed text is kept, and the change is made exactly once`, async ({
    page,
    service,
    signedIn,
  }) => {
    const all = faults.map(({ fault }) => `Prima: ${fault}`);
    const anna = await begin(page, signedIn, deed, all);

    for (const { fault, effect, isMadeAgain, ...each } of faults) {
      await test.step(fault, async () => {
        const told = (request.base && each.toldBeside) ?? each.told;
        const before = `Prima: ${fault}`;
        const words = `Una volta: ${fault}`;
        await open(page, before);
        await field?.(page).fill(words);
        await complete?.(page);
        await service.answer({ ...request, ...effect, times: 1 });
        // Whoever waits presses twice.
        await send(page, before).click({ clickCount: fault === 'slow' && field ? 2 : 1 });

        if (told && !(isMadeAgain && isChange)) {
          const notice = page.locator('[role=alert], [role=status], [role=alertdialog]', { hasText: told });
          await expect(notice).toBeVisible();
          await goOn(page, address);
          // What is written into a message is there again by itself.
          if (field !== written && !(await send(page, before).isVisible())) {
            await open(page, before);
          }
          if (field) {
            await expect(field(page)).toHaveValue(words);
          }
          await send(page, before).click();
        }

        const cards = page.locator(
          'vn-message-text, vn-note-preview h2, vn-item-details dd, li.card, vn-day-entries li, vn-homework-answers .comment',
        );
        const shown = deed.shown?.(page) ?? cards;
        const result = said ? dialog(page).getByText(said) : shown.filter({ hasText: words });
        await expect(result).toHaveCount(field ? 1 : 0);
        await expect(gone?.(page, before) ?? shown.filter({ hasText: before })).toHaveCount(0);
        await leave?.(page);
        await expect(page.locator('dialog')).toHaveCount(0);
        const found = async () => (await list(anna)).map((row) => row.content ?? row.name);
        // A tick shows before it is stored.
        await expect.poll(found).not.toContain(before);
        expect((await found()).filter((name) => name === words)).toHaveLength(field ? 1 : 0);
      });
    }
  });
}

// Whoever has closed the question meanwhile must not believe that it is gone.
for (const deed of deeds.filter(({ send, request }) => send === yes && request.action !== 'kickout-user')) {
  const { name, open, send, request } = deed;
  test(`${name}: shows the service's error even if the dialog was closed before the response`, async ({
    page,
    service,
    signedIn,
  }) => {
    await begin(page, signedIn, deed, ['Prima: refused']);
    await open(page, 'Prima: refused');
    await service.answer({ ...request, refuse: { error: 'Non ora' }, times: 1 });
    const answer = await hold(page, `**/${request.path}`, request.action);
    await send(page, 'Prima: refused').click();
    await expect(dialog(page).getByRole('status')).toBeVisible();
    await page.keyboard.press('Escape');
    await expect(dialog(page)).toHaveCount(0);
    await answer();
    await expect(page.locator('vn-toasts')).toContainText('Non ora');
  });
}

// A slow line is no reason to wait: whoever has closed the form meanwhile loses nothing, and hears how it ended.
for (const deed of deeds.filter(({ field }) => field && field !== written)) {
  const { name, address, open, complete, send, leave, request, list } = deed;
  const field = deed.field!;
  test(`${name}: closing the form while saving saves once, or restores the typed text after a refusal`, async ({
    page,
    service,
    signedIn,
  }) => {
    const [refused, slow] = ['Prima: refused', 'Prima: slow'];
    const anna = await begin(page, signedIn, deed, [refused, slow]);

    for (const before of [refused, slow]) {
      const words = before.replace('Prima', 'Una volta');
      await open(page, before);
      await field(page).fill(words);
      await complete?.(page);
      if (before === refused) {
        await service.answer({ ...request, refuse: { error: 'Non ora' }, times: 1 });
      }
      const answer = await hold(page, pathOf(deed), request.action, request.method);
      await send(page, before).click();
      await page.keyboard.press('Escape');
      await expect(field(page)).toHaveCount(0);
      await answer();
      if (before === refused) {
        await expect(page.getByText('Non ora')).toBeVisible();
        await goOn(page, address);
        await leave?.(page);
        await open(page, before);
        await expect(field(page)).toHaveValue(words);
        await send(page, before).click();
        await expect(field(page)).toHaveCount(0);
      }
      await leave?.(page);
      await expect(page.locator('dialog')).toHaveCount(0);
      const found = async () => (await list(anna)).filter((row) => (row.content ?? row.name) === words);
      await expect.poll(found).toHaveLength(1);
    }
  });
}

// A try without an answer may have worked. Who corrects a slip then, and saves again, wants that thing changed.
const unchangeable = ['inviting a person', 'creating a role'];
for (const deed of deeds.filter((one) => one.field && !changes(one) && !unchangeable.includes(one.name))) {
  const { name, address, open, complete, send, leave, request, list } = deed;
  const field = deed.field!;
  test(`${name}: saving a corrected text after a lost response leaves one record, with the corrected text`, async ({
    page,
    signedIn,
  }) => {
    const anna = await begin(page, signedIn, deed, ['Prima: slow']);
    await open(page, 'Prima: slow');
    await field(page).fill('Una vlota');
    await complete?.(page);

    const mend = await breakLine(page, pathOf(deed), request);
    await send(page, 'Prima: slow').click();
    await expect(page.getByText('Operazione non andata a buon fine').first()).toBeVisible();
    await mend();
    await goOn(page, address);
    await field(page).fill('Una volta');
    await send(page, 'Prima: slow').click();
    const found = async () => (await list(anna)).map((row) => row.content ?? row.name);
    await expect.poll(found).toContain('Una volta');
    await expect(field(page).or(page.locator('vn-outcome progress'))).toHaveCount(0);
    await leave?.(page);
    const names = await found();
    expect(names.filter((name) => name === 'Una volta' || name === 'Una vlota')).toEqual(['Una volta']);
  });
}
