/*
 * Shows one file as a card with an icon for its kind, its name, author and place. Kind and name
 * are computed from the `file` input, and a click on the name passes the file to InFull. The
 * colour of the kind reaches the styles through the custom property `--kind` on the host.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';

import type { DocItem } from '../../../contract/files';
import { Translations } from '../../startup/translations';
import { fileKind, fileTitle } from '../../ui/attachments/file-kinds';
import { InFull } from '../../ui/attachments/in-full';
import { VnFileName } from '../../ui/attachments/vn-file-name';
import { VnIcon } from '../../ui/vn-icon';
import { VnPlaceLink } from '../../ui/vn-place-link';

/** Card of a file, with its type and author. */
@Component({
  selector: 'vn-latest-file',
  imports: [VnFileName, VnIcon, VnPlaceLink],
  template: `
    <span class="kind"><vn-icon [path]="kind().icon" /></span>
    <button
      type="button"
      class="vn-plain name"
      [attr.aria-label]="name()"
      [title]="name()"
      (click)="inFull.show(file())"
    >
      <vn-file-name [name]="name()" />
    </button>
    <span class="author">{{ file().author }}</span>
    <vn-place-link [of]="file()" />
  `,
  styleUrls: ['./card.scss', './vn-latest-file.scss'],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '[style.--kind]': 'kind().colour' },
})
export class VnLatestFile {
  protected readonly inFull = inject(InFull);
  private readonly translations = inject(Translations);

  readonly file = input.required<DocItem>();

  protected readonly kind = computed(() => fileKind(this.file()));
  /**
   * An empty title falls back as well as a missing one. The result is also the button's tooltip
   * and accessible name.
   */
  protected readonly name = computed(() => fileTitle(this.file()) || this.translations.get('MISC.UNTITLED'));
}
