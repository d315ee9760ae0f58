import { Pipe, PipeTransform, inject } from '@angular/core';

import { Translations } from '../startup/translations';
import type { AppRecord } from './app-record';

// Impure, since the name also depends on the current language, which isn't an argument of the pipe.
@Pipe({ name: 'appName', pure: false })
export class AppNamePipe implements PipeTransform {
  private readonly translations = inject(Translations);

  transform({ name, nameKey }: AppRecord): string {
    return nameKey ? this.translations.get(nameKey) : name;
  }
}
