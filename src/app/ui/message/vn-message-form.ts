import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  ElementRef,
  afterNextRender,
  booleanAttribute,
  inject,
  input,
  viewChild,
} from '@angular/core';

import { TranslatePipe } from '../../startup/translate-pipe';
import { TextKey } from '../../startup/translations';
import { CapitalPipe } from '../text/capital-pipe';
import { Draft } from './draft';

/** Where a message or a reply is written. */
@Component({
  selector: 'vn-message-form',
  imports: [CapitalPipe, TranslatePipe],
  templateUrl: './vn-message-form.html',
  styleUrl: './vn-message-form.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnMessageForm {
  readonly draft = input.required<Draft>();
  /** The name of the field. */
  readonly label = input.required<TextKey>();
  /** What its button does. */
  readonly action = input.required<TextKey>();
  /** The user has just asked for it. One that comes back into sight must not take the focus. */
  readonly focused = input(false, { transform: booleanAttribute });

  private readonly field = viewChild.required<ElementRef<HTMLTextAreaElement>>('field');

  constructor() {
    // As long as the form is there it may be hidden, and cannot have the focus.
    const opener = document.activeElement;
    afterNextRender(() => {
      if (this.focused()) {
        this.focus();
      }
    });
    inject(DestroyRef).onDestroy(() => {
      // The form took the focus with it.
      if (this.focused() && opener instanceof HTMLElement && document.activeElement === document.body) {
        opener.focus({ preventScroll: true });
      }
    });
  }

  focus(): void {
    this.field().nativeElement.focus();
  }

  protected send(event: Event): void {
    event.preventDefault();
    void this.draft().send();
  }

  /** Around the card it closes what the card stands in, and these words with it. */
  protected keep(event: Event): void {
    if (this.draft().isChanged()) {
      event.preventDefault();
      event.stopPropagation();
    }
  }
}
