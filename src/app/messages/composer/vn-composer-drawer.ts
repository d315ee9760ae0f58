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
import { VnHoldFocus } from '../../ui/dialogs/vn-hold-focus';
import { close } from '../../ui/icons';
import { VnIcon } from '../../ui/vn-icon';

/** Slides over the message while it is chosen where or to whom it goes. */
@Component({
  selector: 'vn-composer-drawer',
  imports: [TranslatePipe, VnHoldFocus, VnIcon],
  templateUrl: './vn-composer-drawer.html',
  styleUrl: './vn-composer-drawer.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: {
    '(pointerdown)': 'pressed = $event.target',
    '(click)': 'closeFromOutside($event)',
    '(keydown.escape)': '$event.preventDefault(); closed.emit()',
  },
})
export class VnComposerDrawer {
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
