import { ChangeDetectionStrategy, Component, computed, effect, inject, untracked } from '@angular/core';

import { BoxSyncService } from '../../../core/box-sync-service';
import { TranslatePipe } from '../../../startup/translate-pipe';
import { KmxCoursesSynchService } from '../kmx-courses-synch-service';
import { VnNoAccess } from '../vn-no-access';
import { DocumentRights } from './document-rights';
import { VnForgeApp } from './vn-forge-app';
import { VnRightHolders } from './vn-right-holders';

/** Settings of the Document app: which groups have access to the open category, and which app shows 3D models. */
@Component({
  selector: 'vn-kmx-acl',
  imports: [TranslatePipe, VnForgeApp, VnNoAccess, VnRightHolders],
  templateUrl: './vn-kmx-acl.html',
  styleUrls: ['./words.scss', './vn-kmx-acl.scss'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnKmxAcl {
  private readonly documentRights = inject(DocumentRights);
  private readonly openBox = inject(BoxSyncService).value;

  protected readonly open = inject(KmxCoursesSynchService);
  /** `undefined` if the user may not edit the box, and so may not change rights. */
  protected readonly rights = computed(() => {
    const category = this.open.categoryId();
    return category !== undefined && this.openBox()?.edit === '1'
      ? this.documentRights.of(category)
      : undefined;
  });

  constructor() {
    effect(() => {
      const rights = this.rights();
      untracked(() => rights?.load());
    });
  }
}
