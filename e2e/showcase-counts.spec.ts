/*
 * Checks the figures on the showcase's cards: what they say for a box or a user, and how they
 * behave while loading, after an error and after a change. Cards that show the same figure are
 * expected to share one request and to change together, so several tests look at two of them.
 * Prepared answers and a held request fix moments that would otherwise pass too quickly to see.
 */
import type { Page } from '@playwright/test';

import { enter, expect, follow, hold, test } from './fixtures';

/** Id of the box "Festa a sorpresa per papà", which has no contexts yet. */
const EMPTY = 33;

const ROOT = '../development/showcase';
const showcaseOf = (box: number) => `../development/context/${box}/showcase`;

/** The figures of a card, each with its label. */
const figuresOf = (page: Page, card: string) => page.locator(card).locator('vn-count');

test('shows the figures of the box and of the user, and requests each one once', async ({ page }) => {
  const asked: string[] = [];
  page.on('request', (request) => {
    // Requests count only while a showcase is open, so that a page visited before it can't add
    // duplicates.
    if (/summary|resources/.test(request.url()) && page.url().includes('showcase')) {
      asked.push(request.url());
    }
  });
  await enter(page, 'anna', showcaseOf(110));
  for (const [card, figures] of Object.entries({
    'vn-context-count': ['Oxel35', 'Persone318'],
    'vn-invitation-count': ['Inviti3'],
    'vn-organization-count': ['Organizzazioni2'],
    'vn-storage-count': ['Spazio7,9 GB / 20,0 GB', 'Membri286 / 320'],
    'vn-place-context-count': ['Contesti3', 'Persone27'],
    'vn-contexts-sub-count': ['Contesti3'],
    'vn-people-count': ['Persone27'],
    'vn-place-group-count': ['Gruppi8', 'Attivi7'],
    'vn-place-owner-detail': ['ProprietarioAnna Ferri'],
    'vn-place-storage-count': ['Spazio8,9 GB / 20,0 GB', 'Membri26 / 50'],
  })) {
    // Soft, so that one wrong card doesn't hide the others from the report.
    await expect.soft(figuresOf(page, card)).toHaveText(figures);
  }
  await page
    .locator('vn-people-count')
    .getByRole('button', { name: /^Mostra info/ })
    .click();
  await expect(page.getByText('viewInfo: {"id":110}')).toBeVisible();
  // An empty list would pass the comparison below, which finds an address that was asked twice
  // because the set is then shorter.
  expect(asked.length).toBeGreaterThan(0);
  expect(asked).toEqual([...new Set(asked)]);
});

test('counts a new context at once, and never shows the figures of the previous box', async ({
  page,
  service,
}) => {
  await service.answer({ path: 'context/*/summary/people-count', status: 200, body: { total: 1 }, times: 1 });
  await enter(page, 'anna', showcaseOf(EMPTY));
  const contexts = figuresOf(page, 'vn-contexts-sub-count');
  await expect(contexts).toHaveText('Contesti0');
  await expect(figuresOf(page, 'vn-people-count')).toHaveText('Persona1');
  await page.getByRole('button', { name: 'Navigazione' }).click();
  const dialog = page.getByRole('dialog');
  await dialog.getByRole('button', { name: 'Festa a sorpresa per papà' }).click();
  await dialog.getByRole('button', { name: 'Crea nuovo Contesto' }).click();
  await dialog.getByLabel('Nome').fill('Invitati');
  await dialog.getByLabel('Descrizione').fill('Chi viene');
  await dialog.getByRole('button', { name: 'Salva' }).click();
  await expect(contexts).toHaveText('Contesto1');
  await expect(figuresOf(page, 'vn-place-context-count').first()).toHaveText('Contesto1');

  // The request is held until `answer` is called. Meanwhile the label must stand without a number:
  // the previous box had 1 context, and this 1 must not appear for a box that has 3.
  const answer = await hold(page, '**/context/110/summary/contexts-count');
  await follow(page, 'context/110/showcase');
  await expect(figuresOf(page, 'vn-people-count')).toHaveText('Persone27');
  await expect(contexts).toHaveText('Contesti');
  await answer();
  await expect(contexts).toHaveText('Contesti3');
});

test('a failed figure can be retried, and updates every card that shows it', async ({ page, service }) => {
  await service.answer({
    path: 'context/*/summary/contexts-count',
    refuse: { error: 'Manutenzione' },
    times: 1,
  });
  await enter(page, 'anna', showcaseOf(110));
  const again = page.getByRole('button', { name: 'Riprova: Contesti' });
  // One refused request puts the button on two cards, and the retry on the first has to mend both.
  await expect(again).toHaveCount(2);
  await expect(again.first()).toHaveAttribute('title', 'Manutenzione');
  const height = () => page.locator('vn-contexts-sub-count').evaluate((card) => card.clientHeight);
  // The height is taken with the button in place and compared after the retry, so the card must
  // not jump when the figure replaces it.
  const before = await height();
  await again.first().click();
  await expect(figuresOf(page, 'vn-contexts-sub-count')).toHaveText('Contesti3');
  await expect(figuresOf(page, 'vn-place-context-count').first()).toHaveText('Contesti3');
  expect(await height()).toBe(before);
});

test('the card of resources shows whether the plan is full or there is none', async ({ page, service }) => {
  // Uses 10 of 10 places, which already brings up the notice about the limit, and 0 of 1024 bytes,
  // which are shown as 1,0 KB.
  const quota = { used_space: 0, allowed_space: 1024, used_members: 10, allowed_members: 10 };
  await service.answer({ path: 'cluster/*/user-resources', status: 200, body: { quota } });
  const card = page.locator('vn-storage-count');
  await enter(page, 'anna', `${ROOT}?cluster=kestrano`);
  await expect(card).toHaveText(/^Risorse\s*\(Non applicabile\)$/);
  await page.goto(`${ROOT}?cluster=pallido`);
  await expect(card).toHaveText(/^Risorse\s*Nessuna organizzazione selezionata$/);
  await page.goto(`${ROOT}?cluster=vontrel`);
  await expect(card.getByTitle('I posti per membri del piano')).toContainText('(Limite superato)');
  await expect(figuresOf(page, 'vn-storage-count')).toHaveText(['Spazio0 / 1,0 KB', 'Membri10 / 10']);
});

test('accepting an invitation updates all figures at once', async ({ page, service }) => {
  await enter(page, 'anna', showcaseOf(110));
  await expect(figuresOf(page, 'vn-context-count')).toHaveText(['Oxel35', 'Persone318']);
  await expect(figuresOf(page, 'vn-invitation-count')).toHaveText('Inviti3');
  // Set only after the first figures have appeared, so that 320 can come from nothing but a new
  // request. Oxels go from 35 to 36 and invitations from 3 to 2.
  await service.answer({ path: 'summary/people-count', status: 200, body: { total: 320 } });
  await page
    .locator('vn-invitation-widget')
    .getByRole('button', { name: /^Accetta/ })
    .first()
    .click();
  await expect(figuresOf(page, 'vn-context-count')).toHaveText(['Oxel36', 'Persone320']);
  await expect(figuresOf(page, 'vn-invitation-count')).toHaveText('Inviti2');
});
