/*
 * Shows an avatar and a name that passes through `truncate: 20`, with the uncut name as tooltip.
 * An empty name is replaced by a translated text.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';

import { BoxSyncService } from '../../core/box-sync-service';
import { OpenBox, rootBox } from '../../core/open-box';
import { TranslatePipe } from '../../startup/translate-pipe';
import { TruncatePipe } from '../../ui/text/truncate-pipe';
import { VnAvatar } from '../../ui/vn-avatar';

/** Picture and name of a box, by default the open one. */
@Component({
  selector: 'vn-vontrel-place-summary-info',
  imports: [TranslatePipe, TruncatePipe, VnAvatar],
  template: `
    @let name = shown().name || ('INSIDE_PAGE.NAVBAR.MY_OXEL' | translate);
    <vn-avatar [name]="name" [image]="shown().image" />
    <p [title]="name">{{ name | truncate: 20 }}</p>
  `,
  styleUrl: './vn-vontrel-place-summary-info.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnVontrelPlaceSummaryInfo {
  private readonly openBox = inject(BoxSyncService).value;

  /**
   * Takes precedence over the open box. Name and image are enough, so a caller needs no complete
   * `OpenBox`.
   */
  readonly box = input<Pick<OpenBox, 'name' | 'image'>>();

  /**
   * `rootBox` comes last, so that the template can read `name` and `image` even while no box is
   * open.
   */
  protected readonly shown = computed(() => this.box() ?? this.openBox() ?? rootBox);
}
