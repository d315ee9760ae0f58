/*
 * Offers the two languages and switches to the chosen one through `Translations`, whose `lang` it
 * exposes to the template. If the switch doesn't succeed, a dialog tells the reason.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';

import type { Language } from '../../contract/basics';
import { Translations } from '../startup/translations';
import { DialogBoxService } from './dialogs/dialog-box-service';
import { LazyCode } from './lazy-code';

@Component({
  selector: 'vn-language-switch',
  templateUrl: './vn-language-switch.html',
  styleUrl: './vn-language-switch.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnLanguageSwitch {
  private readonly dialogBoxService = inject(DialogBoxService);
  private readonly lazyCode = inject(LazyCode);
  private readonly translations = inject(Translations);

  protected readonly lang = this.translations.lang;
  /**
   * The names are fixed, not translated, so each reads the same whatever language is in use.
   */
  protected readonly languages: { code: Language; sign: string; name: string }[] = [
    { code: 'it', sign: 'IT', name: 'Italiano' },
    { code: 'en', sign: 'EN', name: 'English' },
  ];

  /**
   * A falsy answer of `use` counts as a failure. The reason is then awaited first, because the
   * dialog needs it.
   */
  protected async change(lang: Language): Promise<void> {
    if (!(await this.translations.use(lang))) {
      await this.dialogBoxService.showFailure(await this.lazyCode.whyMissing());
    }
  }
}
