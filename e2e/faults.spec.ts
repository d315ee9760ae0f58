import { Locator, Page } from '@playwright/test';

import type { Group } from '../src/contract/groups';
import type { Message } from '../src/contract/messages';
import type { Member } from '../src/contract/people';
import type { Task, TaskAnswer } from '../src/contract/tasks';
import type { Certificate, DocType, Employee } from '../src/contract/training';
import { Caller, test } from './callers';
import { enter, expect, hold } from './fixtures';

/** "Cucina famiglia Rossi" for messages, "Festa a sorpresa per papà" for contexts. */
const BOX = 110;
const EMPTY_BOX = 33;

/** Something that a user creates, changes or deletes: one row, and every fault is tried on it. */
interface Deed {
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
  request: { method?: string; path: string; action?: string };
  /** Made twice it is made once, like any change. */
  isChange?: true;
  /** Where the words are to be seen then, if not in a card. */
  shown?: (page: Page) => Locator;
  /** What is there at the service, whatever the page says. */
  list: (anna: Caller) => Promise<{ name?: string; content?: string }[]>;
}

const dialog = (page: Page) => page.getByRole('dialog');
const text = (page: Page) => dialog(page).getByLabel('Scrivi un messaggio in questo Contesto');
const written = (page: Page) => page.locator('vn-message textarea');
const name = (page: Page) => dialog(page).getByLabel('Nome');
const save = (page: Page) => page.getByRole('button', { name: 'Salva' });
const ok = (page: Page) => page.getByRole('alertdialog').getByRole('button', { name: 'OK' });
const yes = (page: Page) => dialog(page).getByRole('button', { name: 'Sì' });
const describe = (page: Page) => dialog(page).getByLabel('Descrizione').fill('Per prova');

async function choose(page: Page, card: string, before: string, entry: string): Promise<void> {
  const options = page.locator(card, { hasText: before }).getByRole('button', { name: 'Opzioni' });
  await options.first().click();
  await page.getByRole('menuitem', { name: entry }).click();
}

async function askToRemove(page: Page, before: string): Promise<void> {
  await choose(page, 'vn-box-card', before, 'Altre opzioni');
  await dialog(page)
    .getByRole('button', { name: `ELIMINA ${before}` })
    .click();
}

/** What came with a message, from its card in a list. */
const edit = (page: Page, before: string) => choose(page, 'li.card', before, 'Modifica');

async function askToDelete(page: Page, before: string): Promise<void> {
  await choose(page, 'li.card', before, 'Altre opzioni');
  await tap(page, 'Elimina questo');
}

async function openEvent(page: Page, before: string): Promise<void> {
  const day = page.locator('[aria-current=date][aria-expanded]');
  if ((await day.getAttribute('aria-expanded')) === 'false') {
    await day.click();
  }
  await page.locator('vn-day-entries').getByRole('button', { name: before }).click();
}

async function beginToWrite(page: Page, button: string, field: string): Promise<void> {
  const change = dialog(page).getByRole('button', { name: button, exact: true });
  // Words that were not saved are there again by themselves.
  await expect(change.or(dialog(page).getByLabel(field))).toBeVisible();
  if (await change.isVisible()) {
    await change.click();
  }
}

const messages = (anna: Caller) => anna.ask('GET', `context/${BOX}/messages`);
const replies = async (anna: Caller) => {
  const ids: string[] = (await messages(anna)).slice(0, faults.length).map(({ id }: { id: string }) => id);
  return (await Promise.all(ids.map((msgid) => anna.update('get-replies', { msgid })))).flat();
};
const contexts = async (anna: Caller) =>
  (await anna.ask('GET', `context?objid=${EMPTY_BOX}&page_number=1`)).data;
const oxels = (anna: Caller) => anna.ask('POST', 'place/update', { action: 'list', per_page: 100 });

const writeMessage = (anna: Caller, content: string) => anna.write(BOX, content);

async function writeReply(anna: Caller, content: string): Promise<void> {
  await writeMessage(anna, 'Chi porta il furgone?');
  await anna.update('reply-msg', { msgid: (await messages(anna))[0].id, content });
}

const titles = async (anna: Caller) =>
  (await messages(anna)).flatMap(({ attachments }: Message) =>
    attachments.map((item) => ({ name: 'title' in item ? item.title : '' })),
  );

const createBox = (anna: Caller, path: string, name: string, home: object) =>
  anna.ask('POST', path, { name, descr: 'Per prova', image: '', sesscheck: anna.user.id, ...home });
const createContext = (anna: Caller, name: string) =>
  createBox(anna, 'context/create', name, { parentid: EMPTY_BOX });
const createOxel = (anna: Caller, name: string) => createBox(anna, 'place/create', name, { cluster_id: 1 });

/** A list of all that is of one kind, as its app asks for it. */
const listed = (path: string) => async (anna: Caller) => {
  const rows = await anna.ask('POST', path, { action: 'get', objid: BOX });
  return rows.map(({ title }: { title: string }) => ({ name: title }));
};

