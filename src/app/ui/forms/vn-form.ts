import { ApplicationRef, Directive, ElementRef, afterNextRender, inject, output } from '@angular/core';

import { VnDialog } from '../dialogs/vn-dialog';

/** Returns the first field that is missing or wrong. */
export const firstInvalid = (form: HTMLElement): HTMLInputElement | null =>
  form.querySelector('input:invalid, select:invalid, textarea:invalid');

/**
 * Submits a form only when it is valid. Otherwise each field shows its error, and the first invalid one gets the focus,
 * so that a screen reader reads it.
 *
 * In a dialog, the form begins with the focus in its first field, unless another control has `autofocus`.
 */
@Directive({
  selector: 'form[vnForm]',
  host: { novalidate: '', '(keydown.enter)': 'enter($any($event))', '(submit)': 'submit($event)' },
})
export class VnForm {
  private readonly form = inject<ElementRef<HTMLFormElement>>(ElementRef).nativeElement;
  private readonly application = inject(ApplicationRef);

  readonly complete = output();

  constructor() {
    if (inject(VnDialog, { optional: true })) {
      afterNextRender(() => this.begin());
    }
  }

  protected enter(event: KeyboardEvent): void {
    // A held key submits only once. Otherwise it would confirm what the form has just displayed.
    if (event.repeat && (event.target as Element).matches('input, [type=submit]')) {
      event.preventDefault();
    }
    // Render before Enter submits the form: browsers ignore the key while the submit button is disabled, and the last
    // typed letter may have enabled it.
    this.application.tick();
  }

  protected submit(event: Event): void {
    event.preventDefault();
    if (this.form.checkValidity()) {
      this.complete.emit();
    } else {
      firstInvalid(this.form)?.focus();
    }
  }

  private begin(): void {
    const isElsewhere = document.activeElement?.matches('[autofocus], input, textarea');
    const fields = this.form.querySelectorAll<HTMLElement>('input, select, textarea');
    if (!isElsewhere) {
      [...fields].find((field) => field.getClientRects().length > 0)?.focus();
    }
  }
}
