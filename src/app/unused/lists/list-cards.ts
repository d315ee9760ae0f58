import { inject } from '@angular/core';

import type { ContextRow } from '../../../contract/boxes';
import { appAddress } from '../../core/app-address';
import type { AppRecord } from '../../core/app-record';
import {
  CONTEXTS,
  GALLERY,
  INVITATIONS,
  MY_OXELS,
  PEOPLE,
  PLANNER,
  RIDIRER,
  TASKS,
  appWith,
} from '../../core/apps';
import { askForBox } from '../../core/ask-for-box';
import { fullName } from '../../core/full-name';
import type { PagedList } from '../../core/paged-list';
import {
  BoxOfCard,
  FIRST_ITEMS,
  eventsOf,
  filesOf,
  mediaOf,
  tasksOf,
} from '../../dashboard/latest/first-of-box';
import { firstOxels } from '../../dashboard/oxels/first-oxels';
import { firstPeople } from '../../dashboard/people/first-people';
import { ReceivedInvitations } from '../../people/invitations/received-invitations';
import { addressOf } from '../../session/states';
import { TextKey, Translations } from '../../startup/translations';
import { contextList } from '../../stores/context-list';
import type { ListedMember } from '../../stores/people-srv';
import { ToasterService } from '../../ui/toaster-service';
import { firstCharacters, shortenTo } from './cut';
import { Lines, line, linesOf } from './lines';
import { VnListed } from './vn-listed';
import { VnListedEvent } from './vn-listed-event';
import { VnListedFile } from './vn-listed-file';
import { VnListedInvitation } from './vn-listed-invitation';
import { VnListedMedia } from './vn-listed-media';
import { VnListedTask } from './vn-listed-task';

interface ListCard {
  readonly heading: TextKey;
  /**
   * Heading for a card with the items of all boxes. Without it, the card is only shown for a single box, unless
   * `isOfUser` is set.
   */
  readonly headingAbove?: TextKey;
  /** The app that shows the whole list. */
  readonly app: AppRecord;
  /** Whether the items belong to the user, not to a box. */
  readonly isOfUser?: true;
  /** Loads the items, and selects the component that renders each of them. */
  readonly lines: (box: BoxOfCard) => Lines;
  /** Text for an empty list. */
  readonly empty: TextKey;
  /** Minimum number of items for a link to the whole list. */
  readonly allFrom: number;
  /** Label after the number of items, in the singular and in the plural. Without it, the number isn't shown. */
  readonly counted?: readonly [one: TextKey, several: TextKey];
}