const addPicture = (caller: Caller, title: string) =>
  caller.write(BOX, 'Ecco', 'media', {
    type: 'dropbox-image',
    title,
    res_link: 'https://pictures.example/a.png',
    link: 'https://pictures.example/a',
  });
const addDocument = (caller: Caller, filename: string) =>
  caller.write(BOX, 'Ecco', 'files', { type: 'dropbox', filename, link: 'https://files.example/a' });
const addNote = (caller: Caller, title: string) =>
  caller.write(BOX, 'Ecco', 'blogging', { type: 'blogging', title, content: '<p>Noce</p>' });
const addEvent = (caller: Caller, title: string) => {
  const now = new Date().toISOString();
  return caller.write(BOX, 'Ecco', 'planner', {
    type: 'planner',
    title,
    descr: 'Noce',
    start: now,
    end: now,
  });
};
const openTasks = async (anna: Caller) => {
  const rows: Task[] = await anna.ask('POST', 'task/taskUpdate', { action: 'get', objid: BOX });
  return rows.filter(({ done }) => done === '0').map(({ title }) => ({ name: title }));
};

const addTemplate = async (anna: Caller, name: string) => {
  const { groups } = await anna.ask('GET', `context/${BOX}/groups?active=true`);
  const made = await anna.ask('POST', 'tasktemplates', {
    box_id: BOX,
    name,
    title: 'Per prova',
    content: 'Per prova',
    assigned_to: anna.user.id,
    responsible: anna.user.id,
    repeats: 'DAILY',
    repeat_every: 1,
    groups,
    task_start_day: 1,
    task_start_hour: 9,
    task_end_day: 1,
    task_end_hour: 9,
  });
  expect(made).not.toHaveProperty('error');
};
const templateNames = async (anna: Caller) => {
  const asked = { action: 'get', objid: BOX, page_number: 1 };
  const { templates } = await anna.ask('POST', 'task/taskUpdate', asked);
  return templates.map(({ name }: { name: string }) => ({ name }));
};
const openScheduler = (page: Page) => page.getByRole('tab', { name: 'Task Scheduler' }).click();

const addTask = (caller: Caller, title: string) => {
  const now = new Date().toISOString();
  return caller.write(BOX, 'Ecco', 'task', { type: 'tasks', title, text: 'Noce', start: now, end: now });
};

/** "Lezione 4, la sedia", where Anna is the teacher. Each fault has a student of its own. */
const LECTURE = 3701;
const answers = async (anna: Caller): Promise<TaskAnswer[]> => {
  const [{ id }] = await anna.ask('POST', 'task/taskUpdate', { action: 'get', objid: LECTURE });
  const reply = await anna.ask('GET', `tasks/homework/${id}/answer?context_id=${LECTURE}&per_page=200`);
  return reply.items;
};
const studentFor = (before: string) => faults.findIndex(({ fault }) => before.endsWith(` ${fault}`));

const createGroup = (anna: Caller, name: string) =>
  anna.ask('POST', 'group/update', { action: 'create', objid: BOX, name, descr: 'Per prova', category: '1' });
const groups = async (anna: Caller) => (await anna.ask('GET', `context/${BOX}/groups`)).groups;
const emptyGroups = async (anna: Caller) =>
  (await groups(anna)).filter(({ members }: Group) => members.total === 0);
const chooseGroup = async (page: Page, before: string, entry: string) => {
  const order = page.getByRole('button', { name: 'Primo inserito' });
  if (await order.isVisible()) {
    await order.click();
    await page.getByRole('menuitemradio', { name: 'Ultimo inserito' }).click();
  }
  await choose(page, 'vn-group', before, entry);
};

/** Each fault has somebody of his own, since people can't be made. */
const leavers = ['Bruno M', 'Elena', 'Fabio', 'Hamid', 'Marta', 'Nicola', 'Alessia', 'Andrea'];
const leaverFor = (before: string) => leavers[studentFor(before)];
const staying = async (anna: Caller) => {
  const { members } = await anna.ask('GET', `context/${BOX}/people`);
  const names: string[] = members.map(({ name, surname }: Member) => `${name} ${surname}`);
  return faults
    .filter((_, index) => names.some((name) => name.startsWith(leavers[index])))
    .map(({ fault }) => ({ name: `Prima: ${fault}` }));
};

const pending = async (anna: Caller) => (await anna.ask('GET', `context/${BOX}/invitations`)).invitations;
const received = async (anna: Caller): Promise<{ place_name: string }[]> =>
  anna.ask('GET', 'received-invitations');
/** Among the guests of a box. */
const invite = async (caller: Caller, box: number, name: string, email: string) => {
  const { groups } = await caller.ask('GET', `context/${box}/groups`);
  const guests = groups.find(({ category }: Group) => category === '2');
  const form = { action: 'invite', objid: box, to_mail: [{ name, email }], groupid: guests.id };
  expect(await caller.ask('POST', `context/${box}/invitations`, form)).not.toHaveProperty('error');
};
const mailOf = (name: string) => `${name.replace(/\W+/g, '-').toLowerCase()}@posta.example`;

