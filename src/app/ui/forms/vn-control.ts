import {
  Directive,
  ElementRef,
  afterRenderEffect,
  booleanAttribute,
  inject,
  input,
  model,
  untracked,
} from '@angular/core';

import { Problem, VnField } from './vn-field';

type Control = HTMLInputElement | HTMLTextAreaElement | HTMLSelectElement;

/** Binds a native control to a signal, and reports its errors to the surrounding `vn-field`. */
@Directive({
  selector: 'input[vnControl], textarea[vnControl], select[vnControl]',
  host: {
    '[id]': 'field.id',
    '[required]': 'required()',
    // Without any placeholder, styles couldn't tell an empty control, whose label stands in its place.
    '[attr.placeholder]': "field.placeholder() ?? ' '",
    '[attr.aria-invalid]': 'field.problem() ? true : null',
    '[attr.aria-describedby]': "field.problem() || field.hint() ? field.id + '-note' : null",
    '(input)': 'change()',
    '(blur)': 'leave()',
    '(invalid)': 'check()',
  },
})
export class VnControl {
  private readonly control = inject<ElementRef<Control>>(ElementRef).nativeElement;
  private edited = false;

  protected readonly field = inject(VnField);

  readonly vnControl = model.required<string>();
  readonly required = input(false, { transform: booleanAttribute });
  /** Validation beyond what the browser can check. */
  readonly fits = input<(text: string) => boolean>(() => true);

  constructor() {
    this.field.control.set(this);
    // Runs after rendering: a select only accepts a value whose option exists already.
    afterRenderEffect(() => {
      this.show();
      this.judge();
      if (untracked(this.field.problem)) {
        this.check();
      }
    });
  }

  /** Writes the value into the control. Call this after adding options to a select. */
  show(): void {
    // A record can lack the value if the response that it came from leaves it out.
    const text = this.vnControl() ?? '';
    if (this.control.value !== text) {
      const isReplaced = this.isMarked();
      this.control.value = text;
      // A select without a matching option shows nothing. Select its empty option instead.
      this.control.value ||= '';
      if (isReplaced) {
        (this.control as HTMLInputElement).select();
      }
    }
  }

  protected change(): void {
    this.edited = true;
    this.vnControl.set(this.control.value);
    // Validate immediately: the user may leave the field or submit the form before the next render.
    this.judge();
  }

  /** Shows errors only after an edit: merely passing through an empty field is no mistake. */
  protected leave(): void {
    if (this.edited) {
      this.check();
    }
  }

  protected check(): void {
    this.field.problem.set(this.isBlank() ? 'missing' : problemOf(this.control.validity));
  }

  /**
   * Whether the whole text is selected, so that the next letter replaces it. A new value from outside is then selected
   * as well.
   */
  private isMarked(): boolean {
    const { value, selectionStart, selectionEnd } = this.control as HTMLInputElement;
    const isWhole = value !== '' && selectionStart === 0 && selectionEnd === value.length;
    return isWhole && document.activeElement === this.control;
  }

  /** Makes the control invalid for the browser too, so that the form can't be submitted. */
  private judge(): void {
    this.control.setCustomValidity(!this.isBlank() && this.fits()(this.vnControl()) ? '' : 'unfit');
  }

  /** Whether a required text consists of spaces only, which the browser accepts. */
  private isBlank(): boolean {
    return this.required() && /^\s+$/.test(this.vnControl());
  }
}

function problemOf({ valid, valueMissing, typeMismatch }: ValidityState): Problem | undefined {
  if (valid) {
    return undefined;
  }
  // Only `type="email"` leads to a `typeMismatch` here: no other type with a format of its own is in use.
  return valueMissing ? 'missing' : typeMismatch ? 'noEmail' : 'unfit';
}
