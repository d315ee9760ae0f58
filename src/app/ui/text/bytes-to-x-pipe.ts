import { Pipe, PipeTransform } from '@angular/core';

import { fileSize } from './file-size';

/** Formats a file size with a decimal, such as "1.5 GB", so that sizes are easy to compare. "0" if there is no size. */
@Pipe({ name: 'bytesToX' })
export class BytesToXPipe implements PipeTransform {
  transform(bytes: unknown, decimals = 1): string {
    const size = parseFloat(String(bytes));
    return size && Number.isFinite(size) ? fileSize(size, decimals) : '0';
  }
}
