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
import { VnTakeFocus } from './vn-take-focus';
import { close } from '../icons';
import { VnIcon } from '../vn-icon';

/**
 * Panel that slides in from the right over a part of a dialog or, with the class `wide`, from the left over most of it.
 * The drawer does not scroll; its content has to.
 */
@Component({
  selector: 'vn-drawer',
  imports: [TranslatePipe, VnTakeFocus, VnIcon],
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
  private readonly panel = viewChild.required(VnTakeFocus);

  readonly heading = input.required<string>();
  readonly closed = output();

  protected readonly cross = close;
  protected pressed: EventTarget | null = null;

  /** Moves the focus to the drawer. Call this after removing the element that had the focus. */
  focus(): void {
    this.panel().focus();
  }

  /** Closes the drawer on a click beside it. Clicks that began inside are ignored, for example when selecting text. */
  protected closeFromOutside({ target }: Event): void {
    if (target === this.host && target === this.pressed) {
      this.closed.emit();
    }
  }
}
