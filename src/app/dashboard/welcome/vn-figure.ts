import { ChangeDetectionStrategy, Component, ElementRef, inject, input, output } from '@angular/core';
import { RouterLink } from '@angular/router';
import { mdiRefresh } from '@mdi/js';

import type { Loading } from '../../core/loading';
import { TranslatePipe } from '../../startup/translate-pipe';
import { AboutPipe } from '../../ui/text/about-pipe';
import { VnIcon } from '../../ui/vn-icon';

/** A figure with its label. It has the same height while loading and after a failure. */
@Component({
  selector: 'vn-figure',
  imports: [AboutPipe, RouterLink, TranslatePipe, VnIcon],
  templateUrl: './vn-figure.html',
  styleUrl: './vn-figure.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { tabindex: '-1' },
})
export class VnFigure {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly label = input.required<string>();
  /** `undefined` until the figure is loaded. */
  readonly value = input.required<string | number | undefined>();
  /** State of the request that loads the figure. */
  readonly of = input<Loading<unknown>>();
  /** URL that the label links to. With `true`, a click emits `opened` instead. */
  readonly address = input<readonly (string | number)[] | true>();
  readonly opened = output();

  protected readonly again = mdiRefresh;

  /** The retry button disappears at once, so move the focus to this element first. */
  protected retry(): void {
    this.host.focus({ preventScroll: true });
    void this.of()?.retry();
  }
}
