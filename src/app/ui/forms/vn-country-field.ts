import {
  ChangeDetectionStrategy,
  Component,
  booleanAttribute,
  effect,
  inject,
  input,
  model,
  signal,
  untracked,
} from '@angular/core';

import { Loading } from '../../core/loading';
import { loaded } from '../../session/failure-styles';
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
      <select
        autocomplete="country"
        [required]="required()"
        [vnControl]="country()?.code ?? ''"
        (vnControlChange)="choose($event)"
      >
        <option value=""></option>
        @for (listed of countries.answer(); track listed.code) {
          <option [value]="listed.code" [selected]="listed.code === country()?.code">
            {{ listed.title }}
          </option>
        }
      </select>
    </vn-field>
    @if (countries.failure() || (isAskedAgain() && countries.underWay())) {
      <vn-loading class="line" [of]="countries" (retried)="isAskedAgain.set(true)" />
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnCountryField {
  readonly label = input.required<string>();
  readonly required = input(false, { transform: booleanAttribute });
  readonly country = model<Country>();

  protected readonly countries = new Loading<Awaited<ReturnType<typeof loadCountries>>>();
  protected readonly isAskedAgain = signal(false);

  constructor() {
    const translations = inject(Translations);
    effect(() => {
      const lang = translations.lang();
      const failed = untracked(() => translations.get('MISC.NO_COUNTRIES'));
      untracked(() => this.countries.ask(() => loaded(loadCountries(lang), failed)));
    });
  }

  protected choose(chosen: string): void {
    const found = this.countries.answer()?.find(({ code }) => code === chosen);
    this.country.set(found && { code: found.code, name: found.name });
  }
}
