/*
 * Holds the fixed catalogue of apps and the constants by which other code names them. Except for
 * the messages, each row spreads a preset for placement and group, then adds what is its own. The
 * literal ids pass from the constants through the table into `AppId`, which is what lets `appWith`
 * promise a result. `apps` adds the showcase during development, and the lookup map is built from
 * it once, when the module loads. Ids must stay unique, while the position in a list follows
 * `order` and, between equal orders, the place of the row.
 */
import {
  mdiAccount,
  mdiAccountGroup,
  mdiAccountGroupOutline,
  mdiAccountHardHat,
  mdiAccountOutline,
  mdiAccountVoice,
  mdiBank,
  mdiBriefcaseOutline,
  mdiCalendarMonthOutline,
  mdiCertificateOutline,
  mdiChartBoxOutline,
  mdiChartTimelineVariant,
  mdiChat,
  mdiCheckCircleOutline,
  mdiDeveloperBoard,
  mdiEmail,
  mdiEmailOutline,
  mdiFileDocumentMultipleOutline,
  mdiHammerWrench,
  mdiHexagonMultipleOutline,
  mdiHome,
  mdiHomeOutline,
  mdiImageMultipleOutline,
  mdiLayers,
  mdiLayersOutline,
  mdiLedStripVariant,
  mdiLifebuoy,
  mdiMessageTextOutline,
  mdiNoteTextOutline,
  mdiPackageVariantClosed,
  mdiSchoolOutline,
  mdiShieldHalfFull,
  mdiStore,
  mdiTable,
  mdiTableSearch,
  mdiToyBrickOutline,
  mdiTrendingUp,
  mdiViewArray,
  mdiViewCarousel,
  mdiViewGrid,
  mdiViewGridOutline,
  mdiViewHeadline,
  mdiViewQuilt,
  mdiViewSplitVertical,
} from '@mdi/js';

import type { AppRecord } from './app-record';

/** Ids of the apps that other code refers to. */
export const MESSAGES = 0;
/**
 * Also what "+" creates on the dashboard of a box. The numbers in `creates` come from the same
 * range as the app ids, so an app can offer something that belongs to another app.
 */
export const CONTEXTS = 1;
export const GROUPS = 2;
export const PEOPLE = 3;
export const GALLERY = 4;
export const NOTES = 5;
export const TASKS = 6;
export const RIDIRER = 7;
export const PLANNER = 8;
/**
 * Shares the segment "courses" with app 24. The row of this one has to stay above the other,
 * because the position decides which of them the URL opens.
 */
export const COURSES = 9;
export const MY_OXELS = 10;
export const INVITATIONS = 11;
/**
 * Its `uri` must stay equal to `HOME` in `app-address.ts`, as must that of `BOX_DASHBOARD`: links
 * to the default app leave the segment out.
 */
export const OXEL_DASHBOARD = 12;
export const ALL_PEOPLE = 13;
/**
 * Order 0 puts it before the messages (1) in a box. The dashboard at the root has order 12 and so
 * follows them.
 */
export const BOX_DASHBOARD = 14;
/**
 * Its `onlyIn` names the same brand as `notIn` of the courses, so no brand has both apps.
 */
export const PRODUCTS = 15;
/**
 * Skips 16, which is taken by `ITEM`. Things without an app need numbers that no app has, since
 * `creates` mixes both: the products offer `[ITEM, PRODUCTS]`, that is 16 and 15.
 */
export const MORVIK_JOBS = 17;
/** Ids of the Morvik apps, which are all displayed by the same page component. */
export const MORVIK_APPS = [MORVIK_JOBS, 18, 19, 20, 21, 34] as const;
export const RECORDS = 22;
export const DOCUMENTS = 23;
/**
 * Order 23 places it after apps 31 and 32 (21 and 22), although its id is lower.
 */
export const REPORT_COSTING = 26;
/**
 * Lies between 27 and 29 but isn't one of `MACHINES`, just as 44 isn't one of `FRAMED_APPS`. A
 * comparison of number ranges can't replace these lists.
 */
export const RILVANO = 28;
/**
 * Has order 28, as does app 38. The shop comes first only because its row does.
 */
export const SHOP = 33;
export const KELTO_GLOBAL = 44;
export const DIZURIZEV = 46;
export const MACHINES = [25, 27, 29, 30, 31, 32, 37] as const;
/** Apps that are pages of other hosts, shown in a frame. */
export const FRAMED_APPS = [38, 39, 40, 41, 42, 43, 45] as const;
/**
 * Ids of things that users create but that have no app of their own, such as a size in which a product is sold
 * (`ITEM`).
 */
