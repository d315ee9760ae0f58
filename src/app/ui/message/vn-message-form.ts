import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  ElementRef,
  afterNextRender,
  booleanAttribute,
  effect,
  inject,
  input,
  viewChild,
} from '@angular/core';

import { TranslatePipe } from '../../startup/translate-pipe';
import { TextKey } from '../../startup/translations';
import { VnChangedValues } from '../forms/vn-changed-values';
import { CapitalPipe } from '../text/capital-pipe';
import { Draft } from './draft';

/** Form to edit a message or a reply, and to write a reply. New messages are written in `vn-message-compose`. */
@Component({
  selector: 'vn-message-form',
  imports: [CapitalPipe, TranslatePipe, VnChangedValues],
  templateUrl: './vn-message-form.html',
  styleUrl: './vn-message-form.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnMessageForm {
  readonly draft = input.required<Draft>();
  /** Placeholder and accessible name of the text field. */
  readonly label = input.required<TextKey>();
  /** Label of the submit button. */
  readonly action = input.required<TextKey>();
  /** Whether the user has just opened the form. A form that is scrolled back into view must not take the focus. */
  readonly focused = input(false, { transform: booleanAttribute });

  private readonly field = viewChild.required<ElementRef<HTMLTextAreaElement>>('field');

  constructor() {
    // The button that has opened the form. It may be hidden while the form is open, and gets the focus back afterwards.
    const opener = document.activeElement;
    const host = inject<ElementRef<Element>>(ElementRef).nativeElement;
    effect((onCleanup) => {
      const { forms } = this.draft();
      forms.add(host);
      onCleanup(() => forms.delete(host));
    });
    afterNextRender(() => {
      if (this.focused()) {
        this.focus();
      }
    });
    inject(DestroyRef).onDestroy(() => {
      // Return the focus to the opener if it was in the form. Browsers move it to `body` when the focused element is
      // removed.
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

  /**
   * Ignores Escape if there is unsaved text. The key would close the dialog or panel around the card, although the user
   * is still writing.
   */
  protected keep(event: Event): void {
    if (this.draft().isChanged()) {
      event.preventDefault();
      event.stopPropagation();
    }
  }
}
