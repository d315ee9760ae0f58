/*
 * Holds one constant table of the things a user can create, and derives the type of their ids from
 * it, so that a new entry extends `CreationId` by itself. `creationWith` leads from an id to its
 * entry. `mainCreationOf` picks an id from the `creates` of an app: the app's own id if it is
 * among them, otherwise the first, and `undefined` if the app creates nothing.
 */
import {
  mdiAccountGroupOutline,
  mdiAccountHardHat,
  mdiAccountOutline,
  mdiBank,
  mdiCalendarMonthOutline,
  mdiCalendarSyncOutline,
  mdiCertificateOutline,
  mdiCheckCircleOutline,
  mdiFileDocumentMultipleOutline,
  mdiImageMultipleOutline,
  mdiLayersOutline,
  mdiNoteTextOutline,
  mdiPackageVariant,
  mdiPackageVariantClosed,
  mdiPencil,
  mdiSchoolOutline,
  mdiTagOutline,
  mdiViewGridOutline,
} from '@mdi/js';

import type { TextKey } from '../startup/translations';
import type { AppRecord } from './app-record';
import {
  CONTEXTS,
  COURSES,
  DOCUMENTS,
  DOCUMENT_ATTRIBUTE,
  DOCUMENT_ROLE,
  DOCUMENT_TYPE,
  GALLERY,
  GROUPS,
  ITEM,
  MESSAGES,
  MY_OXELS,
  NOTES,
  PEOPLE,
  PLANNER,
  PRODUCTS,
  RIDIRER,
  TASKS,
  TASK_SCHEDULER,
} from './apps';
import type { CreateData } from './create-data';

/** An entry of the "+" menu. */
export interface Creation<Id = CreationId> {
  /** Value of `appId` in the event `APP_CREATE`, which opens the dialog for this entry. */
  readonly id: Id;
  readonly icon: string;
  /**
   * Key of a translation, not the text itself.
   */
  readonly createTooltip: TextKey;
  /** The kind of attachment with which the message composer opens. Only for content that is sent with a message. */
  readonly composerTab?: CreateData['tab'];
}

/** Everything that can be created. The dialogs are listed in `frame/editors.ts`. */
const creations = [
  { id: MESSAGES, icon: mdiPencil, createTooltip: 'INSIDE_PAGE.APPS.CREATE_0' },
  { id: CONTEXTS, icon: mdiLayersOutline, createTooltip: 'INSIDE_PAGE.APPS.CREATE_1' },
  { id: GROUPS, icon: mdiAccountGroupOutline, createTooltip: 'INSIDE_PAGE.APPS.CREATE_2' },
  { id: PEOPLE, icon: mdiAccountOutline, createTooltip: 'INSIDE_PAGE.APPS.CREATE_3' },
  {
    id: GALLERY,
    icon: mdiImageMultipleOutline,
    createTooltip: 'INSIDE_PAGE.APPS.CREATE_4',
    composerTab: 'image',
  },
  {
    id: NOTES,
    icon: mdiNoteTextOutline,
    createTooltip: 'INSIDE_PAGE.APPS.CREATE_5',
    composerTab: 'blogging',
  },
  {
    id: TASKS,
    icon: mdiCheckCircleOutline,
    createTooltip: 'INSIDE_PAGE.APPS.CREATE_6',
    composerTab: 'tasks',
  },
  {
    id: RIDIRER,
    icon: mdiFileDocumentMultipleOutline,
    createTooltip: 'INSIDE_PAGE.APPS.CREATE_7',
    composerTab: 'internal',
  },
  {
    id: PLANNER,
    icon: mdiCalendarMonthOutline,
    createTooltip: 'INSIDE_PAGE.APPS.CREATE_8',
    composerTab: 'planner',
  },
  { id: COURSES, icon: mdiSchoolOutline, createTooltip: 'INSIDE_PAGE.APPS.CREATE_9' },
  { id: MY_OXELS, icon: mdiViewGridOutline, createTooltip: 'INSIDE_PAGE.APPS.CREATE_10' },
  { id: PRODUCTS, icon: mdiPackageVariantClosed, createTooltip: 'INSIDE_PAGE.APPS.CREATE_15' },
  { id: ITEM, icon: mdiPackageVariant, createTooltip: 'INSIDE_PAGE.APPS.CREATE_16' },
  { id: DOCUMENTS, icon: mdiCertificateOutline, createTooltip: 'PHRASE.LABEL_369' },
  { id: DOCUMENT_TYPE, icon: mdiBank, createTooltip: 'PHRASE.LABEL_370' },
  { id: DOCUMENT_ROLE, icon: mdiAccountHardHat, createTooltip: 'PHRASE.LABEL_1040' },
  { id: DOCUMENT_ATTRIBUTE, icon: mdiTagOutline, createTooltip: 'PHRASE.LABEL_1048' },
  { id: TASK_SCHEDULER, icon: mdiCalendarSyncOutline, createTooltip: 'INSIDE_PAGE.APPS.CREATE_6_1' },
] as const satisfies readonly Creation<number>[];

/**
 * Union of the ids in the table. `as const` keeps them from widening to `number`, and `satisfies`
 * checks the entries without undoing that. The table is checked against `Creation<number>`,
 * because the default `Creation<CreationId>` would make this type depend on itself.
 */
export type CreationId = (typeof creations)[number]['id'];

/**
 * The `!` holds as long as `id` really comes from the table, which `CreationId` ensures at compile
 * time. A plain number that is cast to `CreationId` could give `undefined` here, typed as a
 * `Creation`.
 */
export const creationWith = (id: CreationId): Creation => creations.find((creation) => creation.id === id)!;

/** What the buttons on the page of an app create, even if its "+" menu offers more. */
export const mainCreationOf = ({ id, creates = [] }: AppRecord): CreationId | undefined =>
  creates.find((created) => created === id) ?? creates[0];
