import { ChangeDetectionStrategy, Component, ElementRef, inject, input, output } from '@angular/core';
import { RouterLink } from '@angular/router';
import { mdiRefresh } from '@mdi/js';

import type { Loading } from '../../core/loading';
import { TranslatePipe } from '../../startup/translate-pipe';
import { VnIcon } from '../../ui/vn-icon';

/** A figure with its name. Its room is the same while it is on its way, and when it did not come. */
@Component({
  selector: 'vn-figure',
  imports: [RouterLink, TranslatePipe, VnIcon],
  templateUrl: './vn-figure.html',
  styleUrl: './vn-figure.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { tabindex: '-1' },
})
export class VnFigure {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly label = input.required<string>();
  /** None until it is known. */
  readonly value = input.required<string | number | undefined>();
  /** What it comes with. */
  readonly of = input<Loading<unknown>>();
  /** Where it leads, for links; `true` reports the wish to go there. */
  readonly address = input<readonly (string | number)[] | true>();
  readonly opened = output();

  protected readonly again = mdiRefresh;

  /** The button goes at once: the keyboard stays where it was. */
  protected retry(): void {
    this.host.focus({ preventScroll: true });
    void this.of()?.retry();
  }
}
