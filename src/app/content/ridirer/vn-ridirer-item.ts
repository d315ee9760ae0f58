/*
 * Prepares one document for its card. The kind and the name are computed from the `file` input, so
 * they follow when the list passes another row. Opening the document in full is left to `InFull`,
 * which the template reaches through this class.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';

import { RIDIRER, appWith } from '../../core/apps';
import { Translations } from '../../startup/translations';
import type { DocRow } from '../../stores/content-lists';
import { fileKind, fileTitle } from '../../ui/attachments/file-kinds';
import { InFull } from '../../ui/attachments/in-full';
import { VnFileName } from '../../ui/attachments/vn-file-name';
import { VnMoment } from '../../ui/message/vn-moment';
import { VnAvatar } from '../../ui/vn-avatar';
import { VnIcon } from '../../ui/vn-icon';
import { VnPlaceLink } from '../../ui/vn-place-link';
import { VnItemMenu } from '../items/vn-item-menu';

/**
 * Card of a document, as a tile or a row. A click opens the document, except on the link to its box and on its menu.
 */
@Component({
  selector: 'vn-ridirer-item',
  imports: [VnAvatar, VnFileName, VnIcon, VnItemMenu, VnMoment, VnPlaceLink],
  templateUrl: './vn-ridirer-item.html',
  styleUrl: './vn-ridirer-item.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnRidirerItem {
  /**
   * Protected, not private, since Angular templates can't reach private members.
   */
  protected readonly inFull = inject(InFull);
  private readonly translations = inject(Translations);

  readonly file = input.required<DocRow>();
  readonly isRow = input(false);

  protected readonly kind = computed(() => fileKind(this.file()));
  /**
   * An empty title falls back to the translated text as well, which `??` would not do.
   */
  protected readonly name = computed(() => fileTitle(this.file()) || this.translations.get('MISC.UNTITLED'));
  protected readonly app = appWith(RIDIRER);
}
