import { Directive, ElementRef, inject, output } from '@angular/core';

/**
 * Sends a form only when it is complete. Otherwise each field says what it lacks, and the first of them
 * gets the focus, so that a screen reader tells it too.
 */
@Directive({
  selector: 'form[vnForm]',
  host: { novalidate: '', '(submit)': 'submit($event)' },
})
export class VnForm {
  private readonly form = inject<ElementRef<HTMLFormElement>>(ElementRef).nativeElement;

  readonly complete = output();

  protected submit(event: Event): void {
    event.preventDefault();
    if (this.form.checkValidity()) {
      this.complete.emit();
    } else {
      this.form.querySelector<HTMLElement>('input:invalid, select:invalid, textarea:invalid')?.focus();
    }
  }
}
