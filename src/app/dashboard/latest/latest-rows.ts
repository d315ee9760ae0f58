import type { AppRecord } from '../../core/app-record';
import { GALLERY, PLANNER, RIDIRER, TASKS, appWith } from '../../core/apps';
import type { Identified } from '../../core/merged';
import type { PagedList } from '../../core/paged-list';
import type { TextKey } from '../../startup/translations';
import { BoxOfCard, eventsOf, filesOf, mediaOf, tasksOf } from './first-of-box';

interface LatestRow {
  /** Kind of the items, which determines how their cards look. */
  readonly kind: 'task' | 'file' | 'picture' | 'event';
  /** The app that shows the whole list. */
  readonly app: AppRecord;
  readonly list: (box: BoxOfCard) => PagedList<Identified>;
  readonly heading: TextKey;
  /** Text for an empty list. */
  readonly empty: TextKey;
}

/** The rows with the latest content and the next events of a box, by the tag names of their elements. */
export const latestRows: Readonly<Record<string, LatestRow>> = {
  'vn-vontrel-place-summary-tasks': {
    kind: 'task',
    app: appWith(TASKS),
    list: tasksOf,
    heading: 'INSIDE_PAGE.SUMMARY_PLACE.LIST_HEADER_TASKS',
    empty: 'INSIDE_PAGE.SUMMARY_PLACE.NO_TASKS',
  },
  'vn-vontrel-place-summary-ridirer-list': {
    kind: 'file',
    app: appWith(RIDIRER),
    list: filesOf,
    heading: 'INSIDE_PAGE.SUMMARY_PLACE.LIST_HEADER_RIDIRER',
    empty: 'INSIDE_PAGE.SUMMARY_PLACE.NO_RIDIRER',
  },
  'vn-vontrel-place-summary-media-list': {
    kind: 'picture',
    app: appWith(GALLERY),
    list: mediaOf,
    heading: 'INSIDE_PAGE.SUMMARY_PLACE.LIST_HEADER_MEDIA',
    empty: 'INSIDE_PAGE.SUMMARY_PLACE.NO_MEDIA',
  },
  'vn-vontrel-place-summary-events-list': {
    kind: 'event',
    app: appWith(PLANNER),
    list: eventsOf,
    heading: 'INSIDE_PAGE.SUMMARY_PLACE.LIST_HEADER_EVENTS',
    empty: 'INSIDE_PAGE.SUMMARY_PLACE.NO_EVENT',
  },
};
