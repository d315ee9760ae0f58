/*
 * Prepares one row of a note list for its card and announces the opening of the note rather than
 * performing it. The title and the content are computed from the required `note` input, so both
 * follow when the list passes another row. Whether the note is gone is answered by the content
 * service, so the card keeps no copy of that state.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, viewChild } from '@angular/core';
import { MatMenu } from '@angular/material/menu';
import { mdiAccountMultipleOutline } from '@mdi/js';

import { NOTES, appWith } from '../../core/apps';
import { Broadcaster } from '../../core/broadcaster';
import { TranslatePipe } from '../../startup/translate-pipe';
import { Translations } from '../../startup/translations';
import type { NoteRow } from '../../stores/content-lists';
import type { NoteView } from '../../stores/note-fields';
import { AboutPipe } from '../../ui/text/about-pipe';
import { CapitalPipe } from '../../ui/text/capital-pipe';
import { VnRichText } from '../../ui/text/vn-rich-text';
import { VnMenuButton } from '../../ui/vn-menu-button';
import { VnMenuPanel } from '../../ui/vn-menu-panel';
import { VnOrigin } from '../../ui/vn-origin';
import { VnSharedGroups } from '../../ui/vn-shared-groups';
import { ContentService } from '../content-service';
import { VnItemMenu } from '../items/vn-item-menu';

/** Card of a note on the board: the start of its text, its author and its box. A click opens the note. */
@Component({
  selector: 'vn-postick-item',
  imports: [
    AboutPipe,
    CapitalPipe,
    MatMenu,
    TranslatePipe,
    VnItemMenu,
    VnMenuButton,
    VnMenuPanel,
    VnOrigin,
    VnRichText,
    VnSharedGroups,
  ],
  templateUrl: './vn-postick-item.html',
  styleUrl: './vn-postick-item.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnPostickItem implements NoteView {
  private readonly broadcaster = inject(Broadcaster);
  private readonly contentService = inject(ContentService);
  private readonly translations = inject(Translations);

  readonly note = input.required<NoteRow>();
  /**
   * An empty title counts as missing too, because `||` is used, so a card never has a blank
   * heading.
   */
  readonly title = computed(() => this.note().title || this.translations.get('MISC.UNTITLED'));
  readonly content = computed(() => this.note().content);

  protected readonly groupsMenu = viewChild<MatMenu>('groupsMenu');
  protected readonly app = appWith(NOTES);
  protected readonly icon = mdiAccountMultipleOutline;
  /**
   * A plain function, not a `computed`: the service is asked again at each call, with the current
   * row.
   */
  protected readonly isGone = () => this.contentService.isGone(this.note());

  protected open(): void {
    const { objid, id } = this.note();
    // The message carries just the two ids and the type, not the row, so a listener has to find
    // the note by these.
    this.broadcaster.broadcast('TOGGLE_IMAGE_DISPLAY', { objid, id, type: 'note' });
  }
}
