/*
 * Checks how addresses of embedded pages are built from settings and links. The settings below are
 * shared: `tabPages` and `pageInFolder` combine bases, folders and page names, `readLink` compares
 * the page in a link with the same bases, and `withParameters` adds the query at the end.
 */
import type { FramedPages } from '../../startup/environment-globals';
import { pageInFolder, readLink, tabPages, withParameters } from './framed-addresses';

const settings: FramedPages = {
  base: 'https://ours.example/apps/',
  folders: { 7: 'seven/', 'ruvano-admin': 'admin/', '': 'all/' },
  bases: { 8: 'https://eight.example/' },
  pages: ['first', 'second'],
  create: ['new'],
  shorter: [9],
};

// A folder is looked up by box, then by app, then under the empty key. Box 8 has an entry in
// `bases`, which bypasses the folders. Box 9 is listed in `shorter`, so `slice(0, -1)` leaves just
// `first`.
it.each([
  [
    'in a folder of its own',
    7,
    'campaign',
    ['https://ours.example/apps/seven/first', 'https://ours.example/apps/seven/second'],
  ],
  [
    'in the folder of the app',
    1,
    'ruvano-admin',
    ['https://ours.example/apps/admin/first', 'https://ours.example/apps/admin/second'],
  ],
  ['with a base of its own', 8, 'campaign', ['https://eight.example/first', 'https://eight.example/second']],
  ['without the last tab', 9, 'campaign', ['https://ours.example/apps/all/first']],
])('finds the tabs of a box %s', (_, box, app, pages) => {
  expect(tabPages(settings, { box, app })).toEqual(pages);
});

// `pageInFolder` doesn't read `bases`, so box 8 gets the common base plus `all/`.
it('creates below the common base, even for a box with a base of its own', () => {
  expect(pageInFolder(settings, { box: 8, app: 'campaign' }, 'new')).toBe(
    'https://ours.example/apps/all/new',
  );
});

// In the third case, base and folder join to the host `ours.example.evil`, whose origin differs
// from that of the base alone.
it.each<[string, FramedPages | undefined]>([
  ['are absent', undefined],
  ['have no host', { base: '/apps/' }],
  [
    'lead to another host once they are put together',
    { base: 'https://ours.example', folders: { '': '.evil/' }, pages: ['first'] },
  ],
  ['run a script', { base: 'javascript:alert(1)//' }],
])('opens no page when the settings %s', (_, wrong) => {
  expect(tabPages(wrong, { box: 1, app: 'campaign' })).toEqual([]);
});

// The parser resolves `..` and `%2e%2e` itself, so these paths end up at `/other`, outside the
// folder. `%2f`, `%5C` and `%25` stay encoded in the path and are refused by pattern. The folder
// is compared with its final slash, otherwise `/apps-of-others/` would match `/apps`.
it.each([
  ['https://ours.example/apps/other?kind=a', 'https://ours.example/apps/other?kind=a'],
  ['https://eight.example/other', 'https://eight.example/other'],
  ['https://ours.example/apps-of-others/', undefined],
  ['https://ours.example/', undefined],
  ['https://ours.example/apps/../other', undefined],
  ['https://ours.example/apps/%2e%2e/other', undefined],
  ['https://ours.example/apps/..%2fother', undefined],
  ['https://ours.example/apps/..%5Cother', undefined],
  ['https://ours.example/apps/..%252fother', undefined],
  ['https://ours.example/apps/..;/other', undefined],
  ['https://ours.example.evil/apps/', undefined],
  ['https://ours.example@evil.example/apps/', undefined],
  ['https://evil@ours.example/apps/', undefined],
  ['https://ours.example:8443/apps/', undefined],
  ['http://ours.example/apps/', undefined],
  ['https:\\\\evil.example\\ours.example\\apps\\', undefined],
  ['//evil.example/apps/', undefined],
  ['/apps/', undefined],
  ['javascript:alert(1)', undefined],
  ['', undefined],
])('accepts a page from a link only if it belongs to the app: %s', (iframeURL, page) => {
  expect(readLink({ iframeURL }, settings).page).toBe(page);
});

it('hands on the variables of a link, escaped so that they cannot add other parameters', () => {
  const { variables } = readLink(
    { appVar10: 'ten', appVar2: '', appVar1: 'plain-1', appVar3: 'a&context_id=9#b?c=d+e f%26', other: 'x' },
    settings,
  );
  // `Authentication` is replaced where it stands, so the page can't receive two values for it.
  // `appVar2` is missing because it is empty, `other` because it isn't a known variable.
  const address = withParameters('https://ours.example/apps/first?Authentication=theirs&kind=a', {
    Authentication: 'to.ken',
    ...variables,
  });
  expect(address).toBe(
    'https://ours.example/apps/first?Authentication=to.ken&kind=a&appVar1=plain-1&appVar3=a%26context_id%3D9%23b%3Fc%3Dd%2Be%20f%2526&appVar10=ten',
  );
  expect(new URL(address).searchParams.get('appVar3')).toBe('a&context_id=9#b?c=d+e f%26');
});

// A fragment that begins with `#/` is a route and takes the parameters, leaving `?v=2` alone.
// `#orders` is a plain anchor, so they go before it.
it.each([
  ['https://ours.example/apps/?v=2#/orders', 'https://ours.example/apps/?v=2#/orders?appVar1=a%20b'],
  ['https://ours.example/#/orders?kind=a', 'https://ours.example/#/orders?kind=a&appVar1=a%20b'],
  ['https://ours.example/apps/#orders', 'https://ours.example/apps/?appVar1=a%20b#orders'],
])('adds parameters where a page looks for them: %s', (page, address) => {
  expect(withParameters(page, { appVar1: 'a b' })).toBe(address);
});
