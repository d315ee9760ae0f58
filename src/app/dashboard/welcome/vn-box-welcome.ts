/*
 * Passes a box and its figures to the template. `BoxFigures` loads the figures, while the address
 * of the contexts is derived from the `box` input.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';

import { appAddress } from '../../core/app-address';
import { CONTEXTS, appWith } from '../../core/apps';
import type { OpenBox } from '../../core/open-box';
import { TranslatePipe } from '../../startup/translate-pipe';
import { fileSize } from '../../ui/text/file-size';
import { BoxFigures } from './box-figures';
import { VnFigure } from './vn-figure';
import { VnVontrelSummaryWelcomeText } from './vn-vontrel-summary-welcome-text';

/** Description, owner and figures of a box. */
@Component({
  selector: 'vn-box-welcome',
  imports: [TranslatePipe, VnFigure, VnVontrelSummaryWelcomeText],
  templateUrl: './vn-box-welcome.html',
  styleUrl: './heading.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnBoxWelcome {
  readonly box = input.required<OpenBox>();

  /**
   * Not provided here, so a parent has to provide it. It reads its box from `BoxSyncService`, not
   * from the input below this component's selector.
   */
  protected readonly figures = inject(BoxFigures);
  /**
   * Computed, because a required input can't be read yet while the fields are initialized.
   */
  protected readonly contextsAddress = computed(() => appAddress(this.box().objid, appWith(CONTEXTS).uri));
  protected readonly fileSize = fileSize;
}
