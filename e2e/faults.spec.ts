import { Locator, Page } from '@playwright/test';

import { Caller, test } from './callers';
import { expect, signIn } from './fixtures';

/** "Cucina famiglia Rossi", a context of "Commesse" in "Ferri Arredi". */
const BOX = 110;
const WORDS = 'Solo una volta';

/** Something that a user creates, changes or deletes: one row, and every fault is tried on it. */
interface Deed {
  name: string;
  address: string;
  /** What has to be there before. */
  prepare?: (anna: Caller) => Promise<unknown>;
  /** Goes to the last step, or stays there. */
  open: (page: Page) => Promise<void>;
  /** Where the words stand until they are sent; what else the form needs. Nothing is written to delete something. */
  field?: (page: Page) => Locator;
  complete?: (page: Page) => Promise<void>;
  send: (page: Page) => Locator;
  request: { method?: string; path: string; action?: string };
  /** What is there at the service, whatever the page says. */
  list: (anna: Caller) => Promise<{ name?: string; content?: string }[]>;
}

const dialog = (page: Page) => page.getByRole('dialog');
const message = (page: Page) => page.locator('vn-message').first();
const reply = (page: Page) => message(page).locator('vn-reply').first();
const box = (page: Page, name: string) => page.getByRole('main').locator('vn-box-card', { hasText: name });

async function writeMessage(anna: Caller, content: string): Promise<void> {
  const { groups } = await anna.ask('GET', `context/${BOX}/groups?active=true`);
  await anna.update('insert-msg', { objid: BOX, to: groups, content, extracontent: '' });
}

async function writeReply(anna: Caller, content: string): Promise<void> {
  await writeMessage(anna, 'Chi porta il furgone?');
  await anna.update('reply-msg', { msgid: (await messages(anna))[0].id, content });
}

const createBox = (anna: Caller, path: string, name: string, home: object) =>
  anna.ask('POST', path, { name, descr: 'Per prova', image: '', sesscheck: anna.user.id, ...home });
const createContext = (anna: Caller, name: string) =>
  createBox(anna, 'context/create', name, { parentid: 101 });
const createOxel = (anna: Caller, name: string) => createBox(anna, 'place/create', name, { cluster_id: 1 });

const messages = (anna: Caller) => anna.ask('GET', `context/${BOX}/messages`);
const replies = async (anna: Caller) => anna.update('get-replies', { msgid: (await messages(anna))[0].id });
const contexts = async (anna: Caller) => (await anna.ask('GET', 'context?objid=101&page_number=1')).data;
const oxels = (anna: Caller) => anna.ask('POST', 'place/update', { action: 'list', per_page: 100 });

async function choose(page: Page, card: Locator, entry: string): Promise<void> {
  await card.getByRole('button', { name: 'Opzioni' }).first().click();
  await page.getByRole('menuitem', { name: entry }).click();
}

const name = (page: Page) => dialog(page).getByLabel('Nome');

const describe = (page: Page) => dialog(page).getByLabel('Descrizione').fill('Per prova');

async function unless(isThere: Locator, ...steps: Locator[]): Promise<void> {
  if (!(await isThere.isVisible())) {
    for (const step of steps) {
      await step.click();
    }
  }
}

async function edit(page: Page, card: Locator, field: Locator): Promise<void> {
  if (!(await field.isVisible())) {
    await choose(page, card, 'Modifica');
  }
}

async function removeBox(page: Page): Promise<void> {
  if (!(await dialog(page).isVisible())) {
    await choose(page, box(page, WORDS), 'Altre opzioni');
    await dialog(page)
      .getByRole('button', { name: `ELIMINA ${WORDS}` })
      .click();
  }
}