/** "Produzione", and people there whose bio Anna may change: each fault has one of them. */
const WORKSHOP = 102;
const workers = [
  'Hamid Karimi',
  'Marta Rinaldi',
  'Emanuele Serra',
  'Giorgio Testa',
  'Jacopo Leone',
  'Omar Haddad',
  'Riccardo Pellegrini',
  'Tommaso Orlandi',
];
const bioOf = (worker: string) => `oxel/bio/${WORKSHOP}/${worker.toLowerCase().replace(' ', '-')}`;
const workerFor = (before: string) => workers[studentFor(before)];

const updating = (action: string) => ({ path: 'message/messageUpdate', action });
const ofMessages = { address: `context/${BOX}`, list: messages };
const ofReplies = { address: `context/${BOX}`, list: replies };
const ofContexts = { address: `context/${EMPTY_BOX}/list`, list: contexts };
const ofPictures = { address: `context/${BOX}/media`, list: listed('media/update') };
const ofDocuments = { address: `context/${BOX}/docs`, list: listed('doc/updateDoc') };
const ofNotes = { address: `context/${BOX}/notes`, list: listed('blog/updateBlog') };
const ofEvents = { address: `context/${BOX}/planner`, list: listed('planner/planUpdate') };
const ofTemplates = { address: `context/${BOX}/tasks`, list: templateNames };
const ofTasks = { address: `context/${BOX}/tasks`, list: listed('task/taskUpdate') };
const ofGroups = { address: `context/${BOX}/group`, list: groups };
const ofInvitations = { address: `context/${BOX}/people`, list: pending };
const ofBios = {
  address: `context/${WORKSHOP}/people`,
  prepare: (anna: Caller, user_oxel_title: string) =>
    anna.ask('PUT', bioOf(workerFor(user_oxel_title)), { user_oxel_title }),
  open: (page: Page, before: string) => choose(page, 'li.card', workerFor(before), "Modifica bio nell'Oxel"),
  field: (page: Page) => dialog(page).getByLabel('Titolo'),
  shown: (page: Page) => page.locator('vn-toasts'),
  list: async (anna: Caller) => {
    const replies = await Promise.all(workers.map((worker) => anna.ask('GET', bioOf(worker))));
    return replies.map(({ data }) => ({ name: data && data.user_oxel_title }));
  },
};
/** "Sicurezza sul lavoro". Of that month nobody has any document at first: each fault has a day of it. */
const SAFETY = 103;
const training = `env=production&context_id=${SAFETY}&app_uid=app-23-${SAFETY}`;
const ofCertificates = {
  address: `context/${SAFETY}/certificate-bi?created_after=1999-01-01&created_before=1999-01-31`,
  list: async (anna: Caller) => {
    const path = `kmxdata/certificates?${training}&issued_from=1999-01-01&issued_to=1999-02-28`;
    return (await anna.ask('GET', path)).items.map(({ note }: Certificate) => ({ name: note }));
  },
  prepare: async (anna: Caller, note: string) => {
    const { items } = await anna.ask('GET', `kmxdata/category/list?${training}`);
    const path = `kmxdata/certificates?${training}&doc_category_id=${items[0].id}`;
    const [known] = (await anna.ask('GET', path)).items;
    const made = await anna.ask('POST', 'kmxdata/certificates?env=production&doc_cat_id=-1', {
      context_id: SAFETY,
      app_uid: `app-23-${SAFETY}`,
      employees: [{ id: known.employee_id }],
      courses: [{ id: known.course_id }],
      issued_on: `1999-01-0${1 + studentFor(note)}`,
      note,
    });
    expect(made).not.toHaveProperty('error');
  },
  leave: (page: Page) => page.keyboard.press('Escape'),
};
const certificateOf = (page: Page, before: string) =>
  page.getByRole('row').filter({ hasText: `0${1 + studentFor(before)} gen 1999` });
