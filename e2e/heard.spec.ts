/*
 * Checks what users who can't see the page are told while they work by keyboard. An `Ear` is set
 * up before the first navigation wherever it is used: `reads` is given what has the focus, `hears`
 * the announcements, and `said` returns what was announced since `forget`. The long first test
 * walks from the login to the deletion of notes, and the others deal with searches, invitations,
 * forms, refused pages and messages of other people. Since many keys go to whatever has the focus,
 * a step often relies on the focus that the step before has checked.
 */
import { test } from './callers';
import { button, compose, startWriting } from './composing';
import { Ear } from './ear';
import { chooseFiles, dialog, enter, expect, press } from './fixtures';
import { hide } from './hidden-page';
import { banner, cards, listen } from './message-panel';

test('from signing in to a deletion, everything that happens is said, and nothing twice', async ({
  page,
}) => {
  const ear = await Ear.at(page);
  const main = page.getByRole('main');
  const apps = page.getByRole('navigation', { name: 'App' });
  await page.goto('public/login');
  // The typing below goes to whatever has the focus, so the email field must have it without a
  // click.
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

  // Focused once, but pressed twice: the button has to keep the focus while the list changes, or
  // the second Enter would miss it.
  await main.getByRole('button', { name: 'Pagina successiva' }).focus();
  for (const opened of ['Pagina 2 di 3', 'Pagina 3 di 3']) {
    await page.keyboard.press('Enter');
    await ear.hears(opened);
  }

  await press(main.getByRole('button', { name: 'Invita Persone' }).first(), 'Shift+Tab');
  await ear.reads(/^Invita .*, dialog, Email, combobox/);
  await page.keyboard.type('Bruno March');
  // Enter chooses from the suggestions, so it must wait until the typed beginning of the name has
  // brought the right one.
  await dialog(page).getByRole('option', { name: 'Bruno Marchetti' }).waitFor();
  await page.keyboard.press('Enter');
  await ear.hears('Hai scelto: Bruno Marchetti');
  await page.keyboard.press('Escape');
  await press(page.getByRole('button', { name: 'Scarta le modifiche' }));

  await press(apps.getByRole('link', { name: 'Contesti' }), 'Shift+Tab');
  await ear.hears('Contesti, Ferri Arredi');
  await press(page.locator('vn-contexts').getByRole('link', { name: 'Commesse' }));
  await ear.reads(/^Commesse, heading, Contesti$/);
  const messages = page.getByRole('complementary', { name: 'Messaggi' });
  await messages.getByRole('button', { name: 'Mostra più messaggi' }).press('Enter');
  await ear.reads(/^.+, .+ \d.+: .+, listitem$/);
  await compose(page, 'Ecco.', 'Membri');
  await press(button(page, 'Allega'));
  await press(button(page, 'File'));
  await ear.reads(/, Scegli i file, button$/);
  const buffer = Buffer.from('%PDF');
  // The line before the buffer has confirmed that the focus is on the button for choosing files,
  // so `:focus` means this button.
  await chooseFiles(page.locator(':focus'), { name: 'Ante.pdf', mimeType: 'application/pdf', buffer });
  await ear.hears('File in caricamento: Ante.pdf', 'File caricati: Ante.pdf');
  await press(button(page, 'INVIA'));
  await ear.hears('Messaggio inviato');

  await page.getByRole('button', { name: 'App', exact: true }).press('Enter');
  await press(page.locator('vn-app-drawer').getByRole('link', { name: 'Notes' }));
  await ear.hears('Notes, Commesse');
  // The toast of the first deletion is still there when the second one is confirmed.
  for (const [note, next] of [
    ['Il giorno della consegna', 'Colori'],
    ['Colori', '.+'],
  ]) {
    // `next` is the note whose button gets the focus after the deletion. For the first note that
    // is "Colori", which is then deleted itself; after it, `.+` accepts any name.
    await press(main.getByRole('button', { name: `Opzioni: ${note}` }));
    await ear.reads(/^Modifica, menuitem$/);
    await page.keyboard.press('ArrowDown');
    await page.keyboard.press('Enter');
    await ear.reads(new RegExp(`^Opzioni per questo contenuto, dialog, ${note}, Modifica permessi, button$`));
    await press(dialog(page).getByRole('button', { name: 'Elimina questo contenuto' }));
    // The question starts on "No", so a second Enter pressed by mistake deletes nothing.
    await ear.reads(/^No, button, Vuoi davvero eliminare questo contenuto\?$/);
    await press(dialog(page).getByRole('button', { name: 'Sì' }));
    await ear.hears(`Eliminato: ${note}`);
    await ear.reads(new RegExp(`^${next}, button$`));
  }
});