const answer = (page: Page) => message(page).getByPlaceholder('Rispondi...');
const text = (page: Page) => dialog(page).getByLabel('Scrivi un messaggio in questo Contesto');
const save = (page: Page) => page.getByRole('button', { name: 'Salva' });
const ok = (page: Page) => page.getByRole('alertdialog').getByRole('button', { name: 'OK' });
const yes = (page: Page) => dialog(page).getByRole('button', { name: 'Sì' });
const messageUpdate = (action: string) => ({ path: 'message/messageUpdate', action });

const deeds: Deed[] = [
  {
    name: 'a new message',
    address: `context/${BOX}`,
    open: (page) => unless(dialog(page), page.getByRole('button', { name: 'Scrivi un messaggio' })),
    field: text,
    complete: async (page) => {
      for (const choice of ['Ai gruppi', 'Membri', 'DONE']) {
        await dialog(page).getByRole('button', { name: choice }).click();
      }
    },
    send: (page) => dialog(page).getByRole('button', { name: 'INVIA' }),
    request: messageUpdate('insert-msg'),
    list: messages,
  },
  {
    name: 'another text for a message',
    address: `context/${BOX}`,
    prepare: (anna) => writeMessage(anna, 'Da correggere'),
    open: (page) => edit(page, message(page), message(page).getByRole('textbox')),
    field: (page) => message(page).getByRole('textbox'),
    send: save,
    request: { method: 'PUT', path: 'message/*' },
    list: messages,
  },
  {
    name: 'a message that goes',
    address: `context/${BOX}`,
    prepare: (anna) => writeMessage(anna, WORDS),
    open: (page) => choose(page, message(page), 'Elimina'),
    send: ok,
    request: messageUpdate('delete-msg'),
    list: messages,
  },
  {
    name: 'a reply',
    address: `context/${BOX}`,
    open: (page) => unless(answer(page), message(page).getByRole('button', { name: 'Rispondi' })),
    field: answer,
    send: (page) => message(page).getByRole('button', { name: 'Invia' }),
    request: messageUpdate('reply-msg'),
    list: replies,
  },
  {
    name: 'another text for a reply',
    address: `context/${BOX}`,
    prepare: (anna) => writeReply(anna, 'Da correggere'),
    open: (page) => edit(page, reply(page), reply(page).getByRole('textbox')),
    field: (page) => reply(page).getByRole('textbox'),
    send: save,
    request: { method: 'PUT', path: 'message/*' },
    list: replies,
  },
  {
    name: 'a reply that goes',
    address: `context/${BOX}`,
    prepare: (anna) => writeReply(anna, WORDS),
    open: (page) => choose(page, reply(page), 'Elimina'),
    send: ok,
    request: messageUpdate('delete-msg'),
    list: replies,
  },
  {
    name: 'a new context',
    address: 'context/101/list',
    open: (page) => unless(dialog(page), page.getByRole('button', { name: 'Nuovo Contesto' })),
    field: name,
    complete: describe,
    send: save,
    request: { path: 'context/create' },
    list: contexts,
  },
  {
    name: 'another name for a context',
    address: 'context/101/list',
    prepare: (anna) => createContext(anna, 'Da correggere'),
    open: (page) => edit(page, box(page, 'Da correggere'), name(page)),
    field: name,
    send: save,
    request: { method: 'PUT', path: 'context/update/*' },
    list: contexts,
  },
  {
    name: 'a context that goes',
    address: 'context/101/list',
    prepare: (anna) => createContext(anna, WORDS),
    open: removeBox,
    send: yes,
    request: { method: 'DELETE', path: 'context/delete/*' },
    list: contexts,
  },
  {
    name: 'a new Oxel',
    address: 'places',
    open: (page) =>
      unless(
        dialog(page),
        page.getByRole('button', { name: 'Nuovo Oxel' }),
        dialog(page).getByRole('button', { name: 'Procedi' }),
      ),
    field: name,
    complete: describe,
    send: save,
    request: { path: 'place/create' },
    list: oxels,
  },
  {
    name: 'another name for an Oxel',
    address: 'places',
    prepare: (anna) => createOxel(anna, 'Da correggere'),
    open: (page) => edit(page, box(page, 'Da correggere'), name(page)),
    field: name,
    send: save,
    request: { method: 'PUT', path: 'context/update/*' },
    list: oxels,
  },
  {
    name: 'an Oxel that goes',
    address: 'places',
    prepare: (anna) => createOxel(anna, WORDS),
    open: removeBox,
    send: yes,
    request: { method: 'DELETE', path: 'place/delete/*' },
    list: oxels,
  },
];

