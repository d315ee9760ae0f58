import {
  ChangeDetectionStrategy,
  Component,
  booleanAttribute,
  computed,
  effect,
  inject,
  input,
  model,
  signal,
  untracked,
} from '@angular/core';

import { Loading } from '../../core/loading';
import { Translations } from '../../startup/translations';
import { LazyCode } from '../lazy-code';
import { VnLoading } from '../vn-loading';
import { Country, loadCountries } from './countries';
import { VnControl } from './vn-control';
import { VnField } from './vn-field';

/** Field for a country. Uses a native select, which is the easiest on phones and supports autofill. */
@Component({
  selector: 'vn-country-field',
  imports: [VnControl, VnField, VnLoading],
  template: `
    <vn-field [label]="label()">
      <!-- Some autofill tools fire only a change event, no input event. -->
      <select
        #select
        [autocomplete]="autocomplete()"
        [required]="required()"
        [vnControl]="chosen()"
        (vnControlChange)="choose($event)"
        (change)="choose(select.value)"
      >
        <option value=""></option>
        @if (unlisted(); as name) {
          <option [value]="name">{{ name }}</option>
        }
        @for (listed of countries.answer(); track listed.code) {
          <option [value]="listed.code">
            {{ listed.title }}
          </option>
        }
      </select>
    </vn-field>
    @if (countries.failure() || (isAskedAgain() && countries.underWay())) {
      <vn-loading class="line" [of]="countries" (retried)="isAskedAgain.set(true)" />
    }
  `,
  styles: 'vn-loading { margin-top: 0.5rem; }',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnCountryField {
  readonly label = input.required<string>();
  readonly required = input(false, { transform: booleanAttribute });
  /** Autofill token. By default, the browser offers the country where the user lives. */
  readonly autocomplete = input('country');
  readonly country = model<Country>();

  protected readonly countries = new Loading<Awaited<ReturnType<typeof loadCountries>>>();
  /** The listed country that is chosen. Stored countries without a code are found by their name. */
  private readonly listed = computed(() => {
    const country = this.country();
    const isChosen = ({ code, name }: Country) => code === country?.code || name === country?.name;
    return this.countries.answer()?.find(isChosen);
  });
  /** Stored name that is missing in the list. It gets an option of its own, so that it stays visible. */
  protected readonly unlisted = computed(() =>
    this.countries.underWay() || this.listed() ? undefined : this.country()?.name,
  );
  protected readonly chosen = computed(() => this.listed()?.code ?? this.unlisted() ?? '');
  protected readonly isAskedAgain = signal(false);

  constructor() {
    const [lazyCode, translations] = [inject(LazyCode), inject(Translations)];
    effect(() => {
      const lang = translations.lang();
      const load = () => lazyCode.load(loadCountries(lang), 'MISC.NO_COUNTRIES');
      untracked(() => this.countries.ask(load));
    });
  }

  protected choose(code: string): void {
    const found = this.countries.answer()?.find((country) => country.code === code);
    if (found || code !== this.unlisted()) {
      this.country.set(found && { code, name: found.name });
    }
  }
}