export const ITEM = 16;
/** Also the id of the app "VO Darazer", although that doesn't create document types. */
export const DOCUMENT_TYPE = 24;
/**
 * No row of the table has this id, nor 16, 61 or 62, so the compiler rejects them as arguments of
 * `appWith`. It accepts 24, but the result is the app with that id.
 */
export const DOCUMENT_ATTRIBUTE = 35;
export const TASK_SCHEDULER = 61;
export const DOCUMENT_ROLE = 62;

/**
 * The presets need `as const`. Otherwise `layer`, `orientation` and `group` would widen to
 * `string`, and the rows that spread them would no longer satisfy `AppRecord`.
 */
const aboveBoxes = { layer: 'codefoxel', orientation: 'x', group: 'default' } as const;
const inAppBar = { layer: 'codefinside', orientation: 'x', group: 'default' } as const;
/**
 * Differs from `inAppBar` only in `orientation`: every box has these apps too, but users find them
 * in the list.
 */
const inAppList = { layer: 'codefinside', orientation: 'z', group: 'default' } as const;
/**
 * Differs from `inAppList` only in the empty `group`, which means that the app has to be switched
 * on for a box.
 */
const forSingleBoxes = { layer: 'codefinside', orientation: 'z', group: '' } as const;
/**
 * Includes name and icon, so the rows that spread it add only `id`, `uri` and `order`.
 */
const morvik = {
  layer: 'codefinside',
  orientation: 'z',
  group: 'services',
  name: 'Morvik',
  icon: mdiChartBoxOutline,
} as const;
/**
 * `orientation` has to follow the spread, as the later property wins: 'y' replaces the 'z' of
 * `morvik`. These apps are therefore reached through app 17, their `parent`.
 */
const morvikPart = { ...morvik, orientation: 'y', parent: MORVIK_JOBS } as const;

/**
 * All apps with their properties. If two apps of a box have the same `uri`, such as "courses", their URL opens the
 * first one.
 */
