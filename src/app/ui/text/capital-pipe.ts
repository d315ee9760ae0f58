import { Pipe, PipeTransform } from '@angular/core';

/** Some texts are kept in lower case because they also stand within sentences. */
@Pipe({ name: 'capital' })
export class CapitalPipe implements PipeTransform {
  readonly transform = capital;
}

export function capital(text: string): string {
  return text.charAt(0).toUpperCase() + text.slice(1);
}
