/*
 * Checks the row of Oxels on the start page, the panel that previews the contexts of one Oxel, and
 * the notices shown around them. In the row, a link and a button stand for the same Oxel: the
 * button previews it, while the link previews it at the first click and opens it at the second, or
 * opens it at once on a narrow page. The locators keep the cards of the row apart from those of
 * the panel, which use the same element. Tests that change replies after entering reload the page
 * to make them count.
 */
import { Page } from '@playwright/test';

import { enter, expect, hold, press, test } from './fixtures';

/**
 * The child selector takes only the summary row directly below the content element, not rows
 * nested deeper.
 */
const row = (page: Page) => page.locator('vn-vontrel-summary-content > vn-summary-row');
const oxel = (page: Page, name: string) => row(page).getByRole('link', { name, exact: true });
const preview = (page: Page, name: string) => row(page).getByRole('button', { name: `Anteprima: ${name}` });
const panel = (page: Page) => page.locator('vn-vontrel-summary-content-detail');
/**
 * Cards in the row are `vn-box-card` elements too, so the search starts from the panel.
 */
const contexts = (page: Page) => panel(page).locator('vn-box-card');

test("a first click previews an Oxel and a second one opens it; a late response doesn't mix their contexts", async ({
  page,
  context,
}) => {
  await enter(page, 'anna');
  // Waits until the page has sent its requests. Otherwise `hold` would catch one of them, and the reload would cancel
  // it.
  await expect(contexts(page).first()).toBeVisible();
  // The `&` after `objid=1` keeps ids such as 11 or 15 out of the pattern.
  const release = await hold(page, '**/context?*objid=1&*');
  await page.reload();
  // The heading names the Oxel although the response with its contexts is still held.
  await expect(panel(page).getByRole('heading')).toHaveText('Contesti in Ferri Arredi');

  await oxel(page, 'Casa sul lago').click();
  await expect(panel(page).getByRole('heading')).toHaveText('Contesti in Casa sul lago');
  await expect(contexts(page).first()).toBeVisible();
  // Remembers the contexts of "Casa sul lago" before the late response for "Ferri Arredi" is
  // released. The list must have the same texts in the same order afterwards.
  const names = await contexts(page).allInnerTexts();
  await release();
  await expect(contexts(page)).toHaveText(names);

  // Opening an Oxel in a new tab doesn't change the preview.
  const tab = context.waitForEvent('page');
  // The wait for the new page starts before the click, because the event could otherwise fire
  // unnoticed. `ControlOrMeta` is Meta on macOS and Control elsewhere.
  await oxel(page, 'Ferri Arredi').click({ modifiers: ['ControlOrMeta'] });
  await tab;
  await expect(panel(page).getByRole('heading')).toHaveText('Contesti in Casa sul lago');

  // This Oxel is already in the preview, so a single click is enough to open it.
  await oxel(page, 'Casa sul lago').click();
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('Casa sul lago');
});

test('by keyboard, a button previews an Oxel and its link opens it', async ({ page }) => {
  await enter(page, 'anna');
  await expect(preview(page, 'Ferri Arredi')).toHaveAttribute('aria-pressed', 'true');
  await press(preview(page, 'Casa sul lago'));
  // Only one Oxel is previewed at a time, so pressing one button releases the other.
  await expect(preview(page, 'Ferri Arredi')).toHaveAttribute('aria-pressed', 'false');
  await expect(panel(page).getByRole('heading')).toHaveText('Contesti in Casa sul lago');

  await press(panel(page).getByRole('button', { name: 'Chiudi' }));
  await expect(panel(page)).toHaveCount(0);
  // Closing the panel removes the button that had the focus. It returns to the button that opened
  // the preview, so the Enter below shows the same Oxel again.
  await expect(preview(page, 'Casa sul lago')).toBeFocused();
  await page.keyboard.press('Enter');
  await expect(panel(page).getByRole('heading')).toHaveText('Contesti in Casa sul lago');
  // Goes backwards, because "Ferri Arredi" comes before "Casa sul lago" in the tab order. Its id
  // is 1, as the URL shows.
  await press(oxel(page, 'Ferri Arredi'), 'Shift+Tab');
  await expect(page).toHaveURL(/context\/1$/);
});

