import { ChangeDetectionStrategy, Component, OnInit, computed, inject, input } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { RouterLink } from '@angular/router';
import { merge } from 'rxjs';

import { appAddress } from '../../core/app-address';
import type { OpenBox } from '../../core/open-box';
import { PagedList } from '../../core/paged-list';
import { TranslatePipe } from '../../startup/translate-pipe';
import { BoxesSynchronizer } from '../../stores/boxes-synchronizer';
import { ListedMember, PeopleSrv } from '../../stores/people-srv';
import { PeopleSynchronizer } from '../../stores/people-synchronizer';
import { VnLoading } from '../../ui/vn-loading';
import { VnPeople } from '../../ui/vn-people';

export const FIRST_PEOPLE = { order: 'asc', perPage: 5, isPreview: true } as const;

/** The first few people of a box, or of all that the user belongs to, and how many there are. */
@Component({
  selector: 'vn-vontrel-summary-people',
  imports: [RouterLink, TranslatePipe, VnLoading, VnPeople],
  templateUrl: './vn-vontrel-summary-people.html',
  styleUrl: './vn-vontrel-summary-people.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnVontrelSummaryPeople implements OnInit {
  private readonly peopleSrv = inject(PeopleSrv);

  readonly box = input<OpenBox['objid']>('');
  /** Those who can read and write there: nobody else is shown to its members. */
  readonly isOnlyActive = input(false);

  protected readonly list = new PagedList<ListedMember>(
    (query) => this.peopleSrv.getPeopleList(this.box(), query, this.isOnlyActive() ? { active: true } : {}),
    FIRST_PEOPLE,
  );
  protected readonly address = computed(() => appAddress(this.box(), 'people'));
  protected readonly places = Array(FIRST_PEOPLE.perPage);

  constructor() {
    merge(inject(PeopleSynchronizer).changes, inject(BoxesSynchronizer).on('boxDeleted'))
      .pipe(takeUntilDestroyed())
      .subscribe(() => void this.list.refresh());
  }

  ngOnInit(): void {
    void this.list.restart();
  }
}
