import { ChangeDetectionStrategy, Component, input, model, output } from '@angular/core';
import { mdiArrowCollapse, mdiArrowExpand, mdiChevronDoubleRight } from '@mdi/js';

import { TranslatePipe } from '../../startup/translate-pipe';
import { VnIcon } from '../../ui/vn-icon';
import { VnMessageList } from './vn-message-list';

/** Column with the messages of the open box, beside the open app or in its place. */
@Component({
  selector: 'vn-message-panel',
  imports: [TranslatePipe, VnIcon, VnMessageList],
  templateUrl: './vn-message-panel.html',
  styleUrl: './vn-message-panel.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '[attr.role]': "isMain() ? 'main' : 'complementary'", 'aria-labelledby': 'vn-message-panel-title' },
})
export class VnMessagePanel {
  /** Whether the panel takes the place of the open app. */
  readonly isMain = input.required<boolean>();
  readonly fullscreen = model.required<boolean>();
  readonly collapsed = output();

  protected readonly icons = {
    collapse: mdiChevronDoubleRight,
    fullscreen: mdiArrowExpand,
    endFullscreen: mdiArrowCollapse,
  };
}
