import {
  DestroyRef,
  Directive,
  ElementRef,
  OnInit,
  booleanAttribute,
  effect,
  inject,
  input,
  output,
} from '@angular/core';

/**
 * Button that lets the user choose files. An `<input type="file">` in its place would go on telling screen readers that
 * no file was chosen, since the chosen ones are listed beside it.
 */
@Directive({
  selector: 'button[vnFileButton]',
  host: { type: 'button', '(click)': 'field.click()' },
})
export class VnFileButton implements OnInit {
  private readonly button = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  /** Types of the files that can be chosen, as in the attribute `accept` of a file input. */
  readonly accept = input('');
  readonly multiple = input(false, { transform: booleanAttribute });
  readonly chosen = output<readonly File[]>();

  protected readonly field = document.createElement('input');

  constructor() {
    this.field.type = 'file';
    this.field.hidden = true;
    this.field.addEventListener('change', () => this.take([...(this.field.files ?? [])]));
    effect(() => Object.assign(this.field, { accept: this.accept(), multiple: this.multiple() }));
    inject(DestroyRef).onDestroy(() => this.field.remove());
  }

  /** Adds the input to the page, since some browsers don't report what was chosen in any other one. */
  ngOnInit(): void {
    this.button.after(this.field);
  }

  private take(files: readonly File[]): void {
    // Without this, choosing the same file again would fire no `change` event.
    this.field.value = '';
    this.chosen.emit(files);
  }
}
