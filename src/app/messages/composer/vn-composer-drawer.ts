import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  ElementRef,
  afterNextRender,
  inject,
  input,
  output,
  viewChild,
} from '@angular/core';

import { TranslatePipe } from '../../startup/translate-pipe';
import { close } from '../../ui/icons';
import { VnIcon } from '../../ui/vn-icon';

/** Slides over the message while one of its recipients' steps is chosen. */
@Component({
  selector: 'vn-composer-drawer',
  imports: [TranslatePipe, VnIcon],
  templateUrl: './vn-composer-drawer.html',
  styleUrl: './vn-composer-drawer.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: {
    '(click)': 'closeFromOutside($event)',
    '(keydown.escape)': '$event.preventDefault(); closed.emit()',
  },
})
export class VnComposerDrawer {
  readonly heading = input.required<string>();
  readonly closed = output();

  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly panel = viewChild.required<ElementRef<HTMLElement>>('panel');

  protected readonly cross = close;

  constructor() {
    const opener = document.activeElement;
    afterNextRender(() => this.panel().nativeElement.focus());
    inject(DestroyRef).onDestroy(() => {
      if (opener instanceof HTMLElement) {
        opener.focus({ preventScroll: true });
      }
    });
  }

  protected closeFromOutside({ target }: Event): void {
    if (target === this.host) {
      this.closed.emit();
    }
  }
}
