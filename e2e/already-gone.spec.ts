/*
 * Opens records that somebody else has deleted in the meantime, and checks that the user is told
 * so and that the card disappears. One list of openings is derived from the deeds and another is
 * written by hand; both run through the same test, which opens the record once, deletes it in a
 * second page and opens it again. The tests after it cover the limits of this: an empty answer or
 * an unrelated refusal must not remove anything, and messages and tasks are deleted by request
 * instead of in a second page.
 */
import type { Page } from '@playwright/test';

import type { Member } from '../src/contract/people';
import type { Task } from '../src/contract/tasks';
import { test } from './callers';
import { deeds, deletions } from './deeds/all';
import type { Deed } from './deeds/deed';
import { BOX, chooseFromMenu, clickInDialog } from './deeds/steps';
import { dialog, enter, expect } from './fixtures';

/** Name of the record, which the deeds expect in this form. */
const NAME = 'Prima: refused';

/**
 * Common form of the derived and the handwritten openings, so that one loop can test both.
 */
interface Opening {
  /**
   * Becomes part of the test's title, so it has to differ from the other names: Playwright refuses
   * two tests with the same title in a file.
   */
  name: string;
  /** The deed that creates and deletes the record. */
  deleting: Deed;
  /**
   * Where the record is opened. The deletion happens at the address of its own deed, which may be
   * another page.
   */
  address: string;
  /**
   * Has to work twice on the same page, before and after the deletion, without loading it again.
   */
  open: (page: Page, name: string) => Promise<unknown>;
}

/**
 * A name that no deed has gives undefined despite the assertion, and fails where the result is
 * first used. For an address in the list below, that is while the tests are being loaded.
 */
const deedNamed = (name: string) => deeds.find((deed) => deed.name === name)!;

/** Forms that don't open in a dialog of their own, and that of a group, which is below. */
const others = /message|reply|a note|a group|event|task in its details|bio/;
/**
 * The name, address and way of opening come from the deed that changes the record; the other deed
 * creates and deletes it. The filter looks at the name of the changing deed.
 */
const forms: Opening[] = deletions
  .filter(({ changing }) => !others.test(changing.name))
  .map(({ deleting, changing: { name, address, open } }) => ({ name, deleting, address, open }));

const views: Opening[] = [
  {
    name: 'a note, from its message',
    deleting: deedNamed('deleting a note'),
    address: `context/${BOX}`,
    open: (page, name) => page.locator('vn-attachment-blog').getByRole('button', { name }).click(),
  },
  {
    name: 'a picture',
    deleting: deedNamed('deleting a picture'),
    address: `context/${BOX}/media`,
    // Ignores the name and takes the first card, so the prepared picture has to be at the head of
    // the list.
    open: (page) => page.locator('li.card vn-media-picture').first().click(),
  },
  {
    name: 'the permissions of a document',
    deleting: deedNamed('deleting a document'),
    address: `context/${BOX}/docs`,
    // The menu leads to a first dialog, and its button to the permissions. Both steps have to work
    // although the document is gone, since the card is still on the page.
    open: async (page, name) => {
      await chooseFromMenu(page, 'li.card', name, 'Altre opzioni');
      await clickInDialog(page, 'Modifica permessi');
    },
  },
  {
    name: 'moving a context',
    deleting: deedNamed('deleting a context'),
    address: deedNamed('deleting a context').address,
    open: async (page, name) => {
      await chooseFromMenu(page, 'vn-box-card', name, 'Sposta Contesto');
      await clickInDialog(page, 'Prossimo');
    },
  },
  {
    name: 'renaming a group',
    deleting: deedNamed('deleting a group'),
    address: `context/${BOX}/group`,
    open: (page, name) => chooseFromMenu(page, 'vn-group', name, 'Modifica gruppo'),
  },
  {
    name: 'the people to choose for a group',
    deleting: deedNamed('deleting a group'),
    address: `context/${BOX}/group`,
    open: (page, name) => chooseFromMenu(page, 'vn-group', name, 'Modifica le persone'),
  },
  {
    name: 'more about a job',
    deleting: deedNamed('deleting a job'),
    address: deedNamed('deleting a job').address,
    open: (page, name) =>
      page.getByRole('row', { name }).getByRole('button', { name: 'informazioni aggiuntive' }).click(),
  },
];

/**
 * Waits until the dialog has gone, as an open one would keep the next click from reaching the
 * page.
 */
async function close(page: Page): Promise<void> {
  await dialog(page).getByRole('button', { name: 'Chiudi' }).first().click();
  await expect(dialog(page)).toHaveCount(0);
}

