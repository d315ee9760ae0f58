import { ApplicationRef, Directive, ElementRef, inject, output } from '@angular/core';

/**
 * Sends a form only when it is complete. Otherwise each field says what it lacks, and the first of them
 * gets the focus, so that a screen reader tells it too.
 */
@Directive({
  selector: 'form[vnForm]',
  host: { novalidate: '', '(keydown.enter)': 'draw()', '(submit)': 'submit($event)' },
})
export class VnForm {
  private readonly form = inject<ElementRef<HTMLFormElement>>(ElementRef).nativeElement;
  private readonly application = inject(ApplicationRef);

  readonly complete = output();

  /** The key sends nothing while the button is disabled, as it may be until the last letter is drawn. */
  protected draw(): void {
    this.application.tick();
  }

  protected submit(event: Event): void {
    event.preventDefault();
    if (this.form.checkValidity()) {
      this.complete.emit();
    } else {
      this.form.querySelector<HTMLElement>('input:invalid, select:invalid, textarea:invalid')?.focus();
    }
  }
}