test('the heading opens the explorer, and "Apri" on a card opens the Oxel without a preview', async ({
  page,
}) => {
  await enter(page, 'anna');
  const heading = row(page).getByRole('heading').getByRole('button', { name: 'Oxel' });
  await press(heading);
  await expect(page.getByRole('dialog', { name: 'Navigazione' })).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(heading).toBeFocused();
  const card = row(page).locator('vn-box-card', { hasText: 'Casa sul lago' });
  await card.hover();
  // One click on "Apri" leads to the page of the Oxel, whereas a first click on the link of the
  // card would only preview it.
  await card.getByText('Apri', { exact: true }).click();
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('Casa sul lago');
});

test("a narrow page opens an Oxel at once, and doesn't request its preview", async ({ page, service }) => {
  await page.setViewportSize({ width: 390, height: 844 });
  await enter(page, 'anna');
  // Comes between the first load and the reload, so that the check below is about the reload
  // alone.
  await service.reset();
  await page.reload();
  await expect(oxel(page, 'Casa sul lago')).toBeVisible();
  // That a request is missing can be told only when the page has stopped sending any, hence the
  // wait for an idle network.
  await page.waitForLoadState('networkidle');
  expect(await service.requests('context')).toEqual([]);
  await oxel(page, 'Casa sul lago').click();
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('Casa sul lago');
});

test('on a phone, only rows with a long name are two lines high', async ({ page }) => {
  await page.setViewportSize({ width: 390, height: 844 });
  await enter(page, 'anna');
  await page.route('**/place/update', async (route) => {
    const response = await route.fetch();
    const answer = await response.json();
    // A reply that isn't a list goes through unchanged.
    if (Array.isArray(answer)) {
      // Index 2 is the third card, the first one in the second line of cards.
      answer[2].name = 'Condominio via Verdi 12 e garage';
    }
    await route.fulfill({ response, json: answer });
  });
  // The route was added after the page had loaded, so the long name appears only after a reload.
  await page.reload();
  await expect(oxel(page, 'Condominio via Verdi 12 e garage')).toBeVisible();
  const heights = await row(page)
    .locator('.card')
    .evaluateAll((cards) => cards.map((card) => card.getBoundingClientRect().height));
  // Takes the cards with index 1 and 2: the last one of the first line and the one with the long
  // name.
  const [line, higher] = heights.slice(1, 3);
  expect(higher).toBeGreaterThan(line);
  // Cards stand in pairs, and both cards of a pair have the same height. For example, 60, 60, 80,
  // 80, 60, 60 would pass, but not a list in which all six have grown.
  expect(heights).toEqual([line, line, higher, higher, line, line]);
});

test('creating, renaming and deleting an Oxel updates the row of Oxels, the preview and the figures', async ({
  page,
}) => {
  const dialog = page.getByRole('dialog');
  const cards = row(page).locator('vn-box-card');
  const figures = page.locator('vn-oxel-welcome');
  // Opens the menu of one card in the row, then looks for the option in the whole page rather than
  // in the card.
  const choose = async (name: string, option: string) => {
    await row(page)
      .getByRole('button', { name: `Opzioni: ${name}` })
      .click();
    await page.getByRole('menuitem', { name: option }).click();
  };
  await enter(page, 'anna');
  // The row shows six Oxels, while the figures count all 35.
  await expect(cards).toHaveCount(6);
  await expect(figures).toContainText(/Oxel\s*35/);
  await row(page).getByRole('button', { name: 'Crea nuovo' }).click();
  await dialog.getByRole('button', { name: 'Procedi' }).click();
  await dialog.getByLabel('Nome').fill('Orto in terrazza');
  await dialog.getByLabel('Descrizione').fill('Chi annaffia, e quando.');
  await dialog.getByRole('button', { name: 'Salva' }).click();
  // A new Oxel goes straight into the preview, without a reload, and has no contexts yet.
  await expect(panel(page).getByRole('heading')).toHaveText('Contesti in Orto in terrazza');
  await expect(panel(page)).toContainText('Nessun contesto');
  await expect(oxel(page, 'Orto in terrazza')).toBeInViewport();
  // The row doesn't grow with the new Oxel. Only the total does, from 35 to 36.
  await expect(cards).toHaveCount(6);
  await expect(figures).toContainText(/Oxel\s*36/);

  await choose('Orto in terrazza', 'Modifica');
  await dialog.getByLabel('Nome').fill('Orto sul tetto');
  await dialog.getByRole('button', { name: 'Salva' }).click();
  await expect(panel(page).getByRole('heading')).toHaveText('Contesti in Orto sul tetto');

  await choose('Orto sul tetto', 'Altre opzioni');
  await dialog.getByRole('button', { name: 'ELIMINA Orto sul tetto' }).click();
  await dialog.getByRole('button', { name: 'Sì' }).click();
  // The deleted Oxel was the one in the preview, so the panel goes back to "Ferri Arredi", which
  // is also previewed on entering.
  await expect(panel(page).getByRole('heading')).toHaveText('Contesti in Ferri Arredi');
  await expect(cards).toHaveCount(6);
  await expect(figures).toContainText(/Oxel\s*35/);
});

