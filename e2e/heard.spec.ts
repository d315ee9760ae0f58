import { Ear } from './ear';
import { dialog, press, test } from './fixtures';

test('from signing in to a deletion, everything that happens is said, and nothing twice', async ({
  page,
}) => {
  const ear = await Ear.at(page);
  const main = page.getByRole('main');
  const apps = page.getByRole('navigation', { name: 'App' });
  await page.goto('public/login');
  await ear.reads(/^La tua email, textbox/);
  await page.keyboard.type('anna@vontrel.example');
  await page.keyboard.press('Tab');
  await page.keyboard.type('demo');
  await page.keyboard.press('Enter');
  await ear.reads(/^Il mio Vontrel, heading, Dashboard$/);
  await ear.hears('Hai 3 nuovi inviti');

  await press(main.getByRole('link', { name: 'Ferri Arredi', exact: true }));
  await ear.reads(/^Ferri Arredi, heading, Dashboard$/);
  await press(apps.getByRole('link', { name: 'Persone' }), 'Shift+Tab');
  await ear.hears('Persone, Ferri Arredi');

  await press(main.getByRole('button', { name: 'Invita Persone' }).first());
  await ear.reads(/^Invita .*, dialog, Email \*, combobox/);
  await page.keyboard.type('Bruno March');
  await dialog(page).getByRole('option', { name: 'Bruno Marchetti' }).waitFor();
  await page.keyboard.press('Enter');
  await ear.hears('Hai scelto: Bruno Marchetti');
  await page.keyboard.press('Escape');
  await press(page.getByRole('button', { name: 'Scarta le modifiche' }));

  await press(page.getByRole('button', { name: 'App', exact: true }), 'Shift+Tab');
  await press(page.locator('vn-app-drawer').getByRole('link', { name: 'Notes' }));
  await ear.hears('Notes, Ferri Arredi');
  await press(main.getByRole('button', { name: 'Opzioni: Idee per lo stand' }));
  await ear.reads(/^Modifica, menuitem$/);
  await page.keyboard.press('ArrowDown');
  await page.keyboard.press('Enter');
  await ear.reads(/^Opzioni per questo contenuto, dialog, Idee per lo stand, Modifica permessi, button$/);
  await press(dialog(page).getByRole('button', { name: 'Elimina questo contenuto' }));
  await ear.reads(/^No, button, Vuoi davvero eliminare questo contenuto\?$/);
  await press(dialog(page).getByRole('button', { name: 'Sì' }));
  await ear.hears('Eliminato: Idee per lo stand');
  await ear.reads(/^Materiali approvati/);
});
