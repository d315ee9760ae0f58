/*
 * Shows a tile for each kind that `kindsAt('more')` returns and leaves every decision to the
 * parent. A click passes on just the type of the kind, while the two events of the heading are
 * forwarded as they come.
 */
import { ChangeDetectionStrategy, Component, output } from '@angular/core';

import { AttachmentTab, kindsAt } from '../attachment-kinds';
import { VnAttachmentHead } from '../vn-attachment-head';
import { VnKindTile } from '../vn-kind-tile';

/** The tiles behind "More": attachments that link to content on other sites. */
@Component({
  selector: 'vn-clouds',
  imports: [VnAttachmentHead, VnKindTile],
  template: `
    <vn-attachment-head
      [heading]="['PHRASE.ATTACH_EXTERNAL']"
      (back)="back.emit()"
      (closed)="closed.emit()"
    />
    <div class="tiles">
      @for (kind of itemList; track kind.type) {
        <vn-kind-tile [kind]="kind" (chosen)="chosen.emit(kind.type)" />
      }
    </div>
  `,
  styleUrl: '../kind-tiles.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { role: 'group', 'aria-labelledby': 'vn-attachment-title' },
})
export class VnClouds {
  readonly chosen = output<AttachmentTab>();
  readonly back = output();
  readonly closed = output();

  /**
   * Read once per instance. The template tracks tiles by `type`, so no type should occur twice
   * here.
   */
  protected readonly itemList = kindsAt('more');
}
