import { Signal, computed, effect, inject, untracked } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Observable, filter, merge } from 'rxjs';

import type { Box } from '../../../contract/boxes';
import { BoxSyncService } from '../../core/box-sync-service';
import { Loading } from '../../core/loading';
import { quotaStatus } from '../../core/quota-status';
import { SummaryService } from '../../dashboard/summary-service';
import { PlcSynchronizer } from '../../dashboard/welcome/plc-synchronizer';
import { TenantChoice } from '../../session/tenant-choice';
import type { TextKey } from '../../startup/translations';
import { BoxRefresh } from '../../stores/box-refresh';
import { BoxesSynchronizer } from '../../stores/boxes-synchronizer';
import { InvSynchronizer } from '../../stores/inv-synchronizer';
import { PeopleSynchronizer } from '../../stores/people-synchronizer';
import { PlcsExplSrv } from '../../stores/plcs-expl-srv';
import { BytesToXPipe } from '../../ui/text/bytes-to-x-pipe';
import { CountsService } from './counts-service';

/** Figures of a card, with the names that the service uses. */
export type Figures = Partial<Record<'total' | 'active' | 'owner' | 'space' | 'members', number | string>>;

/** Text that replaces the figures of a card or is added to them. */
export interface Remark {
  readonly text: TextKey;
  /**
   * Shows the remark in brackets after the card's title, not in place of the figures. These are hidden all the same,
   * unless there is a `warning`.
   */
  readonly isInTitle?: true;
  /**
   * Tooltip that marks the remark as a warning, which is shown together with the figures. Any other remark hides them.
   */
  readonly warning?: TextKey;
}

/** Figures of a card, with the state of their request. */
export interface Source {
  /** `undefined` until the figures are loaded. */
  readonly figures: Signal<Figures | undefined>;
  readonly loading: Loading<unknown>;
  readonly remark?: Signal<Remark | undefined>;
}

export type SourceName = keyof typeof sources;

/**
 * Functions that provide the figures of a card. `box` is the id of a box, or 0 for everything that the user has. Each
 * function runs in an injector of its own, which is destroyed when no card shows the figures any more.
 */
export const sources = {
  oxels: () => {
    const summaryService = inject(SummaryService);
    return requested(async () => ({ total: await summaryService.getPlaceCount() }), changesAround());
  },

  /** Needs no request of its own: the top bar has already loaded the invitations for its bell. */
  invitations: () => {
    const { items, loading } = inject(InvSynchronizer);
    return { loading, figures: computed(() => loading.answer() && { total: items().length }) };
  },

  organizations: () => {
    const countsService = inject(CountsService);
    return requested(() => countsService.getOrganizationCount());
  },

  contexts: (box: number) => {
    const countsService = inject(CountsService);
    return requested(() => countsService.getPlaceContextCount(box), changesAround(box));
  },

  people: (box: number) => {
    const countsService = inject(CountsService);
    return requested(
      () => (box ? countsService.getPlacePeopleCount(box) : countsService.getPeopleCount()),
      changesAround(box),
    );
  },

  groups: (box: number) => {
    const countsService = inject(CountsService);
    return requested(() => countsService.getPlaceGroupCount(box), changesAround(box));
  },

  owner: (box: number) => {
    const summaryService = inject(SummaryService);
    return requested(async () => ({ owner: await summaryService.getPlaceOwner(box) }));
  },

  /**
   * How much space and how many members the user's plan allows, and how much of that is used. If an organization is
   * selected in the menu `VnTenantSwitch`, its plan counts instead.
   */
  quota: () => {
    const plan = inject(PlcSynchronizer);
    const { brand } = inject(TenantChoice);
    const spaceOf = spaceWriter();
    plan.follow();
    inject(PeopleSynchronizer)
      .changes.pipe(takeUntilDestroyed())
      .subscribe(() => plan.refresh());
    return {
      loading: plan.loading,
      figures: computed(() => {
        const quota = plan.globalQuota();
        return (
          quota && {
            space: spaceOf(quota.used_space, quota.allowed_space),
            members: `${quota.used_members} / ${quota.allowed_members}`,
          }
        );
      }),
      remark: computed((): Remark | undefined => {
        if (!plan.hasPlan()) {
          return brand() === 'kestrano'
            ? { text: 'INSIDE_PAGE.SUMMARY_PLACE.PLACE_LEVEL', isInTitle: true }
            : { text: 'INSIDE_PAGE.SUMMARY_OXEL.NO_ORG_SELECTED' };
        }
        const quota = plan.globalQuota();
        const status = quota && quotaStatus(quota.used_members, quota.allowed_members);
        return !status || status === 'WITHIN_LIMIT'
          ? undefined
          : {
              text: 'MISC.EXCEEDED',
              isInTitle: true,
              warning: status === 'FULL' ? 'MISC.PLACES_FULL' : 'MISC.PLACES_EXCEEDED',
            };
      }),
    };
  },

  /**
   * Used and allowed members of a box, and used and allowed space of all Oxels that its owner has. Only the open box
   * already contains these figures; for any other they are requested.
   */
  plan: (id: number) => {
    const boxRefresh = inject(BoxRefresh);
    const openBox = inject(BoxSyncService).value;
    const plcsExplSrv = inject(PlcsExplSrv);
    const loading = new Loading<Box>();
    const spaceOf = spaceWriter();
    const isOpen = computed(() => openBox()?.objid === id);
    const load = () => void (isOpen() ? boxRefresh.refresh() : loading.ask(() => plcsExplSrv.getBox(id)));
    effect(() => {
      if (!isOpen()) {
        untracked(load);
      }
    });
    changesAround(id).pipe(takeUntilDestroyed()).subscribe(load);
    return {
      loading,
      figures: computed(() => {
        const box = isOpen() ? openBox() : loading.answer();
        return (
          box && {
            space: spaceOf(box.used_space_global, box.allowed_space_global),
            members: `${box.used_members ?? '?'} / ${box.allowed_members ?? '?'}`,
          }
        );
      }),
    };
  },
} satisfies Record<string, (box: number) => Source>;

function requested(ask: () => Promise<Figures>, changes?: Observable<unknown>): Source {
  const loading = new Loading<Figures>().reloadAfterFailedChange();
  const load = () => void loading.ask(ask);
  changes?.pipe(takeUntilDestroyed()).subscribe(load);
  load();
  return { loading, figures: loading.answer };
}

/**
 * Emits when the figures of `box` may have changed: boxes were added, moved or deleted, or people have come or gone.
 * The deletion of `box` itself is left out, since a request for a deleted box would fail.
 */
function changesAround(box = 0): Observable<unknown> {
  const boxesSynchronizer = inject(BoxesSynchronizer);
  return merge(
    boxesSynchronizer.on('placeAdded'),
    boxesSynchronizer.on('contextAdded'),
    boxesSynchronizer.on('contextPlaced'),
    boxesSynchronizer.on('boxDeleted').pipe(filter(({ id }) => id !== box)),
    inject(PeopleSynchronizer).changes,
  );
}

/** Returns a function that writes used and allowed space in the reader's language. */
function spaceWriter() {
  const size = new BytesToXPipe();
  return (used?: number, allowed?: number) => `${size.transform(used)} / ${size.transform(allowed)}`;
}
