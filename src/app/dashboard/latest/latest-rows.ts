import { GALLERY, PLANNER, RIDIRER, TASKS, appWith } from '../../core/apps';
import type { AppRecord } from '../../core/app-record';
import type { Identified } from '../../core/merged';
import type { PagedList } from '../../core/paged-list';
import type { TextKey } from '../../startup/translations';
import { BoxOfCard, eventsOf, filesOf, mediaOf, tasksOf } from '../lists/first-of-box';

interface LatestRow {
  /** By which the view draws them. */
  readonly kind: 'task' | 'file' | 'picture' | 'event';
  /** Holds all of them. */
  readonly app: AppRecord;
  readonly list: (box: BoxOfCard) => PagedList<Identified>;
  /** They take room, of which the plan may leave none. */
  readonly isUploaded?: true;
  readonly heading: TextKey;
  /** Said when there is nothing. */
  readonly empty: TextKey;
}

/** The rows with what came last, by the names under which they stand on a page. */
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
    isUploaded: true,
    heading: 'INSIDE_PAGE.SUMMARY_PLACE.LIST_HEADER_RIDIRER',
    empty: 'INSIDE_PAGE.SUMMARY_PLACE.NO_RIDIRER',
  },
  'vn-vontrel-place-summary-media-list': {
    kind: 'picture',
    app: appWith(GALLERY),
    list: mediaOf,
    isUploaded: true,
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