for (const { name, deleting, address, open } of [...forms, ...views]) {
  test(`whoever opens what somebody else has deleted is told so, and its card disappears: ${name}`, async ({
    page,
    elsewhere,
    signedIn,
  }) => {
    await deleting.prepare!(await signedIn('anna'), NAME, await signedIn('bruno'));
    // No live events arrive, as on a laptop that has just woken up.
    await page.routeWebSocket(/.*/, () => undefined);
    await enter(page, 'anna', address);
    // Opening the record while it exists shows that the steps work. The second opening must then
    // ask the server again, and not show what was read the first time.
    await open(page, NAME);
    await close(page);
    await enter(elsewhere, 'anna', deleting.address);
    await deleting.open(elsewhere, NAME);
    await deleting.send(elsewhere, NAME).click();
    // Some deeds say themselves what has to disappear. For the others, the name is searched in the
    // page and the message panel, outside of other dialogs.
    const card = (page: Page) =>
      deleting.gone?.(page, NAME) ?? page.locator('main, vn-message-panel').getByText(NAME);
    await expect(card(elsewhere)).toHaveCount(0);

    await open(page, NAME);
    await expect(dialog(page).getByRole('alert')).toContainText('Non è più qui');
    // Trying again or saving can't succeed any more, so neither is offered.
    await expect(dialog(page).getByRole('button', { name: /Riprova|Salva/ })).toHaveCount(0);
    await expect(card(page)).toHaveCount(0);
    await close(page);
    // The button that opened the dialog went away with the card. The focus has to find another
    // place in the page.
    await expect(page.locator('main :focus, vn-message-panel :focus')).toHaveCount(1);
  });
}

test('only what is certainly gone counts as gone', async ({ page, service, signedIn }) => {
  const anna = await signedIn('anna');
  const { members } = await anna.ask('GET', `context/${BOX}/people`);
  const change = async (action: string, surname: string, fields?: object) => {
    const { idu: tguser } = members.find((member: Member) => member.surname === surname);
    const form = { action, objid: BOX, tguser, ...fields };
    expect(await anna.ask('POST', 'group/update', form)).not.toHaveProperty('error');
  };
  // Nicola stays in the box but loses all groups. His empty list is a valid answer, unlike that
  // for Marta, who is removed below after her card has appeared.
  await change('modify-ug', 'Fontana', { newgroups: [] });
  await page.routeWebSocket(/.*/, () => undefined);
  await enter(page, 'anna', `context/${BOX}/people`);
  const person = (name: string) => page.locator('vn-person', { hasText: name });
  const showGroups = (name: string) => person(name).getByRole('button', { name: 'Vedi gruppi' }).click();
  await expect(person('Marta Rinaldi')).toBeVisible();
  await change('kickout-user', 'Rinaldi');

  await showGroups('Nicola Fontana');
  await expect(dialog(page)).toContainText('Questa persona non è in nessun gruppo.');
  await close(page);
  await showGroups('Marta Rinaldi');
  await expect(dialog(page).getByRole('alert')).toHaveText('Questa persona non è più qui: Marta Rinaldi.');
  await expect(person('Marta Rinaldi')).toHaveCount(0);
  await close(page);
  // Marta's removal must not take away the card of somebody whose list was merely empty.
  await expect(person('Nicola Fontana')).toBeVisible();

  await page.getByRole('link', { name: 'Gruppi' }).click();
  // A refusal for another reason says nothing about whether the group exists. Its text is shown as
  // it is, a retry is offered, and the group stays.
  await service.answer({ path: 'group/*/members', refuse: { error: 'Torna domani.' } });
  const group = page.locator('vn-group', { hasText: 'Membri' });
  await group.getByRole('button', { name: 'Persone in questo gruppo' }).click();
  await expect(dialog(page).getByRole('alert')).toHaveText('Torna domani.');
  await expect(dialog(page).getByRole('button', { name: 'Riprova' })).toBeVisible();
  await close(page);
  await expect(group).toBeVisible();
});

test('a toast tells that the message whose groups were opened is gone, since its card disappears', async ({
  page,
  signedIn,
}) => {
  const anna = await signedIn('anna');
  await anna.write(BOX, NAME);
  await page.routeWebSocket(/.*/, () => undefined);
  await enter(page, 'anna', `context/${BOX}`);
  const message = page.locator('vn-message-panel vn-message', { hasText: NAME });
  // The message has to be on the page before it is deleted, or there would be nothing left to
  // click.
  await expect(message).toBeVisible();
  const [{ id: msgid }] = await anna.ask('GET', `context/${BOX}/messages`);
  expect(await anna.update('delete-msg', { msgid })).toEqual({});
  await message.getByRole('button', { name: 'gruppi' }).click();
  await expect(page.locator('vn-toasts')).toContainText('Non è più qui');
  await expect(message).toHaveCount(0);
});

test('a deleted task is told to be gone, and its card disappears', async ({ page, signedIn }) => {
  const anna = await signedIn('anna');
  // Borrows only the preparation of this deed, to create the task; the steps that rename it aren't
  // used.
  await deedNamed('renaming a task in its details').prepare!(anna, NAME, anna);
  await page.routeWebSocket(/.*/, () => undefined);
  await enter(page, 'anna', `context/${BOX}/tasks`);
  const card = page.locator('li.card', { hasText: NAME });
  await expect(card).toBeVisible();
  const tasks: Task[] = await anna.ask('POST', 'task/taskUpdate', { action: 'get', objid: BOX });
  // Tasks are found by title here, since the preparation doesn't hand over the id.
  const { id: msgid } = tasks.find(({ title }) => title === NAME)!;
  expect(await anna.ask('POST', 'task/taskUpdate', { action: 'delete-blg', msgid })).not.toHaveProperty(
    'error',
  );
  await card.getByRole('button', { name: NAME }).first().click();
  await expect(dialog(page).getByRole('alert')).toContainText('Non è più qui');
  await expect(card).toHaveCount(0);
});
