/*
 * Serves the pages of several simulated apps: a portal, tables and figures of stored records, and
 * forms that add records. The folder in the path selects both the records and the app id that the
 * access is checked against. A table page goes from the path to an entry of pages, then filters
 * the records, and lets the entry's show function render them. A form posts to its own address,
 * stores a record through create and is redirected back to itself. Hono tries routes in the order
 * of registration, so that order matters here.
 */
import { Hono } from 'hono';
import { html } from 'hono/html';

import { wallClock } from '../clock';
import { readFields } from '../requests/serve';
import { Column, ListName, ListedThing, create, lists, things } from '../subjects/framed/data';
import { isGoodAccess } from '../subjects/framed/requests';
import { framedPage } from './framed-page';

type Markup = ReturnType<typeof html>;

/** Id of the app that opens the pages of each folder. */
const apps = new Map([
  ['showroom', '38'],
  ['farm', '38'],
  ['admin', '39'],
  ['operator', '40'],
  ['upsell', '42'],
  ['estimates', '43'],
  ['', '45'],
]);

/** Simulated external apps, which the client shows in frames. Each folder has records of its own. */
export const framedPages = new Hono();

// Has to be registered before "/:page", which would match this path too and answer 404, as pages
// has no entry of that name.
framedPages.get('/portal', (c) =>
  c.html(
    framedPage(
      'Voxley',
      html`<p>Benvenuto nel portale. Scegli dove entrare.</p>
        <ul>
          ${['Assemblea di gennaio', 'Sportello del personale', 'Mensa: il menù parlato'].map(
            (room) =>
              html`<li>
                ${room} <button type="button" onclick="this.textContent = 'Sei dentro'">Entra</button>
              </li>`,
          )}
        </ul>`,
    ),
  ),
);
// A path without a folder gets the empty folder name, which has an app id and records of its own
// like the others.
for (const path of ['/:page', '/:folder/:page']) {
  framedPages.get(path, (c) => {
    const { folder = '', page } = c.req.param() as Record<string, string>;
    const wanted = pages.get(page);
    if (!wanted || !apps.has(folder)) {
      return c.notFound();
    }
    const { title, list, show } = wanted;
    // The access has to be good for the app of this very folder, so the folder is checked against
    // apps beforehand.
    const isGood = isGoodAccess(apps.get(folder)!, c.req.query());
    const rows = things.all.filter((thing) => thing.place === folder && thing.list === list);
    // Without good access the rows aren't rendered, but the page still comes with its title and
    // the list of received parameters.
    const content = isGood
      ? show(rows)
      : html`<p role="alert">Questa pagina si può aprire solo da Vontrel.</p>`;
    return c.html(framedPage(title, html`${content} ${receivedQuery(c.req.query(), isGood)}`));
  });
}

// The client opens these pages without an access token, so only the path is checked.
framedPages.use('/:folder/:list/new', async (c, next) => {
  // Runs before both the GET and the POST handler below, which is why they can use folder and list
  // unchecked. hasOwn keeps inherited names such as "constructor" from passing as a list.
  const { folder, list } = c.req.param();
  return apps.has(folder) && Object.hasOwn(lists, list) ? next() : c.notFound();
});
framedPages.get('/:folder/:list/new', (c) => {
  // Without the parameter this compares with NaN, which equals no id, so the form appears without
  // a message.
  const created = things.all.find(({ id }) => id === Number(c.req.query('created')));
  return c.html(framedPage('', form(c.req.param('list') as ListName, created)));
});
framedPages.post('/:folder/:list/new', async (c) => {
  const { folder, list } = c.req.param() as { folder: string; list: ListName };
  const fields = await readFields(c);
  // Values are stored by position, in the order of the columns; the table reads them back by the
  // same index. A missing field becomes an empty string.
  const values = lists[list].columns.map(({ name }) => String(fields[name] ?? '').trim());
  const address = new URL(c.req.url);
  // One blank value is enough to create nothing; the redirect then leads back to the form all the
  // same.
  if (values.every(Boolean)) {
    address.searchParams.set('created', String(create(folder, list, values).id));
  }
  // Redirect after the POST: reloading the next page must not create the record again.
  return c.redirect(address.pathname + address.search, 303);
});

/**
 * The list determines which records a page gets; show may still narrow them down or sum them up.
 */
interface Page {
  readonly title: string;
  readonly list: ListName;
  readonly show: (rows: readonly ListedThing[]) => Markup;
}

