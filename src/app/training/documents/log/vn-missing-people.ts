import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  ElementRef,
  afterNextRender,
  afterRenderEffect,
  inject,
  input,
  signal,
  untracked,
  viewChild,
} from '@angular/core';

import type { ApiLogEntry } from '../../../../contract/training';
import { TranslatePipe } from '../../../startup/translate-pipe';

/** Scrollable list of people who are missing in the registry. Its limited height keeps the table row low. */
@Component({
  selector: 'vn-missing-people',
  imports: [TranslatePipe],
  template: `
    <ul
      #list
      role="list"
      [attr.tabindex]="scrolls() ? 0 : null"
      [attr.aria-label]="'PHRASE.LABEL_8019' | translate"
    >
      @for (person of people(); track $index) {
        <li>
          {{ person.first_name }} {{ person.last_name }}: <strong>{{ person.cf }}</strong>
        </li>
      }
    </ul>
  `,
  styleUrl: './vn-missing-people.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnMissingPeople {
  readonly people = input.required<ApiLogEntry['json_output']>();

  private readonly list = viewChild.required<ElementRef<HTMLElement>>('list');
  protected readonly scrolls = signal(false);

  constructor() {
    const destroyRef = inject(DestroyRef);
    afterNextRender(() => {
      const list = this.list().nativeElement;
      const sizes = new ResizeObserver(() => this.scrolls.set(list.scrollHeight > list.clientHeight));
      sizes.observe(list);
      destroyRef.onDestroy(() => sizes.disconnect());
    });
    // The table reuses this component for a row of the next page, so scroll back to the top.
    afterRenderEffect(() => {
      this.people();
      if (untracked(this.scrolls)) {
        this.list().nativeElement.scrollTop = 0;
      }
    });
  }
}