const certificateNote = (page: Page) => dialog(page).getByLabel('Nota');
/** "Dispositivi di protezione" there. */
const PROTECTION = 5;
const ofRoles = {
  address: `context/${SAFETY}/certificate-bi/mansione`,
  list: async (anna: Caller) => namesOf(await anna.ask('GET', traits('mansione'))),
  shown: (page: Page) => page.locator('vn-traits tbody tr'),
  said: 'Tipo di documento salvato.',
  leave: (page: Page) => page.keyboard.press('Escape'),
};
const ofAttributes = {
  ...ofRoles,
  address: `context/${SAFETY}/certificate-bi/designation`,
  list: async (anna: Caller) => namesOf(await anna.ask('GET', traits('designation'))),
  field: (page: Page) => dialog(page).getByLabel('Titolo dell’attributo'),
};
const traits = (path: string) => `kmxdata/${path}?${training}&doc_category_id=${PROTECTION}`;
const namesOf = ({ items }: { items: { title: string }[] }) => items.map(({ title }) => ({ name: title }));
/** The newest first. */
const ofDocTypes = {
  address: `context/${SAFETY}/certificate-bi/courses?order=desc`,
  list: async (anna: Caller) => {
    const { items } = await anna.ask('GET', `kmxdata/courses?${training}&doc_category_id=-1`);
    return items.map(({ title }: DocType) => ({ name: title }));
  },
  prepare: async (anna: Caller, title: string) => {
    const { items } = await anna.ask('GET', `kmxdata/category/list?${training}`);
    const made = await anna.ask('POST', 'kmxdata/courses?env=production', {
      context_id: SAFETY,
      app_uid: `app-23-${SAFETY}`,
      document_category_id: items[0].id,
      title,
      type: 'PRIMO CORSO',
      expires_in: 5,
      required_by_law: 0,
    });
    expect(made).not.toHaveProperty('error');
  },
  leave: ofCertificates.leave,
};
const docTypeOf = (page: Page, before: string) => page.getByRole('row').filter({ hasText: before });
const docTypeTitle = (page: Page) => dialog(page).getByLabel('Titolo del tipo di documento');
const chooseDocType = async (page: Page, before: string, entry: string) => {
  await docTypeOf(page, before).getByRole('button', { name: 'Opzioni' }).click();
  await page.getByRole('menuitem', { name: entry }).click();
};

/** Works of art in "Vetrate". */
const WINDOWS = 2602;
const ofItems = {
  // All of them on one page.
  address: `context/${WINDOWS}/kmxdata?q=:`,
  prepare: (anna: Caller, value: string) =>
    anna.ask('POST', 'kmxdata/employee?env=production', {
      new_user: [{ key: 'first_name', value }],
      contract_type: [],
      action: 'CREATE',
      context_id: WINDOWS,
      app_uid: `app-22-${WINDOWS}`,
    }),
  field: (page: Page) => dialog(page).getByLabel('Titolo'),
  shown: (page: Page) => page.locator('vn-kmx-employees tbody tr'),
  list: async (anna: Caller) => {
    const { items } = await anna.askTraining(WINDOWS, '22', 'employees?env=production');
    return items.map(({ first_name }: Employee) => ({ name: first_name }));
  },
};
const ofOxels = { address: 'places', list: oxels };

async function tap(page: Page, ...names: string[]): Promise<void> {
  for (const name of names) {
    await dialog(page).getByRole('button', { name }).click();
  }
}

const newMessage = {
  ...ofMessages,
  open: (page: Page) => page.getByRole('button', { name: 'Scrivi un messaggio' }).click(),
  field: text,
  complete: (page: Page) => tap(page, 'Ai gruppi', 'Membri', 'Fatto'),
  send: (page: Page) => dialog(page).getByRole('button', { name: 'INVIA' }),
  request: updating('insert-msg'),
};

