import { ApplicationRef, Directive, ElementRef, inject, output } from '@angular/core';

/**
 * Submits a form only when it is valid. Otherwise each field shows its error, and the first invalid one gets the focus,
 * so that a screen reader reads it.
 */
@Directive({
  selector: 'form[vnForm]',
  host: { novalidate: '', '(keydown.enter)': 'draw()', '(submit)': 'submit($event)' },
})
export class VnForm {
  private readonly form = inject<ElementRef<HTMLFormElement>>(ElementRef).nativeElement;
  private readonly application = inject(ApplicationRef);

  readonly complete = output();

  /**
   * Render before Enter submits the form: browsers ignore the key while the submit button is disabled, and the last
   * typed letter may have enabled it.
   */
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
