import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { merge } from 'rxjs';

import type { OpenBox } from '../../core/open-box';
import { PagedList } from '../../core/paged-list';
import { BoxesSynchronizer } from '../../stores/boxes-synchronizer';
import { ListedMember, PeopleSrv } from '../../stores/people-srv';
import { PeopleSynchronizer } from '../../stores/people-synchronizer';

export const FIRST_PEOPLE = { order: 'asc', perPage: 5, isPreview: true } as const;

/**
 * For a view with the first few people of a box, or of all that the user belongs to: they are as others have left them.
 * Only those who can read and write there are `active`.
 */
export function firstPeople(
  box: () => OpenBox['objid'],
  isOnlyActive: () => boolean,
): PagedList<ListedMember> {
  const peopleSrv = inject(PeopleSrv);
  const list = new PagedList<ListedMember>(
    (query) => peopleSrv.getPeopleList(box(), query, isOnlyActive() ? { active: true } : {}),
    FIRST_PEOPLE,
  );
  merge(inject(PeopleSynchronizer).changes, inject(BoxesSynchronizer).on('boxDeleted'))
    .pipe(takeUntilDestroyed())
    .subscribe(() => void list.refresh());
  return list;
}