const deeds: Deed[] = [
  { name: 'a new message', ...newMessage },
  {
    name: 'a message with a video',
    ...newMessage,
    complete: async (page) => {
      await newMessage.complete(page);
      await tap(page, 'Allega', 'Video');
      const film = { name: 'film.mp4', mimeType: 'video/mp4', buffer: Buffer.from('film') };
      await page.locator('input[type=file]').setInputFiles(film);
    },
    list: async (anna) =>
      (await messages(anna)).filter(({ attachments }: Message) => attachments.length === 1),
  },
  {
    name: 'another text for a message',
    ...ofMessages,
    prepare: writeMessage,
    open: (page, before) => choose(page, 'vn-message', before, 'Modifica'),
    field: written,
    send: save,
    request: { method: 'PUT', path: 'message/*' },
  },
  {
    name: 'a message that goes',
    ...ofMessages,
    prepare: writeMessage,
    open: (page, before) => choose(page, 'vn-message', before, 'Elimina'),
    send: ok,
    request: updating('delete-msg'),
  },
  {
    name: 'another title for a note',
    address: `context/${BOX}`,
    prepare: addNote,
    open: async (page, before) => {
      await page.locator('vn-attachment-blog').getByRole('button', { name: before }).click();
      await choose(page, 'vn-note-preview', before, 'Modifica');
    },
    field: (page) => dialog(page).getByLabel('Aggiungi titolo'),
    send: save,
    leave: (page) => page.keyboard.press('Escape'),
    request: { path: 'blog/updateBlog', action: 'update' },
    list: titles,
  },
  {
    name: 'another title for a report',
    address: `context/${BOX}`,
    prepare: (anna, title) =>
      anna.write(BOX, 'Ecco', 'files', {
        type: 'power-bi',
        title,
        link: 'https://reports.example/a',
        pbi_report_id: 'a',
      }),
    open: async (page, before) => {
      await page.getByRole('complementary').getByRole('button', { name: before }).click();
      await tap(page, 'Dettagli');
      // Words that were not saved are there again by themselves.
      const edit = dialog(page).getByRole('button', { name: 'Modifica' });
      await expect(edit.or(dialog(page).getByLabel('Titolo'))).toBeVisible();
      if (await edit.isVisible()) {
        await edit.click();
      }
    },
    field: (page) => dialog(page).getByLabel('Titolo'),
    send: save,
    leave: (page) => page.keyboard.press('Escape'),
    request: { path: 'doc/updateDoc', action: 'update' },
    list: titles,
  },
  {
    name: 'another title for a picture',
    ...ofPictures,
    prepare: addPicture,
    open: edit,
    field: (page) => dialog(page).getByLabel('Titolo'),
    send: save,
    request: { path: 'media/update', action: 'update' },
  },
  {
    name: 'a picture that goes',
    ...ofPictures,
    prepare: addPicture,
    open: askToDelete,
    send: yes,
    request: { path: 'media/update', action: 'delete-mda' },
  },
  {
    name: 'another name for a document',
    ...ofDocuments,
    prepare: addDocument,
    open: edit,
    field: (page) => dialog(page).getByLabel('Nome del file'),
    send: save,
    request: { path: 'doc/updateDoc', action: 'update' },
  },
  {
    name: 'a document that goes',
    ...ofDocuments,
    prepare: addDocument,
    open: askToDelete,
    send: yes,
    request: { path: 'doc/updateDoc', action: 'delete-file' },
  },
  {
    name: 'a document for groups without her',
    ...ofDocuments,
    prepare: (_, before, bruno) => addDocument(bruno, before),
    open: async (page, before) => {
      await choose(page, 'li.card', before, 'Altre opzioni');
      await tap(page, 'Modifica permessi');
      await dialog(page).getByLabel('Membri').waitFor();
      for (const group of await dialog(page).getByRole('checkbox').all()) {
        await group.uncheck();
      }
      await dialog(page).getByLabel('Membri').check();
    },
    send: save,
    request: { path: 'doc/updateDoc', action: 'modify-rel-groups' },
  },
  {
    name: 'a note that goes',
    ...ofNotes,
    prepare: addNote,
    open: askToDelete,
    send: yes,
    request: { path: 'blog/updateBlog', action: 'delete-blg' },
  },
  {
    name: 'another title for an event',
    ...ofEvents,
    prepare: addEvent,
    open: async (page, before) => {
      await openEvent(page, before);
      await beginToWrite(page, 'Modifica evento', 'Aggiungi titolo');
    },
    field: (page) => dialog(page).getByLabel('Aggiungi titolo'),
    send: save,
    request: { path: 'planner/planUpdate', action: 'update' },
  },
  {
    name: 'another title for a task',
    ...ofTasks,
    prepare: addTask,
    open: async (page, before) => {
      await page.locator('li.card').getByRole('button', { name: before }).first().click();
      await beginToWrite(page, 'Modifica', 'Nome Attività');
    },
    field: (page) => dialog(page).getByLabel('Nome Attività'),
    send: save,
    request: { path: 'task/taskUpdate', action: 'update' },
  },
  {
    name: 'an event that goes',
    ...ofEvents,
    prepare: addEvent,
    open: async (page, before) => {
      await openEvent(page, before);
      await tap(page, 'Elimina evento');
    },
    send: yes,
    request: { path: 'planner/planUpdate', action: 'delete-cal' },
  },
  {
    name: 'a new schedule of tasks',
    ...ofTemplates,
    open: async (page) => {
      await openScheduler(page);
      await page.getByRole('button', { name: 'Aggiungi Task Scheduler' }).click();
    },
    field: (page) => dialog(page).getByLabel('Nome del Task Scheduler'),
    complete: async (page) => {
      await dialog(page).getByLabel('Titolo').fill('Per prova');
      await describe(page);
      await dialog(page).getByLabel('Membri').check();
      await dialog(page).getByLabel('Amministratori').check();
      for (const part of ['Assegnato a', 'Responsabile']) {
        await dialog(page).getByLabel(part).selectOption('Anna Ferri');
      }
    },
    send: save,
    request: { method: 'POST', path: 'tasktemplates' },
  },
  {
    name: 'another name for a schedule of tasks',
    ...ofTemplates,
    prepare: addTemplate,
    open: async (page, before) => {
      await openScheduler(page);
      await edit(page, before);
    },
    field: (page) => dialog(page).getByLabel('Nome del Task Scheduler'),
    send: save,
    request: { method: 'PUT', path: 'tasktemplates/*' },
  },
  {
    name: 'a schedule of tasks that goes',
    ...ofTemplates,
    prepare: addTemplate,
    open: async (page, before) => {
      await openScheduler(page);
      await choose(page, 'li.card', before, 'Altre opzioni');
    },
    send: yes,
    request: { method: 'DELETE', path: 'tasktemplates/*' },
  },
  {
    name: 'another comment on a homework',
    address: `context/${LECTURE}`,
    prepare: async (anna, comment) => {
      const { id } = (await answers(anna))[studentFor(comment)];
      await anna.ask('PUT', `tasks/homework/answer/${id}`, { status: 'SUBMITTED', comment });
    },
    open: async (page, before) => {
      await page.getByRole('button', { name: ': Ritratto di una sedia' }).click();
      const student = page.locator('vn-submissions tbody tr').nth(studentFor(before));
      await student.getByRole('button').click();
      await page.getByRole('row', { name: before }).getByRole('button', { name: 'Controlla' }).click();
    },
    field: (page) => dialog(page).getByLabel('Lascia un breve commento'),
    send: save,
    leave: (page) => page.keyboard.press('Escape'),
    request: { method: 'PUT', path: 'tasks/homework/answer/*' },
    list: async (anna) => (await answers(anna)).map(({ comment }) => ({ name: comment })),
  },
  {
    name: 'a task that is ticked off',
    ...ofTasks,
    list: openTasks,
    prepare: addTask,
    open: async () => undefined,
    send: (page, before) => page.locator('vn-task-details').getByRole('checkbox', { name: before }),
    gone: (page, before) => page.getByRole('checkbox', { name: before, checked: false }),
    request: { path: 'task/taskUpdate', action: 'update' },
  },
  {
    name: 'a bio in an Oxel',
    ...ofBios,
    prepare: (anna, before) => anna.ask('DELETE', bioOf(workerFor(before))),
    send: (page) => dialog(page).getByRole('button', { name: 'Crea bio' }),
    request: { method: 'POST', path: 'oxel/bio/*/*' },
    isChange: true,
  },
  {
    name: 'another title in an Oxel',
    ...ofBios,
    send: (page) => dialog(page).getByRole('button', { name: 'Aggiorna bio' }),
    request: { method: 'PUT', path: 'oxel/bio/*/*' },
  },
  {
    name: 'a bio that goes',
    ...ofBios,
    field: undefined,
    shown: undefined,
    open: async (page, before) => {
      await ofBios.open(page, before);
      await tap(page, 'Elimina bio');
    },
    send: yes,
    request: { method: 'DELETE', path: 'oxel/bio/*/*' },
  },
  {
    name: 'a reply',
    ...ofReplies,
    open: (page) => page.locator('vn-message').first().getByRole('button', { name: 'Rispondi' }).click(),
    field: written,
    send: (page) => page.locator('vn-message').getByRole('button', { name: 'Invia' }),
    request: updating('reply-msg'),
  },
  {
    name: 'another text for a reply',
    ...ofReplies,
    prepare: writeReply,
    open: (page, before) => choose(page, 'vn-reply', before, 'Modifica'),
    field: written,
    send: save,
    request: { method: 'PUT', path: 'message/*' },
  },
  {
    name: 'a reply that goes',
    ...ofReplies,
    prepare: writeReply,
    open: (page, before) => choose(page, 'vn-reply', before, 'Elimina'),
    send: ok,
    request: updating('delete-msg'),
  },
  {
    name: 'a new context',
    ...ofContexts,
    // The very first one is made from the empty list.
    open: (page) => page.getByRole('button', { name: /^(Crea un|Nuovo) Contesto$/ }).click(),
    field: name,
    complete: describe,
    send: save,
    request: { path: 'context/create' },
  },
  {
    name: 'another name for a context',
    ...ofContexts,
    prepare: createContext,
    open: (page, before) => choose(page, 'vn-box-card', before, 'Modifica'),
    field: name,
    send: save,
    request: { method: 'PUT', path: 'context/update/*' },
  },
  {
    name: 'a context that moves',
    ...ofContexts,
    prepare: async (anna, name) => {
      await createContext(anna, name);
      if (!(await contexts(anna)).some((row: { name: string }) => row.name === 'Altrove')) {
        await createContext(anna, 'Altrove');
      }
    },
    open: async (page, before) => {
      await choose(page, 'vn-box-card', before, 'Sposta Contesto');
      await tap(page, 'Prossimo', 'Altrove', 'Seleziona');
    },
    send: yes,
    leave: (page) => tap(page, 'No, resta qui'),
    request: { path: 'admin/movecontext/*/*' },
  },
  {
    name: 'a context that goes',
    ...ofContexts,
    prepare: createContext,
    open: askToRemove,
    send: yes,
    request: { method: 'DELETE', path: 'context/delete/*' },
  },
  {
    name: 'an invitation',
    ...ofInvitations,
    open: (page) => page.getByRole('button', { name: 'Invita Persone' }).first().click(),
    field: name,
    complete: async (page) => {
      await dialog(page).getByLabel('Ospiti').check();
      await dialog(page)
        .getByLabel('Email')
        .fill(mailOf(await name(page).inputValue()));
    },
    send: (page) => dialog(page).getByRole('button', { name: 'Invita', exact: true }),
    request: { method: 'POST', path: 'context/*/invitations' },
  },
  {
    name: 'an invitation that is taken back',
    ...ofInvitations,
    prepare: (anna, before) => invite(anna, BOX, before, mailOf(before)),
    open: (page, before) =>
      page.locator('li.card', { hasText: before }).getByRole('button', { name: 'Ritira' }).click(),
    send: yes,
    request: { path: 'group/update', action: 'delete-inv' },
  },
  {
    name: 'an invitation that is accepted',
    address: 'invitations',
    prepare: async (anna, before, bruno) => {
      const { id } = (await createOxel(bruno, before))[0];
      await invite(bruno, id, 'Anna', anna.user.email);
    },
    open: async () => undefined,
    send: (page, before) =>
      page.locator('li.card', { hasText: before }).getByRole('button', { name: 'Accetta' }),
    request: { path: 'group/update', action: 'accept' },
    list: async (anna) => (await received(anna)).map((row) => ({ name: row.place_name })),
  },
  {
    name: 'a new Oxel',
    ...ofOxels,
    open: async (page) => {
      await page.getByRole('button', { name: 'Nuovo Oxel' }).click();
      await dialog(page).getByRole('button', { name: 'Procedi' }).click();
    },
    field: name,
    complete: describe,
    send: save,
    request: { path: 'place/create' },
  },
  {
    name: 'another name for an Oxel',
    ...ofOxels,
    prepare: createOxel,
    open: (page, before) => choose(page, 'vn-box-card', before, 'Modifica'),
    field: name,
    send: save,
    request: { method: 'PUT', path: 'context/update/*' },
  },
  {
    name: 'an Oxel that goes',
    ...ofOxels,
    prepare: createOxel,
    open: askToRemove,
    send: yes,
    request: { method: 'DELETE', path: 'place/delete/*' },
  },
  {
    name: 'a new group',
    ...ofGroups,
    open: (page) => page.getByRole('button', { name: 'Nuovo Gruppo' }).click(),
    field: name,
    complete: describe,
    send: save,
    request: { path: 'group/update', action: 'create' },
  },
  {
    name: 'another name for a group',
    ...ofGroups,
    prepare: createGroup,
    open: (page, before) => chooseGroup(page, before, 'Modifica gruppo'),
    field: name,
    send: save,
    request: { path: 'group/update', action: 'update' },
  },
  {
    name: 'somebody who comes into a group',
    ...ofGroups,
    list: emptyGroups,
    prepare: createGroup,
    open: async (page, before) => {
      await chooseGroup(page, before, 'Modifica le persone');
      await dialog(page).getByRole('checkbox', { name: 'Elena Conti' }).check();
    },
    send: save,
    gone: (page, before) => page.locator('vn-group', { hasText: before }).getByText('Nessuna Persona'),
    request: { path: 'group/update', action: 'modify-gu' },
  },
  {
    name: 'a group that goes',
    ...ofGroups,
    prepare: createGroup,
    open: (page, before) => chooseGroup(page, before, 'Elimina gruppo'),
    send: yes,
    request: { path: 'group/update', action: 'delete' },
  },
  {
    name: 'somebody who is taken out of a box',
    address: `context/${BOX}/people`,
    open: (page, before) => choose(page, 'vn-person', leaverFor(before), 'Escludi da qui'),
    send: yes,
    gone: (page, before) => page.locator('vn-person', { hasText: leaverFor(before) }),
    request: { path: 'group/update', action: 'kickout-user' },
    list: staying,
  },
  {
    name: 'a new training document',
    ...ofCertificates,
    prepare: undefined,
    open: async (page) => {
      await page.getByRole('button', { name: 'Crea', exact: true }).click();
      await page.getByRole('button', { name: 'Aggiungi Documento' }).click();
    },
    field: certificateNote,
    complete: async (page) => {
      for (const [name, text] of [
        ['Seleziona persone', 'elena conti'],
        ['Scegli il tipo di documento', 'casco'],
      ]) {
        await dialog(page).getByRole('combobox', { name }).fill(text);
        await page.getByRole('option', { name: new RegExp(text.split(' ')[0], 'i') }).click();
      }
      await dialog(page).getByRole('textbox', { name: 'Data di rilascio' }).fill('5/2/1999');
    },
    send: save,
    said: 'Documento salvato.',
    request: { method: 'POST', path: 'kmxdata/certificates' },
  },
  {
    name: 'another note for a training document',
    ...ofCertificates,
    open: async (page, before) => {
      await certificateOf(page, before).getByRole('button', { name: 'Opzioni' }).click();
      await page.getByRole('menuitem', { name: 'Modifica' }).click();
    },
    field: certificateNote,
    send: save,
    said: 'Documento salvato.',
    request: { method: 'PATCH', path: 'kmxdata/certificates/*' },
    isChange: true,
  },
  {
    name: 'a training document that goes',
    ...ofCertificates,
    open: async (page, before) => {
      await certificateOf(page, before).getByRole('button', { name: 'Opzioni' }).click();
      await page.getByRole('menuitem', { name: 'Elimina', exact: true }).click();
    },
    send: (page) => dialog(page).getByRole('button', { name: 'Elimina documento' }),
    gone: certificateOf,
    request: { method: 'DELETE', path: 'kmxdata/certificates/*' },
  },
  {
    name: 'a new role',
    ...ofRoles,
    open: async (page) => {
      await page.getByRole('button', { name: 'Crea', exact: true }).click();
      await page.getByRole('button', { name: 'Aggiungi Gruppo/Tipologia' }).click();
    },
    field: (page) => dialog(page).getByLabel('Titolo del gruppo/tipologia'),
    send: save,
    request: { method: 'POST', path: 'kmxdata/mansione/course' },
  },
  {
    name: 'a new attribute',
    ...ofAttributes,
    open: async (page) => {
      await page.getByRole('button', { name: 'Crea', exact: true }).click();
      await page.getByRole('button', { name: 'Aggiungi Attributo' }).click();
    },
    send: save,
    request: { method: 'POST', path: 'kmxdata/designation/course' },
  },
  {
    name: 'another title for an attribute',
    ...ofAttributes,
    prepare: async (anna, title) => {
      const path = `kmxdata/designation/course?${training}&doc_cat_id=${PROTECTION}`;
      expect(await anna.ask('POST', path, { data: { title } })).not.toHaveProperty('error');
    },
    open: (page, before) => page.getByRole('button', { name: `Modifica: ${before}`, exact: true }).click(),
    send: save,
    request: { method: 'PUT', path: 'kmxdata/designation/course/*' },
  },
  {
    name: 'a new doc type',
    ...ofDocTypes,
    prepare: undefined,
    open: async (page) => {
      await page.getByRole('button', { name: 'Crea', exact: true }).click();
      await page.getByRole('button', { name: 'Aggiungi tipo di documento' }).click();
    },
    field: docTypeTitle,
    complete: async (page) => {
      await dialog(page).getByLabel('Scade dopo').fill('0');
      await dialog(page).getByLabel('Primo rilascio/Aggiornamento').selectOption('Primo rilascio');
      await dialog(page).getByLabel('È obbligatorio?').selectOption('No');
    },
    send: save,
    said: 'Tipo di documento salvato.',
    request: { method: 'POST', path: 'kmxdata/courses' },
  },
  {
    name: 'another title for a doc type',
    ...ofDocTypes,
    open: (page, before) => chooseDocType(page, before, 'Modifica'),
    field: docTypeTitle,
    send: save,
    said: 'Tipo di documento salvato.',
    request: { method: 'PATCH', path: 'kmxdata/courses/*' },
    isChange: true,
  },
  {
    name: 'a doc type that goes',
    ...ofDocTypes,
    open: (page, before) => chooseDocType(page, before, 'Elimina'),
    send: (page) => dialog(page).getByRole('button', { name: 'Elimina tipo di documento' }),
    gone: docTypeOf,
    request: { method: 'DELETE', path: 'kmxdata/courses/*' },
  },
  {
    name: 'a new work of art on record',
    ...ofItems,
    prepare: undefined,
    open: (page) => page.getByRole('button', { name: 'Nuova opera' }).click(),
    send: (page) => dialog(page).getByRole('button', { name: 'Crea' }),
    request: { method: 'POST', path: 'kmxdata/employee' },
  },
  {
    name: 'another title for a work of art',
    ...ofItems,
    open: (page, before) => page.getByRole('button', { name: before }).click(),
    send: save,
    request: { method: 'POST', path: 'kmxdata/employee' },
    isChange: true,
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
    await page.evaluate((path) => {
      history.pushState(null, '', path);
      dispatchEvent(new PopStateEvent('popstate'));
    }, `/app/${address}`);
    await expect(page.getByRole('heading', { name: 'Ciao, Anna' })).toBeHidden();
  }
}