test('wherever one chooses a box, a search tells what it has found, and only that', async ({ page }) => {
  const ear = await Ear.at(page);
  // Looked up anew at each use, so the same locator serves the three dialogs opened one after
  // another.
  const search = dialog(page).getByRole('combobox');
  await enter(page, 'anna', 'context/101/list');
  // Runs the same two searches in whichever dialog is open. `cucina` is the announcement expected
  // for the first one, as the number of results depends on the dialog.
  const searchFor = async (cucina: string) => {
    await expect(dialog(page).getByRole('button', { name: /^(Hotel Belvedere|Produzione)/ })).toBeVisible();
    // Forgets what was said while the dialog opened, once its boxes are there, so that what
    // follows comes from the search.
    await ear.forget();
    for (const [text, told] of [
      ['cucina', cucina],
      ['zabaione', 'Nessun risultato per “zabaione”'],
    ]) {
      await search.fill(text);
      await page.keyboard.press('Enter');
      await ear.hears(told);
    }
    await press(dialog(page).getByRole('button', { name: 'Svuota la ricerca' }));
    // The button that was pressed is of no use once the field is empty, so the focus has to return
    // to the field.
    await expect(search).toBeFocused();
  };
  await press(page.getByRole('button', { name: 'Navigazione' }));
  await searchFor('Risultati per “cucina”: 2');
  await press(dialog(page).getByRole('button', { name: 'Go UP' }));
  await ear.hears('Ferri Arredi');
  await page.keyboard.press('Escape');

  // The context that is to be moved isn't among its own destinations.
  await press(page.getByRole('button', { name: 'Opzioni: Cucina famiglia Rossi' }));
  await page.getByRole('menuitem', { name: 'Sposta Contesto' }).press('Enter');
  await press(dialog(page).getByRole('button', { name: 'Prossimo' }));
  // One result less than in the navigation, 2 - 1 = 1, because the box being moved is itself a
  // match.
  await searchFor('Risultati per “cucina”: 1');
  await page.keyboard.press('Escape');

  await startWriting(page);
  await press(dialog(page).getByRole('button', { name: 'Nel contesto' }), 'Shift+Tab');
  await searchFor('Risultati per “cucina”: 2');
});

test('each accepted invitation is said once, and after the last one the focus is on what is there instead', async ({
  page,
}) => {
  const ear = await Ear.at(page);
  const main = page.getByRole('main');
  await enter(page, 'anna', 'invitations');
  for (const oxel of ['Mercatino dell’usato', 'Corso di ceramica', 'Calcetto del martedì']) {
    // An accepted invitation leaves the list, so the first entry is a different one in each round.
    // The names must therefore stand in the order of the list.
    await press(main.getByRole('listitem').first().getByRole('button', { name: 'Accetta' }));
    await ear.hears(new RegExp(`^Ora fai parte di ${oxel} ?Apri$`));
  }
  // The last button has vanished along with its entry. If the focus were lost with it, `:focus`
  // would find nothing in the main part.
  await expect(main.locator(':focus')).toContainText('Non ci sono altri inviti');
});

