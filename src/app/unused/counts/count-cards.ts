import { appAddress } from '../../core/app-address';
import { ALL_PEOPLE, AppId, CONTEXTS, GROUPS, INVITATIONS, MY_OXELS, PEOPLE, appWith } from '../../core/apps';
import type { TextKey } from '../../startup/translations';
import type { Figures, Remark, SourceName } from './sources';

type Labels = readonly [one: TextKey, other: TextKey];

export interface CardFigure {
  readonly source: SourceName;
  readonly name: keyof Figures;
  /** Labels for a value of 1 and for all other values. */
  readonly labels: Labels;
  /** URL of the list with the counted items. `true` opens the settings of the user's organizations. */
  readonly address?: (box: number) => readonly (string | number)[] | true;
  /** Cards whose `level` input is lower don't show this figure. */
  readonly fromLevel?: number;
  /** Number of characters after which the value is cut off, if it is a text such as the owner's name. */
  readonly length?: number;
}

interface CountCard {
  readonly title: TextKey;
  readonly figures: readonly CardFigure[];
  /** Whether the figures belong to one box, not to everything that the user has. */
  readonly isOfBox?: true;
  /** Whether each figure needs a line of its own. */
  readonly isLong?: true;
  /** Replaces the figures if the user doesn't own the box. */
  readonly remarkForOthers?: Remark;
}

const inApp =
  (app: AppId) =>
  (box: number): readonly (string | number)[] =>
    appAddress(box || '', appWith(app).uri);

const contexts: CardFigure = {
  source: 'contexts',
  name: 'total',
  labels: ['INSIDE_PAGE.SUMMARY_PLACE.CONTEXT_TXT', 'INSIDE_PAGE.SUMMARY_PLACE.CONTEXTS_TXT'],
  address: inApp(CONTEXTS),
};

const people = (app: AppId): CardFigure => ({
  source: 'people',
  name: 'total',
  labels: [
    'INSIDE_PAGE.SUMMARY_PLACE.LIST_SUBHEADER_PEOPL_2',
    'INSIDE_PAGE.SUMMARY_PLACE.LIST_SUBHEADER_PEOPL_2s',
  ],
  address: inApp(app),
});

const resources = (source: SourceName): readonly CardFigure[] => [
  { source, name: 'space', labels: ['MISC.SPACE', 'MISC.SPACE'] },
  {
    source,
    name: 'members',
    labels: ['INSIDE_PAGE.SUMMARY_OXEL.MEMBERS', 'INSIDE_PAGE.SUMMARY_OXEL.MEMBERS'],
  },
];

/** The cards by the tag names of their elements. */
export const countCards: Record<string, CountCard> = {
  'vn-context-count': {
    title: 'INSIDE_PAGE.SUMMARY_OXEL.BOXMYOXEL',
    figures: [
      {
        source: 'oxels',
        name: 'total',
        labels: ['INSIDE_PAGE.SUMMARY_OXEL.PLACE_TXT', 'INSIDE_PAGE.SUMMARY_OXEL.PLACES_TXT'],
        address: inApp(MY_OXELS),
      },
      people(ALL_PEOPLE),
    ],
  },
  'vn-invitation-count': {
    title: 'INSIDE_PAGE.SUMMARY_OXEL.INVITATIONS_TXT',
    figures: [
      {
        source: 'invitations',
        name: 'total',
        labels: ['INSIDE_PAGE.SUMMARY_OXEL.INVITATION_TXT', 'INSIDE_PAGE.SUMMARY_OXEL.INVITATIONS_TXT'],
        address: inApp(INVITATIONS),
      },
    ],
  },
  'vn-organization-count': {
    title: 'INSIDE_PAGE.SUMMARY_OXEL.ORGANIZATIONS_TXT',
    figures: [
      {
        source: 'organizations',
        name: 'total',
        labels: ['INSIDE_PAGE.SUMMARY_OXEL.ORGANIZATION_TXT', 'INSIDE_PAGE.SUMMARY_OXEL.ORGANIZATIONS_TXT'],
        address: () => true,
      },
    ],
  },
  'vn-contexts-sub-count': {
    title: 'INSIDE_PAGE.SUMMARY_PLACE.CONTEXTS_TXT',
    figures: [contexts],
    isOfBox: true,
  },
  'vn-people-count': {
    title: 'INSIDE_PAGE.SUMMARY_PLACE.PEOPLE_TXT',
    figures: [people(PEOPLE)],
    isOfBox: true,
  },
  'vn-place-context-count': {
    title: 'INSIDE_PAGE.SUMMARY_PLACE.PLACES_TXT',
    figures: [contexts, people(PEOPLE)],
    isOfBox: true,
  },
  'vn-place-group-count': {
    title: 'INSIDE_PAGE.SUMMARY_PLACE.GROUPS_TXT',
    figures: [
      {
        source: 'groups',
        name: 'total',
        labels: ['INSIDE_PAGE.APP_FILTERS.GROUP', 'INSIDE_PAGE.SUMMARY_PLACE.GROUPS_TXT'],
        address: inApp(GROUPS),
      },
      {
        source: 'groups',
        name: 'active',
        labels: [
          'INSIDE_PAGE.SUMMARY_PLACE.GROUPS_ACTIVATED_TXT',
          'INSIDE_PAGE.SUMMARY_PLACE.GROUPS_ACTIVATED_TXTs',
        ],
        fromLevel: 1,
      },
    ],
    isOfBox: true,
  },
  'vn-place-owner-detail': {
    title: 'INSIDE_PAGE.SUMMARY_PLACE.OWNER_TXT',
    figures: [
      {
        source: 'owner',
        name: 'owner',
        labels: ['INSIDE_PAGE.SUMMARY_PLACE.OWNER_TXT', 'INSIDE_PAGE.SUMMARY_PLACE.OWNER_TXT'],
        length: 15,
      },
    ],
    isOfBox: true,
  },
  'vn-storage-count': {
    title: 'INSIDE_PAGE.SUMMARY_OXEL.BOXRESOURCE',
    figures: resources('quota'),
    isLong: true,
  },
  'vn-place-storage-count': {
    title: 'INSIDE_PAGE.SUMMARY_OXEL.BOXRESOURCE',
    figures: resources('plan'),
    isOfBox: true,
    isLong: true,
    remarkForOthers: { text: 'INSIDE_PAGE.SUMMARY_PLACE.PLACE_LEVEL' },
  },
};
