import { ChangeDetectionStrategy, Component, OnInit, inject, input } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { mdiAccountGroupOutline } from '@mdi/js';

import type { Group } from '../../../contract/groups';
import { MESSAGES } from '../../core/apps';
import { Broadcaster } from '../../core/broadcaster';
import { Loading } from '../../core/loading';
import type { OpenBox } from '../../core/open-box';
import { TranslatePipe } from '../../startup/translate-pipe';
import { GroupSrv } from '../../stores/group-srv';
import { PeopleSynchronizer } from '../../stores/people-synchronizer';
import { VnIcon } from '../../ui/vn-icon';
import { VnLoading } from '../../ui/vn-loading';
import { VnGroupLine } from './vn-group-line';

/** The active groups of a context, with a button to write a message to all of them. */
@Component({
  selector: 'vn-write-to-groups',
  imports: [TranslatePipe, VnGroupLine, VnIcon, VnLoading],
  templateUrl: './vn-write-to-groups.html',
  styleUrl: './vn-write-to-groups.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnWriteToGroups implements OnInit {
  private readonly broadcaster = inject(Broadcaster);
  private readonly groupSrv = inject(GroupSrv);

  readonly box = input.required<OpenBox>();

  protected readonly groups = new Loading<Group[]>().reloadAfterFailedChange();
  protected readonly icon = mdiAccountGroupOutline;

  constructor() {
    inject(PeopleSynchronizer)
      .changes.pipe(takeUntilDestroyed())
      .subscribe(() => void this.groups.retry());
  }

  ngOnInit(): void {
    const objid = Number(this.box().objid);
    void this.groups.ask(() => this.groupSrv.getGroups(objid, { active: true }));
  }

  protected write(): void {
    const groups = this.groups.answer()!.map(({ id }) => id);
    this.broadcaster.broadcast('APP_CREATE', { appId: MESSAGES, groups });
  }
}
