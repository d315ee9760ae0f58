/*
 * Browser tests for moving a context, a node in a tree, to another place. They walk through the
 * dialog from the options menu over the choice of a destination to the confirmation, and then
 * check that path, explorer and lists agree with the service. Held requests let the user close the
 * dialog or leave the page before the answer arrives. The tests also follow the focus, since a
 * move can take away the card from which it was started.
 */
import { Page } from '@playwright/test';

import { test } from './callers';
import { enter, expect, hold, press } from './fixtures';

const dialog = (page: Page) => page.getByRole('dialog');
/**
 * The exact name matters: without it, "Sì" would also match the button "Sì, vai nel Contesto ..."
 * that follows a successful move.
 */
const button = (page: Page, name: string) => dialog(page).getByRole('button', { name, exact: true });
const card = (page: Page, name: string) => page.getByRole('main').locator('vn-box-card', { hasText: name });
const path = (page: Page) => page.getByRole('navigation', { name: 'Percorso' });

const KITCHEN = 'Cucina famiglia Rossi';

/**
 * Leaves the dialog at the choice of the destination. It needs a page on which the card of this
 * context is visible.
 */
async function beginToMove(page: Page): Promise<void> {
  await press(page.getByRole('button', { name: `Opzioni: ${KITCHEN}` }));
  await page.getByRole('menuitem', { name: 'Sposta Contesto' }).press('Enter');
  await press(button(page, 'Prossimo'));
}

test('moving a context updates path, explorer and lists, even if the user has gone elsewhere meanwhile', async ({
  page,
  signedIn,
}) => {
  const anna = await signedIn('anna');
  let parentid = 150;
  // Each round puts the new id into `parentid`, so the second context is created inside the first.
  // Afterwards the variable holds the id of the innermost one.
  for (const name of ['Pareti', 'Parete nord']) {
    const context = { name, parentid, action: 'create', sesscheck: anna.user.id };
    [{ id: parentid }] = await anna.ask('POST', 'context/create', context);
  }
  await enter(page, 'anna', 'context/101/list');
  const explorer = page.getByRole('dialog', { name: 'Navigazione' });
  await page.getByRole('button', { name: 'Navigazione' }).click();
  // The explorer is left inside the context that is about to move, so that it has an outdated
  // position to correct later.
  await explorer.getByRole('button', { name: KITCHEN }).click();
  await explorer.getByRole('button', { name: 'Chiudi' }).click();

  await beginToMove(page);
  await dialog(page).getByRole('combobox').fill('paret');
  await dialog(page).getByRole('combobox').press('Enter');
  await dialog(page).getByRole('button', { name: 'Parete nord' }).click();
  await expect(dialog(page).getByRole('alert')).toContainText('profondità massima di 4 livelli');
  // Both contexts found by the search lie within the one being moved. This one is refused as a
  // destination because a context can't be put below itself.
  await dialog(page).getByRole('button', { name: 'Pareti' }).first().click();
  await button(page, 'Seleziona').click();
  await expect(dialog(page).getByRole('alert')).toContainText('in un suo sottocontesto');

  await button(page, 'Go UP').click();
  await button(page, 'Go UP').click();
  await dialog(page).getByRole('button', { name: 'Produzione' }).click();
  await dialog(page).getByRole('button', { name: 'Taglio' }).click();
  await button(page, 'Seleziona').click();
  const answer = await hold(page, '**/movecontext/**');
  await button(page, 'Sì').click();
  await expect(dialog(page)).toContainText('Spostamento in corso');
  // The dialog is closed and the page changed while the move is still held. The path then shows
  // the old parent until the answer is released.
  await page.keyboard.press('Escape');
  await card(page, KITCHEN).getByRole('link').click();
  await expect(path(page)).toContainText('Commesse');
  await answer();

  await expect(page.getByText(`Spostato: ${KITCHEN}`)).toBeVisible();
  // No navigation takes place here: the path of the open page has to change by itself.
  await expect(path(page)).toContainText('Taglio');
  await page.getByRole('button', { name: 'Navigazione' }).click();
  await explorer.getByRole('button', { name: 'Go UP' }).click();
  await expect(explorer.getByRole('heading', { name: 'Taglio' })).toBeVisible();
  await expect(explorer.getByRole('button', { name: KITCHEN })).toBeVisible();
  await explorer.getByRole('button', { name: 'Chiudi' }).click();
  await page.getByRole('main').getByRole('link', { name: 'Go UP' }).click();
  await expect(page).toHaveURL(/context\/130\/list$/);
  await expect(page.getByRole('main').getByRole('heading', { level: 1 })).toHaveText('Taglio');
  await expect(card(page, KITCHEN)).toBeVisible();
  // Asks the service for the path of the innermost context, to show that the whole subtree has
  // moved along. The two new contexts got consecutive ids, hence `parentid - 1` for the outer one.
  const way = await anna.ask('POST', 'context/update', { action: 'get-objroot', objid: parentid });
  expect(way.map(({ id }: { id: number }) => id)).toEqual([1, 102, 130, 110, 150, parentid - 1, parentid]);
});

