/*
 * Shows a note read-only, with its title above the formatted text. If editing is allowed, a menu
 * is added, which receives the note together with the id of its box.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';

import type { ContentItem } from '../../../contract/attachments';
import { Translations } from '../../startup/translations';
import type { NoteView } from '../../stores/note-fields';
import { VnRichText } from '../../ui/text/vn-rich-text';
import { VnItemMenu } from '../items/vn-item-menu';

/** A note in the viewer, on a sheet that limits the length of its lines. */
@Component({
  selector: 'vn-note-preview',
  imports: [VnItemMenu, VnRichText],
  template: `
    <article>
      <header>
        <h2>{{ title() }}</h2>
        @if (canEdit()) {
          <vn-item-menu [item]="known()" />
        }
      </header>
      <div class="text" tabindex="0">
        <vn-rich-text [markup]="content()" />
      </div>
    </article>
  `,
  styleUrls: ['../viewer/sheet.scss', './vn-note-preview.scss'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnNotePreview implements NoteView {
  private readonly translations = inject(Translations);

  readonly item = input.required<ContentItem>();
  /** Id of the box that the note was shared in. */
  readonly objid = input<number>();
  /**
   * Off unless the viewer says otherwise, because the menu itself doesn't check permissions.
   */
  readonly canEdit = input(false);

  /**
   * An empty title is replaced as well, so the heading is never blank just because the note has
   * none.
   */
  readonly title = computed(() => this.item().title || this.translations.get('MISC.UNTITLED'));
  readonly content = computed(() => this.item().content);
  /**
   * The menu expects the box id within the item, whereas here it is a separate input. It stays
   * `undefined` if the viewer passes none.
   */
  protected readonly known = computed(() => ({ ...this.item(), objid: this.objid() }));
}
