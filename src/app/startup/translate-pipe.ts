import { Pipe, PipeTransform, inject } from '@angular/core';

import { TextKey, Translations } from './translations';

// Impure, since a text changes with the language while its key stays.
@Pipe({ name: 'translate', pure: false })
export class TranslatePipe implements PipeTransform {
  private readonly translations = inject(Translations);

  transform(key: TextKey): string {
    return this.translations.get(key);
  }
}
