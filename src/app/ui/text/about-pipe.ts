import { Pipe, PipeTransform } from '@angular/core';

/** Tells apart the controls of a list by what they belong to: "Modifica: Torta". Things without a name leave the label. */
@Pipe({ name: 'about' })
export class AboutPipe implements PipeTransform {
  transform(label: string, name: string | null | undefined): string {
    return name ? `${label}: ${name}` : label;
  }
}
