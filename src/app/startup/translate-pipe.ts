import { Pipe, PipeTransform, inject } from '@angular/core';

import { TextKey, Translations } from './translations';

// Impure, since the text also depends on the current language, which isn't an argument of the pipe.
@Pipe({ name: 'translate', pure: false })
export class TranslatePipe implements PipeTransform {
  private readonly translations = inject(Translations);

  transform(key: TextKey): string {
    return this.translations.get(key);
  }
}
