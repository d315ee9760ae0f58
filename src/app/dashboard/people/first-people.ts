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
 * Returns a list of the first people in a box, or in all Oxels of the user. It stays up to date while the calling view
 * exists.
 */
export function firstPeople(box: () => OpenBox['objid']): PagedList<ListedMember> {
  const peopleSrv = inject(PeopleSrv);
  const list = new PagedList<ListedMember>((query) => peopleSrv.getPeopleList(box(), query), FIRST_PEOPLE);
  merge(inject(PeopleSynchronizer).changes, inject(BoxesSynchronizer).on('boxDeleted'))
    .pipe(takeUntilDestroyed())
    .subscribe(() => void list.refresh());
  return list;
}
