import { Signal, computed, effect, inject, untracked } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Observable, filter, merge } from 'rxjs';

import type { Box } from '../../../contract/boxes';
import { BoxSyncService } from '../../core/box-sync-service';
import { sameId } from '../../core/ids';
import { Loading } from '../../core/loading';
import { quotaStatus } from '../../core/quota-status';
import { TenantChoice } from '../../session/tenant-choice';
import type { TextKey } from '../../startup/translations';
import { BoxRefresh } from '../../stores/box-refresh';
import { BoxesSynchronizer } from '../../stores/boxes-synchronizer';
import { InvSynchronizer } from '../../stores/inv-synchronizer';
import { PeopleSynchronizer } from '../../stores/people-synchronizer';
import { PlcSynchronizer } from '../../stores/plc-synchronizer';
import { PlcsExplSrv } from '../../stores/plcs-expl-srv';
import { BytesToXPipe } from '../../ui/text/bytes-to-x-pipe';
import { SummaryService } from '../summary-service';
import { CountsService } from './counts-service';

/** By the names that the service gives them, where it tells them as they are. */
export type Figures = Partial<Record<'total' | 'active' | 'owner' | 'space' | 'members', number | string>>;

/** What a card says in place of its figures, or beside them. */
export interface Remark {
  readonly words: TextKey;
  /** In brackets after the title. */
  readonly isInTitle?: true;
  /** What comes of figures that stand there all the same. */
  readonly warning?: TextKey;
}

/** Where cards have figures from. */
export interface Source {
  /** None until they are known. */
  readonly figures: Signal<Figures | undefined>;
  readonly loading: Loading<unknown>;
  readonly remark?: Signal<Remark | undefined>;
}

export type SourceName = keyof typeof sources;

/** Each begins in an injector that lives as long as it is shown. `box` is 0 for what the user has in all. */
export const sources = {
  oxels: () => {
    const summaryService = inject(SummaryService);
    return asked(async () => ({ total: await summaryService.getPlaceCount() }), changesAround());
  },

  /** They come with the frame, which shows whether there are any. */
  invitations: () => {
    const { items, loading } = inject(InvSynchronizer);
    return { loading, figures: computed(() => loading.answer() && { total: items().length }) };
  },

  organizations: () => {
    const countsService = inject(CountsService);
    return asked(() => countsService.getOrganizationCount());
  },

  contexts: (box: number) => {
    const countsService = inject(CountsService);
    return asked(() => countsService.getPlaceContextCount(box), changesAround(box));
  },

  people: (box: number) => {
    const countsService = inject(CountsService);
    return asked(
      () => (box ? countsService.getPlacePeopleCount(box) : countsService.getPeopleCount()),
      changesAround(box),
    );
  },

  groups: (box: number) => {
    const countsService = inject(CountsService);
    return asked(() => countsService.getPlaceGroupCount(box), changesAround(box));
  },

  owner: (box: number) => {
    const summaryService = inject(SummaryService);
    return asked(async () => ({ owner: await summaryService.getPlaceOwner(box) }));
  },

  /** Of the user, or of the organization in whose name they work. */
  quota: () => {
    const plan = inject(PlcSynchronizer);
    const { brand } = inject(TenantChoice);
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
            ? { words: 'INSIDE_PAGE.SUMMARY_PLACE.PLACE_LEVEL', isInTitle: true }
            : { words: 'INSIDE_PAGE.SUMMARY_OXEL.NO_ORG_SELECTED' };
        }
        const quota = plan.globalQuota();
        const status = quota && quotaStatus(quota.used_members, quota.allowed_members);
        return !status || status === 'WITHIN_LIMIT'
          ? undefined
          : {
              words: 'MISC.EXCEEDED',
              isInTitle: true,
              warning: status === 'FULL' ? 'MISC.PLACES_FULL' : 'MISC.PLACES_EXCEEDED',
            };
      }),
    };
  },

  /** The open box tells them itself, any other one is asked. */
  plan: (id: number) => {
    const boxRefresh = inject(BoxRefresh);
    const openBox = inject(BoxSyncService).value;
    const plcsExplSrv = inject(PlcsExplSrv);
    const loading = new Loading<Box>();
    const isOpen = computed(() => sameId(openBox()?.objid, id));
    const ask = () => void (isOpen() ? boxRefresh.refresh() : loading.ask(() => plcsExplSrv.getBox(id)));
    effect(() => {
      if (!isOpen()) {
        untracked(ask);
      }
    });
    changesAround(id).pipe(takeUntilDestroyed()).subscribe(ask);
    return {
      loading,
      figures: computed(() => {
        const box = isOpen() ? openBox() : loading.answer();
        return (
          box && {
            space: spaceOf(box.used_space_global, box.allowed_space_global),
            members: `${box.used_members} / ${box.allowed_members}`,
          }
        );
      }),
    };
  },
} satisfies Record<string, (box: number) => Source>;

function asked(ask: () => Promise<Figures>, changes?: Observable<unknown>): Source {
  const loading = new Loading<Figures>();
  const begin = () => void loading.ask(ask);
  changes?.pipe(takeUntilDestroyed()).subscribe(begin);
  begin();
  return { loading, figures: loading.answer };
}

/**
 * Boxes that come, go or move, and who belongs where: that decides what one sees. Of a box that has gone itself, nothing
 * can be asked.
 */
function changesAround(box = 0): Observable<unknown> {
  const boxesSynchronizer = inject(BoxesSynchronizer);
  return merge(
    boxesSynchronizer.on('placeAdded'),
    boxesSynchronizer.on('contextAdded'),
    boxesSynchronizer.on('contextPlaced'),
    boxesSynchronizer.on('boxDeleted').pipe(filter(({ id }) => !sameId(id, box))),
    inject(PeopleSynchronizer).changes,
  );
}

const size = new BytesToXPipe();

const spaceOf = (used: number, allowed: number): string =>
  `${size.transform(used)} / ${size.transform(allowed)}`;