test('a message deleted while another window is in front leaves the focus beside it', async ({
  page,
  service,
}) => {
  await enter(page, 'anna', 'context/110');
  const message = cards(page).filter({ has: page.getByRole('button', { name: 'Opzioni' }) });
  await message.first().getByRole('button', { name: 'Opzioni' }).first().press('Enter');
  await page.getByRole('menuitem', { name: 'Elimina' }).press('Enter');
  // The delay keeps the deletion unfinished for half a second, so that the page is hidden before
  // the answer arrives. It has to be set before the confirmation.
  await service.answer({ action: 'delete-msg', delay: 500 });
  await press(page.getByRole('alertdialog').getByRole('button', { name: 'OK' }));
  await hide(page);
  // Matches a card that has the focus itself. If the focus had fallen back to the body, there
  // would be no such card.
  await expect(cards(page).and(page.locator(':focus'))).toBeVisible();
});

test('going back to the former step of a form tells its name', async ({ page }) => {
  const ear = await Ear.at(page);
  await enter(page, 'anna', 'service-provider/54/edit');
  for (const step of ["Dati dell'utente", 'Il tuo indirizzo']) {
    await press(page.getByRole('button', { name: 'Prossimo' }));
    await ear.reads(new RegExp(`^${step}, heading$`));
  }
  // Two steps forward have led to the address, so one step back is the user's data again.
  await page.goBack();
  await ear.hears("Dati dell'utente");
});

test('what is missing before a message can be sent is said when one leaves a field, not while one writes', async ({
  page,
}) => {
  const ear = await Ear.at(page);
  await enter(page, 'anna', 'context/101');
  await compose(page, 'Ecco.', 'Membri');
  await press(button(page, 'Allega'));
  await press(button(page, 'Attività'));
  await ear.reads(/, Nome Attività, textbox/);
  await ear.forget();
  await page.keyboard.type('Misure');
  // The hint is on the screen already while one writes. Waiting for it makes the silence checked
  // next meaningful, since there is by now something that could have been said.
  await expect(dialog(page).getByText('Da completare: Descrizione')).toBeVisible();
  expect(await ear.said()).toEqual([]);
  await page.keyboard.press('Tab');
  await ear.hears('Da completare: Descrizione');
});

test('after a page that was refused, Tab reaches the ways out, and the next page begins at its heading', async ({
  page,
  service,
}) => {
  await enter(page, 'anna', 'context/101/list');
  const main = page.getByRole('main');
  const context = main.getByRole('link', { name: 'Cucina famiglia Rossi' }).first();
  await expect(context).toBeVisible();
  // Set after the list has loaded, so that the refusal meets the opening of the box. As it happens
  // once, "Riprova" succeeds later.
  await service.answer({ path: 'place/update', refuse: { error: 'Non ora' }, times: 1 });
  await press(context);
  await expect(main.getByRole('alert')).toHaveText('Non ora');
  // With the focus on the main part itself, the next Tab reaches the first link inside it, not the
  // top of the page.
  await expect(main).toBeFocused();
  await page.keyboard.press('Tab');
  await expect(main.getByRole('link', { name: 'Oxel' })).toBeFocused();
  await press(main.getByRole('button', { name: 'Riprova' }));
  await expect(page.getByRole('heading', { name: 'Cucina famiglia Rossi', level: 1 })).toBeFocused();
});

test('while others write, nothing is repeated and nothing interrupts, for a minute', async ({
  page,
  signedIn,
}) => {
  const [bruno, marta] = await Promise.all([signedIn('bruno'), signedIn('marta')]);
  const ear = await Ear.at(page);
  await listen(page, 'anna', 'context/110');
  await ear.forget();
  for (const text of ['Il piano è arrivato.', 'Il lavello no.', 'Arriva alle tre.']) {
    await bruno.write(110, text);
    // Asks for a single message, the newest, which is the one Bruno has just written, so that
    // Marta replies to it.
    const [{ id }] = await marta.ask('GET', 'context/110/messages?per_page=1');
    await marta.update('reply-msg', { msgid: id, content: 'Chi lo monta?' });
    await expect(banner(page)).toBeVisible();
    // Moves the page's clock on and fires the timers due in this time, without waiting for it.
    // Three rounds of 20 seconds make the minute.
    await page.clock.runFor(20_000);
  }
  // Three messages and three replies have arrived, yet one announcement is enough while the banner
  // stays, and it waits for the speech in progress to end.
  expect(await ear.said()).toEqual([{ text: 'Vedi nuovi messaggi', interrupts: false }]);
});
