import { Directive, ElementRef, effect, inject, input, untracked } from '@angular/core';

import type { Member } from '../../../contract/people';
import { frameByFrame } from '../../core/frame-by-frame';
import { fullName } from '../../core/full-name';
import { sameId } from '../../core/ids';
import { VnControl } from './vn-control';

export type OfferedPerson = Pick<Member, 'idu'> & Partial<Pick<Member, 'name' | 'surname'>>;

/** Number of options that are created at once. */
const AT_ONCE = 200;

/**
 * Offers people in a select, below the options of its template. There may be thousands of people, and a template would
 * need seconds to render them on a slow device.
 */
@Directive({
  selector: 'select[vnPersonOptions]',
  host: {
    // Keeps the browser from measuring every option to find the widest.
    '[style.field-sizing]': '"content"',
  },
})
export class VnPersonOptions {
  readonly vnPersonOptions = input.required<readonly OfferedPerson[]>();

  constructor() {
    const select = inject<ElementRef<HTMLSelectElement>>(ElementRef).nativeElement;
    const control = inject(VnControl);
    let options: HTMLOptionElement[] = [];
    const add = (people: readonly OfferedPerson[]) => {
      const added = people.map((person) => new Option(fullName(person), String(person.idu)));
      select.append(...added);
      options.push(...added);
      untracked(() => control.show());
    };
    effect((onCleanup) => {
      const people = this.vnPersonOptions();
      // The chosen person has to be there from the start. Otherwise the field would be empty for a moment.
      const chosen = untracked(control.vnControl);
      const place = people.findIndex(({ idu }) => sameId(idu, chosen));
      const first = Math.max(AT_ONCE, place + 1);
      options.forEach((option) => option.remove());
      options = [];
      add(people.slice(0, first));
      const replaced = new AbortController();
      onCleanup(() => replaced.abort());
      void frameByFrame(people.slice(first), AT_ONCE, add, replaced.signal);
    });
  }
}
