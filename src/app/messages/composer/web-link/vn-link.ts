import { ChangeDetectionStrategy, Component, input } from '@angular/core';

import { TranslatePipe } from '../../../startup/translate-pipe';
import { CapitalPipe } from '../../../ui/capital-pipe';
import { VnControl } from '../../../ui/vn-control';
import { VnField } from '../../../ui/vn-field';
import { holdsWebAddress } from './link-address';
import type { WebLink } from './web-link';

@Component({
  selector: 'vn-link',
  imports: [CapitalPipe, TranslatePipe, VnControl, VnField],
  templateUrl: './vn-link.html',
  styleUrl: './vn-link.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnLink {
  readonly attachment = input.required<WebLink>();

  protected readonly holdsWebAddress = holdsWebAddress;
}
