import type { StripeCardElementOptions, StripeElementLocale, StripeError } from '@stripe/stripe-js';

import { asExpiry, behaviourOf, inGroups, problemOf } from './card';
import { Word, words } from './words';

const page = `<!doctype html>
<style>
  body { margin: 0; }
  form { display: grid; grid-template-columns: minmax(9.5em, 1fr) 4.5em 3.5em; }
  input { min-width: 0; padding: 0; border: 0; outline: 0; font: inherit; color: inherit; background: none; }
  input::placeholder { color: var(--placeholder); opacity: 1; }
  input.wrong { color: var(--wrong); }
  input:disabled { opacity: 0.6; }
</style>
<form novalidate>
  <input name="number" inputmode="numeric" autocomplete="cc-number">
  <input name="expiry" inputmode="numeric" autocomplete="cc-exp">
  <input name="code" inputmode="numeric" autocomplete="cc-csc" maxlength="4">
  <button hidden></button>
</form>`;

type Named = Record<'number' | 'expiry' | 'code', HTMLInputElement>;

/**
 * Card input in an `iframe`, like that of the real payment provider: styles of the page don't affect it, and the page
 * cannot read the digits.
 */
export class CardField {
  private readonly frame = document.createElement('iframe');
  private readonly listeners = new Map<string, (event: object) => void>();
  private place?: HTMLElement;

  constructor(
    private options: StripeCardElementOptions,
    private locale: StripeElementLocale | undefined,
  ) {}

  on(event: string, listener: (event: object) => void): this {
    this.listeners.set(event, listener);
    return this;
  }

  mount(place: HTMLElement): void {
    this.place = place;
    this.frame.srcdoc = page;
    this.frame.style.cssText = 'display: block; width: 100%; border: 0';
    this.frame.onload = () => this.begin();
    place.append(this.frame);
  }

  update(options: StripeCardElementOptions): void {
    this.options = { ...this.options, ...options };
    this.draw();
  }

  speak(locale: StripeElementLocale | undefined): void {
    this.locale = locale;
    this.draw();
  }

  destroy(): void {
    this.frame.remove();
  }

  /** Checks the card. Returns the first error or, for a valid card, how payments with it behave. */
  read(): { behaviour?: string; error?: StripeError } {
    const { number, expiry, code } = this.inputs();
    const card = { number: number.value, expiry: expiry.value, code: code.value };
    const problem = problemOf(card, new Date());
    this.mark(problem);
    return problem
      ? { error: { type: 'validation_error', code: problem, message: words(this.locale)(problem) } }
      : { behaviour: behaviourOf(card) };
  }

  private begin(): void {
    const { number, expiry } = this.inputs();
    number.onchange = () => (number.value = inGroups(number.value));
    expiry.onchange = () => (expiry.value = asExpiry(expiry.value));
    const form = number.form!;
    form.oninput = () => this.mark();
    form.onsubmit = (event) => {
      event.preventDefault();
      this.place?.closest('form')?.requestSubmit();
    };
    const { focus = 'StripeElement--focus' } = this.options.classes ?? {};
    form.addEventListener('focusin', () => this.place?.classList.add(focus));
    form.addEventListener('focusout', () => this.place?.classList.remove(focus));
    this.draw();
    this.listeners.get('ready')?.({ elementType: 'card' });
  }

  private mark(problem?: Word): void {
    const { invalid = 'StripeElement--invalid' } = this.options.classes ?? {};
    this.place?.classList.toggle(invalid, problem !== undefined);
    for (const [name, input] of Object.entries(this.inputs())) {
      const isWrong = problem?.startsWith(name) ?? false;
      input.classList.toggle('wrong', isWrong);
      input.ariaInvalid = String(isWrong);
    }
  }

  private draw(): void {
    const body = this.frame.contentDocument?.body;
    if (!body?.firstElementChild) {
      return;
    }
    const say = words(this.locale);
    const { number, expiry, code } = this.inputs();
    this.frame.title = say('frame');
    number.ariaLabel = number.placeholder = say('number');
    expiry.ariaLabel = say('expiry');
    expiry.placeholder = say('expiryForm');
    code.ariaLabel = say('code');
    code.placeholder = 'CVC';
    [number, expiry, code].forEach((input) => (input.disabled = this.options.disabled ?? false));

    const { base = {}, invalid = {} } = this.options.style ?? {};
    const { color = '', fontFamily = 'sans-serif', fontSize = '1em', lineHeight = '1.2em' } = base;
    Object.assign(body.style, { color, fontFamily, fontSize, lineHeight });
    body.style.setProperty('--placeholder', base['::placeholder']?.color ?? '');
    body.style.setProperty('--wrong', invalid.color ?? '');
    number.style.height = expiry.style.height = code.style.height = lineHeight;
    // Set the height instead of measuring it: the page may hide the field while it is rendered, for example while a
    // free trial is selected.
    Object.assign(this.frame.style, { fontSize, height: lineHeight });
  }

  private inputs(): Named {
    return this.frame.contentDocument!.forms[0]!.elements as unknown as Named;
  }
}
