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
import { loaded } from '../../session/loaded';
import { Translations } from '../../startup/translations';
import { VnLoading } from '../vn-loading';
import { Country, loadCountries } from './countries';
import { VnControl } from './vn-control';
import { VnField } from './vn-field';

/** Takes a country. The browser's own list is the best one on a phone, and the browser can fill it in. */
@Component({
  selector: 'vn-country-field',
  imports: [VnControl, VnField, VnLoading],
  template: `
    <vn-field [label]="label() + (required() ? ' *' : '')">
      <!-- Some that fill in forms tell only of a change. -->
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
  /** What else it is than the country where the user lives. */
  readonly autocomplete = input('country');
  readonly country = model<Country>();

  protected readonly countries = new Loading<Awaited<ReturnType<typeof loadCountries>>>();
  /** Of some that were stored, only the name is known. */
  private readonly listed = computed(() => {
    const country = this.country();
    const isChosen = ({ code, name }: Country) => code === country?.code || name === country?.name;
    return this.countries.answer()?.find(isChosen);
  });
  /** It may be another name than ours. What is stored is shown all the same. */
  protected readonly unlisted = computed(() =>
    this.countries.underWay() || this.listed() ? undefined : this.country()?.name,
  );
  protected readonly chosen = computed(() => this.listed()?.code ?? this.unlisted() ?? '');
  protected readonly isAskedAgain = signal(false);

  constructor() {
    const translations = inject(Translations);
    effect(() => {
      const lang = translations.lang();
      const failed = untracked(() => translations.get('MISC.NO_COUNTRIES'));
      untracked(() => this.countries.ask(() => loaded(loadCountries(lang), failed)));
    });
  }

  protected choose(code: string): void {
    const found = this.countries.answer()?.find((country) => country.code === code);
    if (found || code !== this.unlisted()) {
      this.country.set(found && { code, name: found.name });
    }
  }
}
