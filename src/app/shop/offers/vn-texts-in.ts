import { Directive, TemplateRef, WritableSignal, computed, inject, input } from '@angular/core';

import type { Language } from '../../../contract/basics';
import { Fields, fieldsOf } from '../../ui/forms/editing';
import type { LanguageTexts } from './language-texts';

interface Context<Texts> {
  $implicit: Fields<Texts>;
  /** For the `lang` of controls: it chooses voice and spelling. */
  language: Language;
  /** Others can be left empty. */
  isDefault: boolean;
}

/**
 * The fields that every language has, inside `vn-language-texts`:
 * <ng-container *vnTextsIn="let texts of fields.texts; let isDefault = isDefault">
 */
@Directive({ selector: '[vnTextsIn]' })
export class VnTextsIn<Texts extends object> {
  readonly vnTextsInOf = input.required<WritableSignal<LanguageTexts<Texts>>>();

  readonly template = inject<TemplateRef<Context<Texts>>>(TemplateRef);
  readonly fields: Readonly<Record<Language, Fields<Texts>>> = {
    it: this.fieldsIn('it'),
    en: this.fieldsIn('en'),
  };

  private fieldsIn(language: Language): Fields<Texts> {
    return fieldsOf(
      computed(() => this.vnTextsInOf()()[language]),
      (written) =>
        this.vnTextsInOf().update((texts) => ({ ...texts, [language]: { ...texts[language], ...written } })),
    );
  }

  /** Only the compiler asks. */
  static ngTemplateContextGuard<Texts extends object>(
    directive: VnTextsIn<Texts>,
    context: unknown,
  ): context is Context<Texts> {
    return directive !== context;
  }
}
