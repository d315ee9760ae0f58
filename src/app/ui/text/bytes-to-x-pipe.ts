import { Pipe, PipeTransform } from '@angular/core';

import { fileSize } from './file-size';

/** "1.5 GB": a size that somebody compares with others, and "0" where there is none. */
@Pipe({ name: 'bytesToX' })
export class BytesToXPipe implements PipeTransform {
  transform(bytes: unknown, decimals = 1): string {
    const size = parseFloat(String(bytes));
    return size && Number.isFinite(size) ? fileSize(size, decimals) : '0';
  }
}