const today = (): string => wallClock(Date.now()).slice(0, 10);
/**
 * The third value of a campaign is its date. Written as year, month and day, dates compare
 * correctly as text, and a campaign of today still counts as planned.
 */
const isPlanned = ({ values }: ListedThing): boolean => values[2] >= today();

/** Pages of the simulated apps on another host: each list has a page, and campaigns have two more. */
const pages = new Map<string, Page>([
  ...(Object.keys(lists) as ListName[]).map((list): [string, Page] => [
    list,
    { title: lists[list].title, list, show: (rows) => table(list, rows) },
  ]),
  [
    'schedule',
    {
      title: 'Campagne in programma',
      list: 'campaigns',
      show: (rows) => table('campaigns', rows.filter(isPlanned)),
    },
  ],
  ['dashboard', { title: 'Dashboard', list: 'campaigns', show: figures }],
]);

const terms = (values: Record<string, string>): Markup[] =>
  Object.entries(values).map(
    ([name, value]) =>
      html`<div>
        <dt>${name}</dt>
        <dd>${value}</dd>
      </div>`,
  );

/** Shows which query parameters the client sent. The access token itself stays hidden. */
const receivedQuery = ({ Authentication, ...others }: Record<string, string>, isGood: boolean): Markup =>
  html`<footer>
    <h2>Ricevuto da Vontrel</h2>
    <dl>${terms({ Accesso: isGood ? 'valido' : Authentication ? 'non valido' : 'nessuno', ...others })}</dl>
  </footer>`;

/**
 * Every campaign is either planned or sent. Of 5 campaigns with 2 planned, 3 are sent, which gives
 * 3 × 1284 = 3852, shown as "3.852". Italian formatting can leave four digits ungrouped, hence
 * useGrouping.
 */
function figures(campaigns: readonly ListedThing[]): Markup {
  const planned = campaigns.filter(isPlanned).length;
  const sent = campaigns.length - planned;
  const reached = (sent * 1284).toLocaleString('it-IT', { useGrouping: 'always' });
  return html`<dl class="figures">
    ${terms({ 'Campagne inviate': String(sent), 'Persone raggiunte': reached, 'In programma': String(planned) })}
  </dl>`;
}

function table(list: ListName, rows: readonly ListedThing[]): Markup {
  const columns: readonly Column[] = lists[list].columns;
  // Returning early also leaves out the search field and its script, which have nothing to search
  // in an empty list.
  if (rows.length === 0) {
    return html`<p>L'elenco è ancora vuoto.</p>`;
  }
  // The search runs in the browser: it hides the rows whose whole text, in any column and
  // regardless of case, lacks the typed words.
  return html`<label>Cerca <input type="search" id="search" /></label>
    <table>
      <thead>
        <tr>
          ${columns.map(({ name }) => html`<th scope="col">${name}</th>`)}
        </tr>
      </thead>
      <tbody>
        ${rows.map(
          ({ values }) =>
            html`<tr>
              ${columns.map((column, index) => html`<td class="${column.type}">${shown(column, values[index])}</td>`)}
            </tr>`,
        )}
      </tbody>
    </table>
    <script>
      const rows = [...document.querySelectorAll('tbody tr')];
      document.querySelector('#search').oninput = ({ target }) => {
        const wanted = target.value.toLowerCase();
        rows.forEach((row) => (row.hidden = !row.textContent.toLowerCase().includes(wanted)));
      };
    </script>`;
}

function shown({ type }: Column, value: string): string {
  switch (type) {
    case 'date':
      // Turns "2026-03-05" into "05/03/2026".
      return value.split('-').reverse().join('/');
    case 'number':
      // Turns "1234.5" into "1.234,50 €".
      return `${Number(value).toLocaleString('it-IT', { minimumFractionDigits: 2, useGrouping: 'always' })} €`;
    default:
      return value;
  }
}

/**
 * The inputs bear the column names, under which the POST handler looks the values up. Without an
 * action the form posts to the current address, so its query parameters survive. A date can't be
 * earlier than today, a number not below 0, and step="any" admits decimals.
 */
const form = (list: ListName, created?: ListedThing): Markup =>
  html`${created && html`<p role="status">«${created.values[0]}» è in elenco. Puoi chiudere o aggiungere altro.</p>`}
    <form method="post">
      ${lists[list].columns.map(
        ({ name, type }) =>
          html`<label
            >${name}
            <input name="${name}" type="${type}" min="${type === 'date' ? today() : 0}" step="any" required
          /></label>`,
      )}
      <button>Crea</button>
    </form>`;
