import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';

import type { ContentItem } from '../../../contract/attachments';
import { TranslatePipe } from '../../startup/translate-pipe';
import { VnRichText } from '../../ui/text/vn-rich-text';
import { VnItemMenu } from '../items/vn-item-menu';

/** A note in the viewer, on a sheet that limits the length of its lines. */
@Component({
  selector: 'vn-note-preview',
  imports: [TranslatePipe, VnItemMenu, VnRichText],
  template: `
    <article>
      <header>
        <h2>{{ item().title || ('MISC.UNTITLED' | translate) }}</h2>
        @if (canEdit()) {
          <vn-item-menu [item]="known()" />
        }
      </header>
      <div class="text" tabindex="0">
        <vn-rich-text [markup]="item().content" />
      </div>
    </article>
  `,
  styleUrls: ['../viewer/sheet.scss', './vn-note-preview.scss'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnNotePreview {
  readonly item = input.required<ContentItem>();
  /** Id of the box that the note was shared in. */
  readonly objid = input<number>();
  readonly canEdit = input(false);

  protected readonly known = computed(() => ({ ...this.item(), objid: this.objid() }));
}