const table = [
  {
    id: MESSAGES,
    name: 'Messages',
    nameKey: 'PHRASE.LABEL_329',
    uri: 'messages',
    layer: 'codefboth',
    orientation: 'x',
    group: 'default',
    order: 1,
    icon: mdiMessageTextOutline,
    hasNoPlus: true,
  },
  {
    ...inAppBar,
    id: CONTEXTS,
    name: 'Contexts',
    nameKey: 'INSIDE_PAGE.APPS.CONTEXTS',
    uri: 'list',
    order: 2,
    icon: mdiLayersOutline,
    activeIcon: mdiLayers,
    creates: [CONTEXTS],
    needsCreatePermission: true,
  },
  {
    ...inAppBar,
    id: GROUPS,
    name: 'Groups',
    nameKey: 'INSIDE_PAGE.APPS.GROUPS',
    uri: 'group',
    order: 3,
    icon: mdiAccountGroupOutline,
    activeIcon: mdiAccountGroup,
    creates: [GROUPS],
    needsCreatePermission: true,
  },
  {
    ...inAppBar,
    id: PEOPLE,
    name: 'People',
    nameKey: 'INSIDE_PAGE.APPS.PEOPLE',
    uri: 'people',
    order: 4,
    icon: mdiAccountOutline,
    activeIcon: mdiAccount,
    creates: [PEOPLE],
    needsCreatePermission: true,
  },
  {
    ...inAppList,
    id: GALLERY,
    name: 'Gallery',
    uri: 'media',
    order: 5,
    icon: mdiImageMultipleOutline,
    creates: [GALLERY],
  },
  {
    ...inAppList,
    id: NOTES,
    name: 'Notes',
    uri: 'notes',
    order: 6,
    icon: mdiNoteTextOutline,
    creates: [NOTES],
  },
  {
    ...inAppList,
    id: TASKS,
    name: 'Tasks',
    uri: 'tasks',
    order: 7,
    icon: mdiCheckCircleOutline,
    creates: [TASKS],
  },
  {
    ...inAppList,
    id: RIDIRER,
    name: 'RidIrer',
    uri: 'docs',
    order: 8,
    icon: mdiFileDocumentMultipleOutline,
    creates: [RIDIRER],
  },
  {
    ...inAppList,
    id: PLANNER,
    name: 'Planner',
    uri: 'planner',
    order: 9,
    icon: mdiCalendarMonthOutline,
    creates: [PLANNER],
  },
  {
    ...inAppList,
    id: COURSES,
    name: 'KSR Mng',
    uri: 'courses',
    order: 10,
    icon: mdiSchoolOutline,
    creates: [COURSES],
    needsCreatePermission: true,
    notIn: 'frandoli',
  },
  {
    ...aboveBoxes,
    id: MY_OXELS,
    name: 'My Oxels',
    uri: 'places',
    order: 13,
    icon: mdiViewGridOutline,
    activeIcon: mdiViewGrid,
    creates: [MY_OXELS],
  },
  {
    ...aboveBoxes,
    id: INVITATIONS,
    name: 'Invitations',
    nameKey: 'INSIDE_PAGE.APPS.INVITATIONS',
    uri: 'invitations',
    order: 14,
    icon: mdiEmailOutline,
    activeIcon: mdiEmail,
  },
  {
    ...aboveBoxes,
    id: OXEL_DASHBOARD,
    name: 'Dashboard',
    uri: 'home',
    order: 12,
    icon: mdiHomeOutline,
    activeIcon: mdiHome,
    creates: [MY_OXELS],
  },
  {
    ...aboveBoxes,
    id: ALL_PEOPLE,
    name: 'People',
    nameKey: 'INSIDE_PAGE.APPS.PEOPLE',
    uri: 'people',
    order: 15,
    icon: mdiAccountOutline,
    activeIcon: mdiAccount,
  },
  {
    ...inAppBar,
    id: BOX_DASHBOARD,
    name: 'Dashboard',
    uri: 'home',
    order: 0,
    icon: mdiHomeOutline,
    activeIcon: mdiHome,
    creates: [CONTEXTS],
    needsCreatePermission: true,
  },
  {
    ...inAppList,
    id: PRODUCTS,
    name: 'Products',
    uri: 'products',
    order: 11,
    icon: mdiPackageVariantClosed,
    creates: [ITEM, PRODUCTS],
    needsCreatePermission: true,
    onlyIn: 'frandoli',
  },
  { ...morvik, id: MORVIK_JOBS, uri: 'morvik-jobs', order: 11 },
  { ...morvikPart, id: 18, uri: 'morvik-users', order: 12 },
  { ...morvikPart, id: 19, uri: 'morvik-orders', order: 13 },
  { ...morvikPart, id: 20, uri: 'morvik-users-hours', order: 14 },
  { ...morvikPart, id: 21, uri: 'morvik-machines', order: 15 },
  {
    ...forSingleBoxes,
    id: RECORDS,
    name: 'Records',
    uri: 'kmxdata',
    order: 17,
    icon: mdiShieldHalfFull,
  },
  {
    ...forSingleBoxes,
    id: DOCUMENTS,
    name: 'Dirazure ZO',
    uri: 'certificate-bi',
    order: 18,
    icon: mdiCertificateOutline,
    creates: [DOCUMENTS, DOCUMENT_TYPE],
    needsCreatePermission: true,
  },
  {
    ...forSingleBoxes,
    id: 24,
    name: 'VO Darazer',
    uri: 'courses',
    order: 19,
    icon: mdiBank,
  },
  {
    ...forSingleBoxes,
    id: 25,
    name: 'GORV Lenta1',
    uri: 'gorv-lenta',
    order: 20,
    icon: mdiViewSplitVertical,
  },
  {
    ...forSingleBoxes,
    id: REPORT_COSTING,
    name: 'Report Costing',
    nameKey: 'COSTS.TITLE',
    uri: 'report-costing',
    order: 23,
    icon: mdiTable,
  },
  {
    ...forSingleBoxes,
    id: 27,
    name: 'Belcaro',
    uri: 'belcaro',
    order: 24,
    icon: mdiHexagonMultipleOutline,
  },
  {
    ...forSingleBoxes,
    id: RILVANO,
    name: 'Rilvano',
    uri: 'rilvano',
    order: 25,
    icon: mdiDeveloperBoard,
  },
  {
    ...forSingleBoxes,
    id: 29,
    name: 'Tavessa',
    uri: 'tavessa',
    order: 26,
    icon: mdiViewQuilt,
  },
  {
    ...forSingleBoxes,
    id: 30,
    name: 'Quandel',
    uri: 'quandel',
    order: 27,
    icon: mdiLedStripVariant,
  },
  {
    ...forSingleBoxes,
    id: 31,
    name: 'GORV Lenta2',
    uri: 'lenta2',
    order: 21,
    icon: mdiViewArray,
  },
  {
    ...forSingleBoxes,
    id: 32,
    name: 'GORV Lenta3',
    uri: 'lenta3',
    order: 22,
    icon: mdiViewCarousel,
  },
  { ...forSingleBoxes, id: SHOP, name: 'Shop', uri: 'shop-bi', order: 28, icon: mdiStore },
  { ...morvikPart, id: 34, uri: 'morvik-leak-test', order: 29 },
  {
    ...forSingleBoxes,
    id: 38,
    name: 'Campaign',
    uri: 'campaign',
    order: 28,
    icon: mdiChartTimelineVariant,
  },
  { ...forSingleBoxes, id: 37, name: 'QD', uri: 'qd', order: 26, icon: mdiViewHeadline },
  {
    ...forSingleBoxes,
    id: 39,
    name: 'Ruvano Admin',
    uri: 'ruvano-admin',
    order: 29,
    icon: mdiAccountHardHat,
  },
  {
    ...forSingleBoxes,
    id: 40,
    name: 'Ruvano Operator',
    uri: 'ruvano-operator',
    order: 30,
    icon: mdiHammerWrench,
  },
  { ...forSingleBoxes, id: 41, name: 'Voxley', uri: 'voxley', order: 31, icon: mdiChat },
  {
    ...forSingleBoxes,
    id: 42,
    name: 'UpSell',
    uri: 'upsell',
    order: 32,
    icon: mdiTrendingUp,
  },
  {
    ...forSingleBoxes,
    id: 43,
    name: 'Preventivi',
    uri: 'preventivi',
    order: 33,
    icon: mdiBriefcaseOutline,
    hasNoPlus: true,
  },
  {
    ...forSingleBoxes,
    id: KELTO_GLOBAL,
    name: 'Kelto Global',
    uri: 'kelto-global',
    order: 34,
    icon: mdiTableSearch,
    hasNoPlus: true,
  },
  {
    ...forSingleBoxes,
    id: 45,
    name: 'Assistenza Tecnica',
    uri: 'assistenza-tecnica',
    order: 35,
    icon: mdiLifebuoy,
    hasNoPlus: true,
  },
  {
    ...forSingleBoxes,
    id: DIZURIZEV,
    name: 'Dizurizev',
    nameKey: 'PHRASE.LABEL_8066',
    uri: 'fenwobear',
    order: 36,
    icon: mdiAccountVoice,
    hasNoPlus: true,
  },
] as const satisfies readonly AppRecord[];

