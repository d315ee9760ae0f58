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

/** Joins a control of the browser to a signal and to the field around it, which says what is wrong. */
@Directive({
  selector: 'input[vnControl], textarea[vnControl], select[vnControl]',
  host: {
    '[id]': 'field.id',
    '[required]': 'required()',
    '[attr.placeholder]': 'field.placeholder() ?? field.label()',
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
  /** For what the browser cannot tell by itself. */
  readonly fits = input<(text: string) => boolean>(() => true);

  constructor() {
    // After the options of a select, which cannot take a value that it does not offer yet.
    afterRenderEffect(() => {
      if (this.control.value !== this.vnControl()) {
        const isReplaced = this.isMarked();
        this.control.value = this.vnControl();
        // A choice that is not offered any more is none: its list says so again.
        this.control.value ||= '';
        if (isReplaced) {
          (this.control as HTMLInputElement).select();
        }
      }
      this.judge();
      if (untracked(this.field.problem)) {
        this.check();
      }
    });
  }

  protected change(): void {
    this.edited = true;
    this.vnControl.set(this.control.value);
    // At once: the field may be left, or its form sent, before anything is drawn.
    this.judge();
  }

  /** Passing through a field is no mistake yet. */
  protected leave(): void {
    if (this.edited) {
      this.check();
    }
  }

  protected check(): void {
    this.field.problem.set(this.isBlank() ? 'missing' : problemOf(this.control.validity));
  }

  /** The next letter takes the place of all that stands there, also when that has just come. */
  private isMarked(): boolean {
    const { value, selectionStart, selectionEnd } = this.control as HTMLInputElement;
    const isWhole = value !== '' && selectionStart === 0 && selectionEnd === value.length;
    return isWhole && document.activeElement === this.control;
  }

  /** It holds back the form as well. */
  private judge(): void {
    this.control.setCustomValidity(!this.isBlank() && this.fits()(this.vnControl()) ? '' : 'unfit');
  }

  /** Spaces alone say nothing, which the browser does not mind. */
  private isBlank(): boolean {
    return this.required() && /^\s+$/.test(this.vnControl());
  }
}

function problemOf({ valid, valueMissing, typeMismatch }: ValidityState): Problem | undefined {
  if (valid) {
    return undefined;
  }
  // E-mail addresses are the only type with a form of its own that our fields ask for.
  return valueMissing ? 'missing' : typeMismatch ? 'noEmail' : 'unfit';
}