// Two pages are open at once: Bruno reads the notice in `elsewhere`, and Anna invites him from
// `page`.
test('a closed notice of invitations reappears only with a new invitation', async ({ page, elsewhere }) => {
  const notice = elsewhere.locator('vn-new-invitations');
  await enter(elsewhere, 'bruno');
  await expect(notice).toHaveText(/Hai 1\s+nuovo invito/);
  await notice.getByRole('button', { name: 'Chiudi' }).click();
  const apps = elsewhere.getByRole('navigation', { name: 'App' });
  // Leaves the dashboard and returns by links. No reload takes place, so this is about moving
  // within the app.
  await apps.getByRole('link', { name: 'Inviti' }).click();
  await apps.getByRole('link', { name: 'Dashboard' }).click();
  // Waits until the dashboard is back. Otherwise the notice could count as empty just because
  // nothing has been drawn yet.
  await expect(row(elsewhere).locator('vn-box-card').first()).toBeVisible();
  await expect(notice).toBeEmpty();

  await enter(page, 'anna', 'context/38/people');
  await page.getByRole('button', { name: 'Invita Persone' }).first().click();
  const dialog = page.getByRole('dialog');
  // The keyboard types into whatever has the focus, so the field must have it first.
  await expect(dialog.getByLabel('Email')).toBeFocused();
  await page.keyboard.type('Bruno March');
  await dialog.getByRole('option', { name: /Bruno Marchetti/ }).click();
  await dialog.getByLabel('Bar').check();
  await dialog.getByRole('button', { name: 'Invita', exact: true }).click();
  // Bruno's page shows the second invitation without being reloaded, and the wording changes from
  // singular to plural.
  await expect(notice).toHaveText(/Hai 2\s+nuovi inviti/);
  await notice.getByRole('link').click();
  await expect(elsewhere.locator('vn-invitations li')).toHaveCount(2);
});

test('leads users without an Oxel to their invitations, or to creating an Oxel if there are none', async ({
  page,
  service,
}) => {
  const main = page.getByRole('main');
  await enter(page, 'anna');
  // The list and the count are replaced together, so that both say that Anna has no Oxel.
  await service.answer({ path: 'place/update', action: 'list', status: 200, body: [] });
  await service.answer({ path: 'summary/places-count', status: 200, body: { total: 0 } });
  await page.reload();
  await expect(main.getByRole('heading', { name: 'Hai 3 nuovi inviti' })).toBeVisible();
  await expect(main.getByRole('link', { name: 'Vedi gli inviti' })).toBeVisible();
  // The Oxels stay empty from before. Only the invitations change now, which turns the advice from
  // reading them to creating an Oxel.
  await service.answer({ path: 'received-invitations', status: 200, body: [] });
  await page.reload();
  await main.getByRole('button', { name: 'Crea un Oxel' }).click();
  await expect(page.getByRole('dialog', { name: 'Crea un nuovo Oxel' })).toBeVisible();
});

test('keeps the focus in the list when the first Oxel is created and the last one deleted', async ({
  page,
}) => {
  const dialog = page.getByRole('dialog');
  // This element is there with and without Oxels, so it can take the focus when the button or card
  // that was in use disappears.
  const oxels = page.locator('vn-vontrel-summary-content');
  await enter(page, 'ugo');
  await press(oxels.getByRole('button', { name: 'Crea un Oxel' }));
  await press(dialog.getByRole('button', { name: 'Procedi' }));
  await dialog.getByLabel('Nome').fill('Orto');
  await dialog.getByLabel('Descrizione').fill('Chi annaffia');
  await press(dialog.getByRole('button', { name: 'Salva' }));
  await expect(oxel(page, 'Orto')).toBeVisible();
  await expect(oxels).toBeFocused();

  await press(row(page).getByRole('button', { name: 'Opzioni: Orto' }));
  await page.getByRole('menuitem', { name: 'Altre opzioni' }).press('Enter');
  await press(dialog.getByRole('button', { name: 'ELIMINA Orto' }));
  await press(dialog.getByRole('button', { name: 'Sì' }));
  await expect(oxels.getByRole('button', { name: 'Crea un Oxel' })).toBeVisible();
  await expect(oxels).toBeFocused();
});
