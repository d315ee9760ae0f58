import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  inject,
  input,
  output,
  viewChild,
} from '@angular/core';

import { TranslatePipe } from '../../startup/translate-pipe';
import { VnHoldFocus } from './vn-hold-focus';
import { close } from '../icons';
import { VnIcon } from '../vn-icon';

/**
 * Slides over a dialog, for a step on the way. What stands inside scrolls by itself. With the class 'wide' it comes from the
 * other side, and leaves only an edge of what lies below.
 */
@Component({
  selector: 'vn-drawer',
  imports: [TranslatePipe, VnHoldFocus, VnIcon],
  templateUrl: './vn-drawer.html',
  styleUrl: './vn-drawer.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: {
    '(pointerdown)': 'pressed = $event.target',
    '(click)': 'closeFromOutside($event)',
    '(keydown.escape)': '$event.preventDefault(); closed.emit()',
  },
})
export class VnDrawer {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly panel = viewChild.required(VnHoldFocus);

  readonly heading = input.required<string>();
  readonly closed = output();

  protected readonly cross = close;
  protected pressed: EventTarget | null = null;

  /** What was tapped is gone with the step that it led to. */
  focus(): void {
    this.panel().focus();
  }

  /** Not at the end of a movement that began inside, when text is selected for example. */
  protected closeFromOutside({ target }: Event): void {
    if (target === this.host && target === this.pressed) {
      this.closed.emit();
    }
  }
}
