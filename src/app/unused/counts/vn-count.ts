import { ChangeDetectionStrategy, Component } from '@angular/core';
import { RouterLink } from '@angular/router';

import { VnFigure } from '../../dashboard/welcome/vn-figure';
import { TranslatePipe } from '../../startup/translate-pipe';
import { AboutPipe } from '../../ui/text/about-pipe';
import { VnIcon } from '../../ui/vn-icon';

/** A large figure with its label below. */
@Component({
  selector: 'vn-count',
  imports: [AboutPipe, RouterLink, TranslatePipe, VnIcon],
  templateUrl: '../../dashboard/welcome/vn-figure.html',
  styleUrls: ['../../dashboard/welcome/vn-figure.scss', './vn-count.scss'],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { tabindex: '-1' },
})
export class VnCount extends VnFigure {}
