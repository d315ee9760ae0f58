import { Pipe, PipeTransform, inject } from '@angular/core';

import { Translations } from '../../startup/translations';
import { fileSize } from './file-size';

/**
 * Formats a file size with a decimal in the reader's language, such as "1,5 GB", so that sizes are easy to compare. "0" if
 * there is no size. Impure, since the language isn't an argument.
 */
@Pipe({ name: 'bytesToX', pure: false })
export class BytesToXPipe implements PipeTransform {
  private readonly lang = inject(Translations).lang;

  transform(bytes: unknown, decimals = 1): string {
    const size = parseFloat(String(bytes));
    return size && Number.isFinite(size) ? fileSize(size, decimals, this.lang()) : '0';
  }
}