test('moves a context by keyboard, and only once the path of its destination has loaded', async ({
  page,
  service,
}) => {
  // On a busy device, the page of the destination is there before the closed dialog returns the focus.
  await page.addInitScript(() => {
    // The original function is kept before it is replaced, or the wrapper would call itself. Each
    // frame is then requested 150 ms later.
    const { requestAnimationFrame } = window;
    window.requestAnimationFrame = (draw) => Number(setTimeout(() => requestAnimationFrame(draw), 150));
  });
  await enter(page, 'anna', 'context/101/list');
  await beginToMove(page);
  await expect(button(page, 'Seleziona')).toBeDisabled();
  await press(dialog(page).getByRole('button', { name: 'Hotel Belvedere' }));
  // Refuses the path once. The move must not go on to the confirmation without it.
  await service.answer({ action: 'get-objroot', refuse: { error: 'Non ora' }, times: 1 });
  await press(button(page, 'Seleziona'));
  await expect(dialog(page).getByRole('alert')).toHaveText('Non ora');
  // Enter works only if the focus has stayed on the button after the error. The refusal is used
  // up, so this attempt succeeds.
  await page.keyboard.press('Enter');
  await press(button(page, 'Sì'));
  await press(button(page, 'Sì, vai nel Contesto Hotel Belvedere'));
  await expect(page).toHaveURL(/context\/115\/list$/);
  await expect(card(page, KITCHEN)).toBeVisible();
  await expect(page.getByRole('heading', { name: 'Hotel Belvedere', level: 1 })).toBeFocused();
  // Renamed to `address`, because `path` is already the helper for the navigation.
  const [{ path: address, query }] = await service.requests(/movecontext/);
  expect([address, query]).toEqual([
    'admin/movecontext/115/110',
    { Authentication: expect.stringMatching(/./), src: '110', dest: '115' },
  ]);
  await page.goBack();
  await expect(card(page, 'Hotel Belvedere')).toBeVisible();
  // Going back must not bring up the old list, in which the moved context was still present.
  await expect(card(page, KITCHEN)).toHaveCount(0);
});

test('reloads the list after a refused move, and keeps the focus in it', async ({ page, signedIn }) => {
  const anna = await signedIn('anna');
  await enter(page, 'anna', 'context/101/list');
  await beginToMove(page);
  await press(dialog(page).getByRole('button', { name: 'Hotel Belvedere' }));
  await press(button(page, 'Seleziona'));
  // Waiting for this button makes sure that the destination was accepted before the context is
  // deleted. The failure then belongs to the move itself.
  await expect(button(page, 'Sì')).toBeVisible();
  await anna.ask('DELETE', 'context/delete/110');
  // Holds the reload of the list, so that the outdated card is still there when the dialog closes
  // and the focus can return to it.
  const list = await hold(page, '**/context?*');
  await press(button(page, 'Sì'));
  await expect(dialog(page).getByRole('alert')).toContainText('non esiste');
  await page.keyboard.press('Escape');
  await expect(page.getByRole('button', { name: `Opzioni: ${KITCHEN}` })).toBeFocused();
  await list();
  await expect(card(page, KITCHEN)).toHaveCount(0);
  // The focused button disappears together with its card. The focus must then land on something
  // visible in the main area.
  await expect(page.getByRole('main').locator(':focus')).toBeVisible();
});
