/*
 * Tests the page of document types in a browser, with a service whose requests can be inspected
 * and whose answers can be refused, delayed or held back. The tests compare what the page shows
 * with what the service was asked, and some change data through the API while the page is open.
 * Prepared answers are set up before the step that asks for them, so that a failure or a change by
 * someone else falls at a chosen moment.
 */
import type { Page } from '@playwright/test';

import type { DocType, Mansione } from '../src/contract/training';
import { test } from './callers';
import { Category } from './category';
import { dialog, enter, expect, follow, hold, press, reach, showTab } from './fixtures';
import { add, pick, save, savedReport } from './training';

/** Id of the box "Corso antincendio". */
const SCHOOL = 501;
const TYPES = `context/${SCHOOL}/certificate-bi/courses`;

const rows = (page: Page) => page.getByRole('table', { name: 'Tipi di documento' }).locator('tbody tr');
const category = (page: Page) => page.getByRole('combobox', { name: 'Categoria di documenti' });
const counters = (page: Page) => page.getByRole('switch', { name: 'Mostra quanti documenti sono da fare' });

/** Report of the people who need a document of this type, one row each. */
const needing = (page: Page, title: string) =>
  savedReport(page, page.getByRole('button', { name: `Report: ${title}` }));

test('counts and reports the people who need a document, and updates both when one gets it', async ({
  page,
  service,
  signedIn,
}) => {
  await enter(page, 'anna', TYPES);
  await expect(rows(page).first()).toBeVisible();
  await add(page, 'Aggiungi tipo di documento');
  await reach(dialog(page).getByLabel('Titolo del tipo di documento'));
  await page.keyboard.type('Cambio turno');
  await reach(dialog(page).getByLabel('Scade dopo'));
  await page.keyboard.type('5');
  await dialog(page).getByLabel('Primo rilascio/Aggiornamento').selectOption('Primo rilascio');
  await dialog(page).getByLabel('Percentuale obiettivo').fill('80');
  await dialog(page).getByLabel('Obbligatorio per legge?').selectOption('Sì');
  await save(page, 'Tipo di documento salvato.');

  // Searches for the new type, because it is on the last page of the list.
  await press(page.getByRole('button', { name: 'Cerca', exact: true }).and(page.locator('[aria-haspopup]')));
  await pick(page, 'Tipi di documento', 'cambio turno');
  await press(dialog(page).getByRole('button', { name: 'Cerca' }));
  await expect(rows(page)).toHaveCount(1);
  const training = await Category.open('Formazione obbligatoria', await signedIn('anna'), SCHOOL);
  // The role "Capoturno" has 12 people, who all need the new document type.
  const role = await training.find<Required<Mansione>>('mansione', 'Capoturno');
  // The PUT carries the whole list of the role, so the courses it had are sent along with the new
  // one; a list with the new type alone would leave them out.
  const courses = [...role.courses, await training.find<DocType>('courses', 'Cambio turno')];
  await training.ask('PUT', `mansione/course/${role.id}`, { data: { ...role, courses } });

  // Turned on after the role has changed, so that the first counts asked for include its people.
  await counters(page).check();
  const counter = (count: number) =>
    rows(page).getByRole('link', { name: `Da fare: ${count}, Cambio turno`, exact: true });
  await expect(counter(12)).toBeVisible();

  const twelve = await needing(page, 'Cambio turno');
  expect(twelve).toHaveLength(12);

  const [holder, ...eleven] = twelve;
  await showTab(page, 'Documenti');
  await add(page, 'Aggiungi Documento');
  // A row such as `"A";"B";"C"` is split at `";"` into `"A`, `B` and `C"`. The first two joined
  // give `"A B`, and `replace` takes off the leading quote, which leaves `A B` to search for.
  await pick(page, 'Seleziona persone', holder.split('";"').slice(0, 2).join(' ').replace('"', ''));
  await pick(page, 'Scegli il tipo di documento', 'cambio turno');
  await dialog(page).getByRole('textbox', { name: 'Data di rilascio' }).fill('1/1');
  await save(page, 'Documento salvato.');
  await showTab(page, 'Tipi di documento');
  await expect(counter(11)).toBeVisible();
  expect(await needing(page, 'Cambio turno')).toEqual(eleven);

  // The training server must not get the user's session, and the service must not get the token of the app.
  const session = await page.evaluate(() => localStorage['authToken'].split(',')[0]);
  const [count] = await service.requests('courses-todo');
  const [asked] = await service.requests(/^report\/by-user\//);
  expect(asked.query).toMatchObject({ sort: 'id', page: 'asc' });
  // Searches the recorded requests as text, so the session would be found in the query and the
  // headers alike.
  expect(JSON.stringify([count, asked])).not.toContain(session);
  expect(asked.headers).not.toHaveProperty('authorization');
  // The other direction: the counters carry a token of their own, which none of the recorded
  // `kmxdata` requests may contain.
  const token = count.headers['authorization'].replace('Bearer ', '');
  expect(JSON.stringify(await service.requests(/^kmxdata/))).not.toContain(token);

  await press(counter(11), 'Shift+Tab');
  await expect(page.getByRole('table', { name: 'Statistiche' }).locator('tbody tr')).toHaveCount(11);
  const { searchParams } = new URL(page.url());
  expect(searchParams.get('filter_course_todo')).toBe('coursetodonew');
  expect(searchParams.get('filter_course_id')).toMatch(/^\d+$/);
});

test('failed counters can be retried, and a failed report shows its error without saving a file', async ({
  page,
  service,
}) => {
  const saved: string[] = [];
  // Registered before the page opens, so that a download at any point of the test ends up in
  // `saved`.
  page.on('download', (download) => saved.push(download.suggestedFilename()));
  await enter(page, 'anna', TYPES);
  await expect(rows(page)).not.toHaveCount(0);
  // `count()` doesn't wait, hence the check before it that rows have loaded.
  const count = await rows(page).count();
  // Refuses one request per row, so the refusals are used up when 'Riprova' asks again.
  await service.answer({
    base: 'training',
    path: 'courses-todo',
    refuse: { error: 'Non ora' },
    times: count,
  });
  await counters(page).check();
  await expect(rows(page).getByRole('alert')).toHaveText(Array(count).fill('Non ora'));
  await press(rows(page).first().getByRole('button', { name: 'Riprova' }));
  await expect(
    rows(page)
      .first()
      .getByRole('link', { name: /^Da fare: / }),
  ).toBeVisible();
  // The alerts of the other rows must go too, although 'Riprova' was pressed in the first row
  // alone.
  await expect(rows(page).getByRole('alert')).toHaveCount(0);

  // A refusal brings a message from the service, which is shown as it is; an empty answer or a
  // dropped connection brings none, so a general text is expected.
  for (const { effect, error } of [
    { effect: { refuse: { error: 'Report chiuso' } }, error: 'Report chiuso' },
    { effect: { empty: true }, error: 'Download non riuscito' },
    { effect: { drop: true }, error: 'Download non riuscito' },
  ]) {
    await service.answer({ base: 'training', path: 'report/by-user/*', times: 1, ...effect });
    await rows(page)
      .first()
      .getByRole('button', { name: /^Report: / })
      .click();
    const notice = page.locator('vn-toasts').getByRole('listitem').filter({ hasText: error });
    await expect(notice).toBeVisible();
    // The second and third case expect the same text, so a notice left open would satisfy the next
    // check before its own report has failed.
    await notice.getByRole('button', { name: 'Chiudi' }).click();
  }
  expect(saved).toEqual([]);

  // Leaves the counters unanswered for a minute. Turning the switch off and on asks for them
  // again, and another tab must still load while they are pending.
  await service.answer({ base: 'training', path: 'courses-todo', delay: 60_000 });
  await counters(page).uncheck();
  await counters(page).check();
  await expect(rows(page).getByRole('progressbar')).toHaveCount(count);
  await showTab(page, 'Documenti');
  await expect(page.getByRole('table', { name: 'Documenti' }).locator('tbody tr').first()).toBeVisible();
});

test('switching the category loads its document types, and edit buttons only where allowed', async ({
  page,
}) => {
  await enter(page, 'bruno', TYPES);
  const search = page.getByRole('main').locator('[aria-haspopup=dialog]', { hasText: 'Cerca' });
  const chips = page.getByRole('main').getByRole('button', { name: /^Rimuovi / });
  const menus = rows(page).getByRole('button', { name: /^Opzioni/ });
  await category(page).selectOption('Formazione obbligatoria');
  await expect(rows(page).first()).toBeVisible();
  // Must follow the wait for the first row: a table that is still empty has no menus either, and
  // the check would pass too early.
  await expect(menus).toHaveCount(0);
  const all = await rows(page).count();
  await search.click();
  await pick(page, 'Tipi di documento', 'rischio alto');
  await pick(page, 'Tipi di documento', 'preposto');
  await dialog(page).getByRole('button', { name: 'Cerca' }).click();
  await expect(rows(page)).toHaveCount(2);
  await page.reload();
  await expect(chips).toHaveCount(2);
  await press(chips.first());
  await expect(rows(page)).toHaveCount(1);

  await category(page).selectOption('Antincendio ed emergenze');
  await expect(chips).toHaveCount(0);
  await expect(menus).not.toHaveCount(0);
  await search.click();
  // This type was picked in the category left behind, so a result here would mean that the old
  // types are still on offer.
  await dialog(page).getByRole('combobox').fill('rischio alto');
  await expect(page.getByText('Nessun risultato per')).toBeVisible();
  await page.keyboard.press('Escape');
  await page.keyboard.press('Escape');
  // Going back restores the former category together with its one remaining filter.
  await page.goBack();
  await expect(rows(page)).toHaveCount(1);
  await press(chips.first());
  await expect(rows(page)).toHaveCount(all);
});

test('editing a document type keeps what others have changed, even if the list of shops failed to load', async ({
  page,
  service,
  signedIn,
}) => {
  // Set before the page opens, and `times: 1` lets the later retry succeed.
  await service.answer({ path: 'kmxdata/schema/employee/list-view', refuse: { error: 'Non ora' }, times: 1 });
  await enter(page, 'anna', TYPES);
  const row = rows(page).filter({ hasText: 'Aggiornamento preposto' });
  await row.getByRole('button', { name: /^Opzioni/ }).click();
  await page.getByRole('menuitem', { name: 'Modifica' }).click();
  await expect(dialog(page).getByRole('alert')).toHaveText('Non ora');
  await dialog(page).getByLabel('Scade dopo').fill('7');
  await pick(page, 'Aggiorna questi tipi di documento:', 'rischio alto');
  const id = await row.getByRole('cell').first().innerText();
  const training = await Category.open('Formazione obbligatoria', await signedIn('anna'), SCHOOL);
  const items = await training.list<DocType>('courses');
  const named = (title: string) => items.find((one) => one.title === title)!;
  // Plays the part of another user, who changes the note and the parents while the dialog still
  // holds the older version.
  await training.ask('PATCH', `courses/${id}`, [
    { field: 'note', value: { note: 'Con prova pratica' } },
    { field: 'parents', value: [named('Dirigente per la sicurezza')] },
  ]);

  await dialog(page).getByRole('button', { name: 'Riprova' }).click();
  await expect(dialog(page).getByLabel('Percentuale obiettivo')).toBeVisible();
  await expect(dialog(page).getByLabel('Scade dopo')).toHaveValue('7');
  await save(page, 'Tipo di documento salvato.');
  await expect(row).toContainText('7 anni');
  await expect(row).toContainText('Con prova pratica');
  const sent = await service.requests(`kmxdata/courses/${id}`);
  const parents = ['Dirigente per la sicurezza', 'Formazione specifica, rischio alto'].map((title) =>
    expect.objectContaining({ id: named(title).id }),
  );
  // The note isn't in the body, so the change made by others stays. `parents` combines the type
  // set through the API with the one picked in the dialog, and the typed '7' arrives as the number
  // 7. The last request is the one from the page, sent after the test's own PATCH.
  expect(sent.at(-1)!.body).toEqual([
    { field: 'parents', value: parents },
    { field: 'expires_in', value: { expires_in: 7 } },
  ]);
});

test('edits a type that new documents can no longer have, and deletes it in its own box', async ({
  page,
  service,
}) => {
  await enter(page, 'anna', TYPES);
  await category(page).selectOption('Macchine e attrezzature');
  await page.getByRole('button', { name: 'Titolo' }).click();
  const old = rows(page).filter({ hasText: 'Autoclave' });
  await old.getByRole('button', { name: /^Opzioni/ }).click();
  await page.getByRole('menuitem', { name: 'Modifica' }).click();
  await dialog(page).getByLabel('Scade dopo').fill('7');
  await save(page, 'Tipo di documento salvato.');
  await expect(old).toContainText('7 anni');

  await old.getByRole('button', { name: /^Opzioni/ }).click();
  await page.getByRole('menuitem', { name: 'Elimina' }).click();
  // Must be in place before the click, or the request would get through. The function it returns
  // lets the answer go.
  const answer = await hold(page, '**/kmxdata/courses?*');
  await dialog(page).getByRole('button', { name: 'Elimina' }).click();
  // The user opens another box with a training app before the service has told whether others have changed the type.
  await press(dialog(page).getByRole('button', { name: 'Chiudi' }));
  await follow(page, `context/2602/certificate-bi`);
  await expect(page.getByRole('table', { name: 'Documenti' }).locator('tbody tr').first()).toBeVisible();
  await answer();
  // The DELETE follows some time after the release, so the latest request is polled. Until then,
  // that is the request from the earlier edit.
  await expect
    .poll(async () => (await service.requests(/^kmxdata\/courses\/\d+$/)).at(-1)!.method)
    .toBe('DELETE');
  const [{ query, status }] = (await service.requests(/^kmxdata\/courses\/\d+$/)).slice(-1);
  // The deletion must name the box where it began, 501, and not 2602, which is open by now.
  expect([query['context_id'], query['app_uid'], status]).toEqual([`${SCHOOL}`, `app-23-${SCHOOL}`, 200]);
});

test("the mouse wheel over a number field scrolls the dialog and doesn't change the number", async ({
  page,
}) => {
  await enter(page, 'anna', TYPES);
  await add(page, 'Aggiungi tipo di documento');
  const years = dialog(page).getByLabel('Scade dopo');
  // `fill` leaves the focus in the field, and a focused number field under the pointer is where
  // the wheel could change the value.
  await years.fill('5');
  await years.hover();
  await page.mouse.wheel(0, 100);
  // The scroll position is checked first: once it is 100, the wheel has taken effect, and an
  // unchanged number afterwards means something.
  await expect(dialog(page)).toHaveJSProperty('scrollTop', 100);
  await expect(years).toBeFocused();
  await expect(years).toHaveValue('5');
});
