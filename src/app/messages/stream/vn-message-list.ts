import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { mdiImageOutline, mdiPaperclip, mdiPencilOutline } from '@mdi/js';

import { BoxSyncService } from '../../core/box-sync-service';
import type { CreateData } from '../../core/create-data';
import { TranslatePipe } from '../../startup/translate-pipe';
import { DialogBoxService } from '../../ui/dialogs/dialog-box-service';
import { VnMessageStream } from '../../ui/message/vn-message-stream';
import { VnIcon } from '../../ui/vn-icon';

/** The messages of the open box and of all below it: at the user's own level, of every box. */
@Component({
  selector: 'vn-message-list',
  imports: [TranslatePipe, VnIcon, VnMessageStream],
  templateUrl: './vn-message-list.html',
  styleUrl: './vn-message-list.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnMessageList {
  private readonly dialogBoxService = inject(DialogBoxService);
  private readonly box = inject(BoxSyncService).value;

  /** A box that is merely refreshed is no other one. */
  private readonly objid = computed(() => this.box()?.objid);
  protected readonly choice = computed(() => {
    const id = this.objid();
    return id === undefined ? undefined : { id };
  });

  protected readonly icons = {
    file: mdiPaperclip,
    picture: mdiImageOutline,
    write: mdiPencilOutline,
  };

  protected write(tab?: CreateData['tab']): void {
    void this.dialogBoxService.open(
      () => import('../composer/vn-message-compose').then((m) => m.VnMessageCompose),
      { data: { tab } },
    );
  }
}