for (const deed of deeds) {
  const { name, address, prepare, open, field, complete, send, gone, said, leave, request, list } = deed;
  const isChange =
    deed.isChange ?? (request.method === 'PUT' || /^(update|modify|kickout)/.test(request.action ?? ''));
  test(`${name}: whatever happens, no word is lost and nothing is done twice`, async ({
    page,
    service,
    signedIn,
  }) => {
    const anna = await signedIn('anna');
    const bruno = await signedIn('bruno');
    for (const { fault } of faults) {
      await prepare?.(anna, `Prima: ${fault}`, bruno);
    }
    // Room for all of them at once.
    await page.setViewportSize({ width: 1100, height: 2000 });
    await page.emulateMedia({ reducedMotion: 'reduce' });
    await enter(page, 'anna', address);

    for (const { fault, effect, told, isMadeAgain } of faults) {
      await test.step(fault, async () => {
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
for (const { name, address, prepare, open, send, request } of deeds.filter(
  ({ send, request }) => send === yes && request.action !== 'kickout-user',
)) {
  test(`${name}: a refusal is told after the dialog was closed, too`, async ({ page, service, signedIn }) => {
    await prepare?.(await signedIn('anna'), 'Prima: refused', await signedIn('bruno'));
    await page.setViewportSize({ width: 1100, height: 2000 });
    await enter(page, 'anna', address);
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