/**
 * Union of the literal ids in the table. It depends on `as const satisfies`, which checks the rows
 * without widening them; with a type annotation on `table`, this would be plain `number`. The
 * showcase ids aren't included.
 */
export type AppId = (typeof table)[number]['id'];

/**
 * Ids of the showcase of all components, which exists only during development: the first is at the root above all
 * Oxels, the second in every box.
 */
export const SHOWCASE = [901, 902] as const;
/**
 * Both showcase apps can have the same `uri`, since one exists only at the root and the other only
 * in boxes. Order 99 puts them behind the rest, whose highest order is 36.
 */
const showcase = {
  name: 'Showcase',
  uri: 'showcase',
  order: 99,
  icon: mdiToyBrickOutline,
  hasNoPlus: true,
} as const;

/**
 * The `typeof` test must come first: reading an undeclared variable directly would throw a
 * `ReferenceError` on import. The annotation widens the rows to `AppRecord`, so that optional
 * fields such as `parent` can be read from each of them.
 */
export const apps: readonly AppRecord[] =
  // The browser tests import this table in Node.js, where `ngDevMode` is not defined.
  typeof ngDevMode !== 'undefined' && ngDevMode
    ? [
        ...table,
        { ...aboveBoxes, ...showcase, id: SHOWCASE[0] },
        { ...inAppList, ...showcase, id: SHOWCASE[1] },
      ]
    : table;

/**
 * With a duplicate id, the later row would silently replace the earlier one. Both variants of
 * `apps` contain the whole `table`, which is why the `!` in `appWith` holds for every `AppId`.
 */
const byId = new Map(apps.map((app) => [app.id, app]));

/** Returns an app by an id of this table. For ids from the service or a URL use `WidgetMetadataService.getAppById`. */
export const appWith = (id: AppId): AppRecord => byId.get(id)!;
