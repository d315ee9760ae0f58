/*
 * Checks lookups, grouping and creation menus against the app list that the service itself
 * imports, so the expected ids and their order depend on that list. The tests share one instance,
 * which holds no state.
 */
import { WidgetMetadataService } from './widget-metadata-service';

const registry = new WidgetMetadataService();
const ids = (apps: readonly { id: number }[]) => apps.map(({ id }) => id);

it.each([
  { uri: 'people', layer: 'codefoxel', id: 13 },
  { uri: 'people', layer: 'codefinside', id: 3 },
  { uri: 'courses', layer: 'codefinside', id: 9 },
  { uri: 'messages', layer: 'codefinside', id: undefined },
] as const)('"$uri" in the layer $layer is app $id', ({ uri, layer, id }) => {
  expect(registry.getAppByURI(uri, layer)?.id).toBe(id);
});

it('lists the apps of each brand', () => {
  const { oxel_basic, box_basic, box_message } = registry.getGroupedApps('vontrel');
  expect([oxel_basic, box_basic, box_message].map(ids)).toEqual([
    [12, 10, 11, 13, 901],
    [14, 1, 2, 3],
    [4, 5, 6, 7, 8, 9, 902],
  ]);
  // For this brand, `isIn` lets app 15 through and drops app 9.
  expect(ids(registry.getGroupedApps('frandoli').box_message)).toEqual([4, 5, 6, 7, 8, 15, 902]);
});

it('finds the apps that are switched on for a box, with their instances and tokens', () => {
  // `fid` is text while app ids are numbers. App 17 occurs at 3 and 4: it is listed once, and
  // `find` takes the first entry, `u3`.
  const extraApps = ['44', '37', '29', '17', '17'].map((fid, at) => ({
    fid,
    app_uid: `u${at}`,
    token: `t${at}`,
  }));
  expect(ids(registry.getExtraApps(extraApps))).toEqual([17, 29, 37, 44]);
  expect(registry.getExtraAppUid(extraApps, 17)).toBe('u3');
  expect(registry.getExtraToken(extraApps, 44)).toBe('t0');
  expect(registry.getExtraToken(extraApps, 5)).toBeUndefined();
});

// Creations keep the order of `creates`, unsorted: 16 precedes 15.
it.each([
  { open: 4, offered: [0, 4] },
  { open: 10, offered: [0, 10] },
  { open: 11, offered: [0] },
  { open: 14, offered: [0, 1] },
  { open: 15, offered: [0, 16, 15] },
  { open: 42, offered: [0] },
  { open: 46, offered: [] },
])('while app $open is open, $offered can be created', ({ open, offered }) => {
  expect(ids(registry.getSpeedDailApps(open))).toEqual(offered);
});
