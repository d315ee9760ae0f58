import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { RouterLink } from '@angular/router';

import { appAddress } from '../../core/app-address';
import { CONTEXTS, RIDIRER, apps } from '../../core/apps';
import { BoxSyncService } from '../../core/box-sync-service';
import { Broadcaster } from '../../core/broadcaster';
import { Translations } from '../../startup/translations';
import type { DocRow } from '../../stores/content-lists';
import { fileKind } from '../../ui/attachments/file-kinds';
import { VnFileName } from '../../ui/attachments/vn-file-name';
import { VnMoment } from '../../ui/message/vn-moment';
import { VnAvatar } from '../../ui/vn-avatar';
import { VnIcon } from '../../ui/vn-icon';
import { VnItemMenu } from '../items/vn-item-menu';

/** A document, as a tile or as a row. All of it opens the document, but for the way to its box and its menu. */
@Component({
  selector: 'vn-ridirer-item',
  imports: [RouterLink, VnAvatar, VnFileName, VnIcon, VnItemMenu, VnMoment],
  templateUrl: './vn-ridirer-item.html',
  styleUrl: './vn-ridirer-item.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnRidirerItem {
  private readonly box = inject(BoxSyncService).value;
  private readonly broadcaster = inject(Broadcaster);
  private readonly translations = inject(Translations);

  readonly file = input.required<DocRow>();
  readonly isRow = input(false);

  protected readonly kind = computed(() => fileKind(this.file()));
  protected readonly name = computed(() => {
    const { type, title, filename } = this.file();
    return (type === 'power-bi' ? title : filename) || this.translations.get('MISC.UNTITLED');
  });
  protected readonly place = computed(() => appAddress(this.file().objid, apps[RIDIRER].uri));
  protected readonly placeIcon = apps[CONTEXTS].icon;

  /** It is reached through the open box, wherever below it was shared. */
  protected open(): void {
    const { id, type } = this.file();
    const objid = Number(this.box()?.objid);
    const shown = type === 'power-bi' ? type : 'doc';
    this.broadcaster.broadcast('TOGGLE_IMAGE_DISPLAY', { objid, id, type: shown });
  }
}
