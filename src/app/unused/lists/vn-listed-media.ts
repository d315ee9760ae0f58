/*
 * Draws a picture or film with a caption below it, without the `VnListed` layout that the other
 * lines use. A click on the picture passes the item's id and the whole `among` list to
 * `MediaInFull`, which broadcasts them for the viewer. The caption is computed from the title.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { mdiYoutube } from '@mdi/js';

import type { MediaItem } from '../../../contract/media';
import { Translations } from '../../startup/translations';
import { VnMediaPicture } from '../../ui/attachments/vn-media-picture';
import { VnIcon } from '../../ui/vn-icon';
import { shortenTo } from './cut';
import { MediaInFull } from './media-in-full';

/** A picture or video with its title. It opens in full size, together with the others in `among`. */
@Component({
  selector: 'vn-listed-media',
  imports: [VnIcon, VnMediaPicture],
  template: `
    <vn-media-picture [item]="item()" (opened)="mediaInFull.show(among(), item().id)" />
    <!-- Hidden from screen readers, since the picture already has this name. -->
    <span aria-hidden="true" [title]="name()">
      @if (item().type === 'youtube') {
        <vn-icon [path]="icon" />
      }
      {{ cutTo(name(), 20) }}
    </span>
  `,
  styles: `
    :host {
      display: grid;
      grid-template: minmax(0, 1fr) auto / minmax(0, 1fr);
      gap: 0.25rem;
      height: 100%;
    }

    span {
      overflow: hidden;
      font: var(--mat-sys-body-small);
      color: var(--mat-sys-on-surface-variant);
      text-overflow: ellipsis;
      white-space: nowrap;
    }

    vn-icon {
      width: 1rem;
      height: 1rem;
      vertical-align: top;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnListedMedia {
  protected readonly mediaInFull = inject(MediaInFull);
  private readonly translations = inject(Translations);

  readonly item = input.required<MediaItem>();
  /**
   * `linesOf` passes the visible rows of the card, at most `MAX_LINES`, so the viewer steps
   * through those and not through the whole list.
   */
  readonly among = input.required<readonly MediaItem[]>();

  /**
   * Stays uncut, because the tooltip shows it in full. Only the caption goes through `cutTo`.
   */
  protected readonly name = computed(() => this.item().title || this.translations.get('MISC.UNTITLED'));
  /**
   * Makes the imported function callable from the template.
   */
  protected readonly cutTo = shortenTo;
  protected readonly icon = mdiYoutube;
}