/** The cards with short lists, by the tag names of their elements. */
export const listCards: Readonly<Record<string, ListCard>> = {
  'vn-places-widget': {
    heading: 'INSIDE_PAGE.SUMMARY_OXEL.LIST_HEADER_PLACES',
    app: appWith(MY_OXELS),
    isOfUser: true,
    lines: () =>
      linesOf(firstOxels(), ({ id, name, groupname, image }) =>
        line(VnListed, {
          name: { whole: name, shown: `<${shortenTo(name, 20)}>` },
          details: groupname
            ? [{ whole: `in ${groupname}`, shown: `in ${firstCharacters(groupname, 10)}` }]
            : undefined,
          image,
          address: appAddress(id),
        }),
      ),
    empty: 'INSIDE_PAGE.SUMMARY_OXEL.NO_PLACE',
    allFrom: 2,
  },
  'vn-members-widget': {
    heading: 'INSIDE_PAGE.SUMMARY_PLACE.MY_PEOPLE',
    headingAbove: 'INSIDE_PAGE.SUMMARY_OXEL.MY_PEOPLE',
    app: appWith(PEOPLE),
    lines: (box) =>
      linesOf(peopleOf(box), ({ image, uid, ...person }) => {
        const whole = fullName(person);
        return line(VnListed, {
          name: { whole, shown: shortenTo(whole, 20) },
          image,
          address: addressOf('vontrelUserProfile', { uid }),
        });
      }),
    empty: 'INSIDE_PAGE.SUMMARY_PLACE.NO_PEOPLE',
    allFrom: 2,
  },
  'vn-contexts-widget': {
    heading: 'INSIDE_PAGE.SUMMARY_PLACE.LIST_HEADER_CONTEXTS',
    app: appWith(CONTEXTS),
    lines: (box) =>
      linesOf(contextsOf(box), ({ id, name, descr, parentname, image }) =>
        line(VnListed, {
          name: { whole: name, shown: `[ ${shortenTo(name, 20)} ]` },
          details: parentname ? [{ whole: descr, shown: shortenTo(descr, 30) }] : undefined,
          image,
          address: appAddress(id),
        }),
      ),
    empty: 'INSIDE_PAGE.SUMMARY_PLACE.NO_CONTEXT',
    allFrom: 2,
  },
  'vn-invitation-widget': {
    heading: 'INSIDE_PAGE.SUMMARY_OXEL.LIST_HEADER_INVITATION',
    app: appWith(INVITATIONS),
    isOfUser: true,
    lines: () => {
      const [toaster, translations] = [inject(ToasterService), inject(Translations)];
      // Needs no request of its own: the top bar has already loaded the invitations for its bell.
      const received = new ReceivedInvitations(({ name }) =>
        toaster.success(`${translations.get('MISC.JOINED')} ${name}`),
      );
      return linesOf(received, (invitation) => line(VnListedInvitation, { invitation, received }));
    },
    empty: 'INSIDE_PAGE.SUMMARY_OXEL.NO_INVITATION',
    allFrom: 1,
    counted: [
      'INSIDE_PAGE.SUMMARY_OXEL.LIST_SUBHEADER_INVITATION_2',
      'INSIDE_PAGE.SUMMARY_OXEL.LIST_SUBHEADER_INVITATION_2s',
    ],
  },
  'vn-media-widget': {
    heading: 'INSIDE_PAGE.SUMMARY_PLACE.LIST_HEADER_MEDIA',
    app: appWith(GALLERY),
    lines: (box) => linesOf(mediaOf(box), (item, among) => line(VnListedMedia, { item, among })),
    empty: 'INSIDE_PAGE.SUMMARY_PLACE.NO_MEDIA',
    allFrom: 1,
  },
  'vn-tasks-widget': {
    heading: 'INSIDE_PAGE.SUMMARY_PLACE.LIST_HEADER_TASKS',
    app: appWith(TASKS),
    lines: (box) => linesOf(tasksOf(box), (task) => line(VnListedTask, { task })),
    empty: 'INSIDE_PAGE.SUMMARY_PLACE.NO_TASKS',
    allFrom: 2,
  },
  'vn-ridirer-widget': {
    heading: 'INSIDE_PAGE.SUMMARY_PLACE.LIST_HEADER_RIDIRER',
    app: appWith(RIDIRER),
    lines: (box) => linesOf(filesOf(box), (file) => line(VnListedFile, { file })),
    empty: 'INSIDE_PAGE.SUMMARY_PLACE.NO_RIDIRER',
    allFrom: 2,
  },
  'vn-events-widget': {
    heading: 'INSIDE_PAGE.SUMMARY_PLACE.LIST_HEADER_EVENTS',
    app: appWith(PLANNER),
    lines: (box) => linesOf(eventsOf(box), (event) => line(VnListedEvent, { event })),
    empty: 'INSIDE_PAGE.SUMMARY_PLACE.NO_EVENT',
    allFrom: 2,
  },
};

const peopleOf = (box: BoxOfCard): PagedList<ListedMember> =>
  askForBox(
    firstPeople(() => box() ?? ''),
    box,
  );

const contextsOf = (box: BoxOfCard): PagedList<ContextRow> =>
  askForBox(
    contextList(() => Number(box()), { ...FIRST_ITEMS, order: 'datefirst' }),
    box,
  );
