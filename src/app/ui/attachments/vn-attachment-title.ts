import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';

import { TruncatePipe, getTruncateLimit } from '../text/truncate-pipe';
import { WindowWidth } from '../text/window-width';

/** Title in a single line, shortened for the width of the window. The tooltip shows the whole text. */
@Component({
  selector: 'vn-attachment-title',
  imports: [TruncatePipe],
  template: `{{ text() | truncate: limit() }}`,
  styles: `
    :host {
      display: block;
      overflow: hidden;
      text-overflow: ellipsis;
      white-space: nowrap;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '[title]': 'text()' },
})
export class VnAttachmentTitle {
  private readonly windowWidth = inject(WindowWidth);

  readonly text = input.required<string>();

  protected readonly limit = computed(() => getTruncateLimit(this.windowWidth.value()));
}