const wentWrong = 'Operazione non andata a buon fine';

/** `told` is what the user hears before trying again. A change that got no answer is made again by itself. */
const faults = [
  { fault: 'refused', effect: { refuse: { error: 'Non ora' } }, told: 'Non ora' },
  { fault: 'forbidden', effect: { status: 403 }, told: wentWrong },
  { fault: 'broken before it was done', effect: { drop: true }, told: wentWrong, isMadeAgain: true },
  { fault: 'broken when it was done', effect: { drop: 'answer' } },
  { fault: 'a fault of the service', effect: { status: 500 }, told: wentWrong, isMadeAgain: true },
  { fault: 'empty', effect: { empty: true }, told: wentWrong, isMadeAgain: true },
  { fault: 'slow', effect: { delay: 300 } },
  { fault: 'without a session', effect: { status: 401 }, told: 'La sessione è terminata' },
];

/** Closes what has to be closed, or signs in again: then everything is as it was. */
async function goOn(page: Page, address: string): Promise<void> {
  if (await page.getByRole('alertdialog').isVisible()) {
    await ok(page).click();
  } else if (page.url().endsWith('login')) {
    await page.getByLabel(/email/i).fill('anna@vontrel.example');
    await page.getByLabel(/password/i).fill('demo');
    await page.keyboard.press('Enter');
    await expect(page.getByRole('heading', { name: 'Ciao, Anna' })).toBeVisible();
    // As a link would lead there.
    await page.evaluate((path) => {
      history.pushState(null, '', path);
      dispatchEvent(new PopStateEvent('popstate'));
    }, `/app/${address}`);
    await expect(page.getByRole('heading', { name: 'Ciao, Anna' })).toBeHidden();
  }
}

for (const deed of deeds) {
  test(`${deed.name}: whatever happens, no word is lost and nothing is done twice`, async ({
    page,
    service,
    signedIn,
  }) => {
    test.slow();
    await signIn(page, 'anna');
    for (const { fault, effect, told, isMadeAgain } of faults) {
      await test.step(fault, async () => {
        await service.reset();
        const anna = await signedIn('anna');
        await deed.prepare?.(anna);
        await page.goto(deed.address);
        await deed.open(page);
        await deed.field?.(page).fill(WORDS);
        await deed.complete?.(page);
        await service.answer({ ...deed.request, ...effect, times: 1 });
        // Whoever waits presses twice.
        await deed.send(page).click({ clickCount: fault === 'slow' && deed.field ? 2 : 1 });

        if (told && !(isMadeAgain && deed.request.method === 'PUT')) {
          const notice = page.locator('[role=alert], [role=status], [role=alertdialog]', { hasText: told });
          await expect(notice).toBeVisible();
          await goOn(page, deed.address);
          await deed.open(page);
          if (deed.field) {
            await expect(deed.field(page)).toHaveValue(WORDS);
          }
          await deed.send(page).click();
        }

        const left = deed.field ? 1 : 0;
        const shown = page.locator('vn-message-text, vn-box-card .name').filter({ hasText: WORDS });
        await expect(shown).toHaveCount(left);
        await expect(page.locator('dialog')).toHaveCount(0);
        const found = (await deed.list(anna)).filter(({ name, content }) => (content ?? name) === WORDS);
        expect(found).toHaveLength(left);
      });
    }
  });
}
