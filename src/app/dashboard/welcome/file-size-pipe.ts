/*
 * Formats a byte count as text, as a plain function and as a template pipe.
 */
import { Pipe, PipeTransform } from '@angular/core';

const units = ['bytes', 'KB', 'MB', 'GB', 'TB', 'PB'];

/** "2 GB"; "?" for what is no number. */
export function fileSize(bytes: unknown = 0, decimals = 2, withUnit = true): string {
  // `null` becomes NaN here, but `undefined` has already become 0 through the default.
  let size = parseFloat(String(bytes));
  if (!Number.isFinite(size)) {
    return '?';
  }
  let unit = 0;
  // Stops at PB, so 1024 ** 6 stays "1024 PB".
  while (size >= 1024 && unit < units.length - 1) {
    size /= 1024;
    unit++;
  }
  return withUnit ? `${size.toFixed(decimals)} ${units[unit]}` : size.toFixed(decimals);
}

@Pipe({ name: 'fileSize' })
export class FileSizePipe implements PipeTransform {
  readonly transform = fileSize;
}
