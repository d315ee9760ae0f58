/*
 * Shows a file as a line with an icon for its kind, its title, and the box and author it comes
 * from. Everything is computed from the `file` input, and the texts also from the translations.
 * `VnListed` gets a real address here, so the name is a router link and no click handler is
 * needed.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';

import type { DocItem } from '../../../contract/files';
import { appAddress } from '../../core/app-address';
import { RIDIRER, appWith } from '../../core/apps';
import { Translations } from '../../startup/translations';
import { fileKind, fileTitle } from '../../ui/attachments/file-kinds';
import { VnIcon } from '../../ui/vn-icon';
import { firstCharacters, shortenTo } from './cut';
import { VnListed } from './vn-listed';

/** Line of a file, with the box where it was shared and its author. It links to all files of that box. */
@Component({
  selector: 'vn-listed-file',
  imports: [VnIcon, VnListed],
  template: `
    <vn-listed [name]="name()" [details]="[origin()]" [address]="address()">
      <vn-icon lead [path]="kind().icon" [style.color]="kind().colour" />
    </vn-listed>
  `,
  styles: `
    vn-icon {
      width: 2.25rem;
      height: 2.25rem;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnListedFile {
  private readonly translations = inject(Translations);

  readonly file = input.required<DocItem>();

  protected readonly kind = computed(() => fileKind(this.file()));
  /**
   * Built from the box's `objid`, not from the file's own id, so two files of the same box lead to
   * the same page.
   */
  protected readonly address = computed(() => appAddress(this.file().objid, appWith(RIDIRER).uri));
  protected readonly name = computed(() => {
    const whole = fileTitle(this.file()) || this.translations.get('MISC.UNTITLED');
    return { whole, shown: shortenTo(whole, 20) };
  });
  protected readonly origin = computed(() => {
    const { objname, author } = this.file();
    // An empty author leaves out the "by" part together with its space: box "Garden" without an
    // author gives "[ Garden ]".
    const phrase = (place: string, name: string) =>
      `[ ${place} ]${name && ` ${this.translations.get('MISC.BY')} ${name}`}`;
    // Box and author are cut separately, before the phrase is put together. A long box name
    // therefore can't swallow the closing bracket or the author.
    return {
      whole: phrase(objname, author),
      shown: phrase(firstCharacters(objname, 20), firstCharacters(author, 20)),
    };
  });
}
