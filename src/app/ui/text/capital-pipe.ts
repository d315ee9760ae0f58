import { Pipe, PipeTransform } from '@angular/core';

/** Capitalises the first letter. Some texts are stored in lower case, since they are also used within sentences. */
@Pipe({ name: 'capital' })
export class CapitalPipe implements PipeTransform {
  readonly transform = capital;
}

export function capital(text: string): string {
  return text.charAt(0).toUpperCase() + text.slice(1);
}
