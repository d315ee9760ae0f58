import { Directive, TemplateRef, WritableSignal, computed, inject, input } from '@angular/core';

import type { Language } from '../../../contract/basics';
import { Fields, fieldsOf } from '../../ui/forms/editing';
import type { LanguageTexts } from './language-texts';

interface Context<Texts> {
  $implicit: Fields<Texts>;
  /** Value for the `lang` attribute of fields, which sets the voice of screen readers and the spell checker. */
  language: Language;
  /** Whether this is the default language. Texts in other languages are optional. */
  isDefault: boolean;
}

/**
 * Marks the text fields inside `vn-language-texts`, which repeats them for each language:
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

  /** Declares the types of the template variables. Never called at runtime. */
  static ngTemplateContextGuard<Texts extends object>(
    directive: VnTextsIn<Texts>,
    context: unknown,
  ): context is Context<Texts> {
    return directive !== context;
  }
}
