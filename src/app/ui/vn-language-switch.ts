import { ChangeDetectionStrategy, Component, inject } from '@angular/core';

import type { Language } from '../../contract/basics';
import { Translations } from '../startup/translations';
import { ToasterService } from './toaster-service';

@Component({
  selector: 'vn-language-switch',
  templateUrl: './vn-language-switch.html',
  styleUrl: './vn-language-switch.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnLanguageSwitch {
  private readonly translations = inject(Translations);
  private readonly toasterService = inject(ToasterService);

  protected readonly lang = this.translations.lang;
  protected readonly languages: { code: Language; sign: string; name: string }[] = [
    { code: 'it', sign: 'IT', name: 'Italiano' },
    { code: 'en', sign: 'EN', name: 'English' },
  ];

  protected async change(lang: Language): Promise<void> {
    if (!(await this.translations.use(lang))) {
      this.toasterService.error(this.translations.get('NOTIFICATIONS.ON_ERROR'));
    }
  }
}
