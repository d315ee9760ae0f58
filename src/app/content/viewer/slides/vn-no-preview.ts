import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import type { ContentItem } from '../../../../contract/attachments';
@Component({
  selector: 'vn-no-preview',
  template: '<p>No preview {{ item()?.filename }}</p>',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnNoPreview {
  readonly item = input<ContentItem>();
}
