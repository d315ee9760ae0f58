import {
  ChangeDetectionStrategy,
  Component,
  computed,
  effect,
  inject,
  input,
  untracked,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { RouterLink } from '@angular/router';
import { mdiArrowRight, mdiChevronDown } from '@mdi/js';

import type { Group } from '../../../contract/groups';
import { appAddress } from '../../core/app-address';
import { BoxSyncService } from '../../core/box-sync-service';
import { Loading } from '../../core/loading';
import { FIRST_CHOICE, PagedList } from '../../core/paged-list';
import { TranslatePipe } from '../../startup/translate-pipe';
import { GroupSrv } from '../../stores/group-srv';
import { ListedMember, PeopleSrv } from '../../stores/people-srv';
import { PeopleSynchronizer } from '../../stores/people-synchronizer';
import { isWide } from '../../ui/is-wide';
import { VnIcon } from '../../ui/vn-icon';
import { VnLoading } from '../../ui/vn-loading';
import { VnFaces } from './vn-faces';
import { VnGroupNames } from './vn-group-names';

const SHOWN_PEOPLE = 8;

interface Active {
  groups: Group[];
  people: { data: ListedMember[]; total?: number };
}

/** The active groups of the open box, what that means, and the people in them. */
@Component({
  selector: 'vn-active-groups',
  imports: [RouterLink, TranslatePipe, VnFaces, VnGroupNames, VnIcon, VnLoading],
  templateUrl: './vn-active-groups.html',
  styleUrl: './vn-active-groups.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnActiveGroups {
  private readonly groupSrv = inject(GroupSrv);
  private readonly openBox = inject(BoxSyncService).value;
  private readonly peopleSrv = inject(PeopleSrv);

  /** The list of all groups below this section. */
  readonly all = input.required<PagedList<Group>>();

  /** The open box. This needn't be a signal, since opening another box replaces the page. */
  protected readonly box = this.openBox()!;
  protected readonly active = new Loading<Active>().reloadAfterFailedChange();
  /** Whether the list already tells that the groups can't be loaded. Once it has them, so may this section. */
  protected readonly isTold = computed(() => !!this.active.failure() && !!this.all().loading.failure());
  protected readonly meaning = computed(() => (this.box.parentid ? 'PHRASE.LABEL_3' : 'PHRASE.LABEL_4'));
  protected readonly people = appAddress(this.box.objid, 'people');
  /**
   * Whether the section is expanded at first. On a narrow screen it starts collapsed, so that the list of groups is
   * visible below it.
   */
  protected readonly isWide = isWide();
  protected readonly icons = { open: mdiChevronDown, people: mdiArrowRight };

  constructor() {
    void this.active.ask(() => this.load());
    effect(() => {
      if (this.all().loading.answer() && !this.all().loading.failure()) {
        untracked(() => this.active.failure() && void this.active.retry());
      }
    });
    inject(PeopleSynchronizer)
      .changes.pipe(takeUntilDestroyed())
      .subscribe(() => void this.active.retry());
  }

  private async load(): Promise<Active> {
    const objid = Number(this.box.objid);
    const first = { ...FIRST_CHOICE, page: 1, perPage: SHOWN_PEOPLE };
    const [groups, people] = await Promise.all([
      this.groupSrv.getGroups(objid, { active: true }),
      this.peopleSrv.getPeopleList(objid, first, { active: true }),
    ]);
    return { groups, people };
  }
}
