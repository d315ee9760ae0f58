import { ChangeDetectionStrategy, Component } from '@angular/core';
import { RouterLink } from '@angular/router';

import { TranslatePipe } from '../../startup/translate-pipe';
import { AboutPipe } from '../../ui/text/about-pipe';
import { VnIcon } from '../../ui/vn-icon';
import { VnFigure } from '../welcome/vn-figure';

/** A large figure with its label below. */
@Component({
  selector: 'vn-count',
  imports: [AboutPipe, RouterLink, TranslatePipe, VnIcon],
  templateUrl: '../welcome/vn-figure.html',
  styleUrls: ['../welcome/vn-figure.scss', './vn-count.scss'],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { tabindex: '-1' },
})
export class VnCount extends VnFigure {}
