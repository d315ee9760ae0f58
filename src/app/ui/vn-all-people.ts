import { ChangeDetectionStrategy, Component, computed, input, signal, viewChild } from '@angular/core';

import { drawInSteps } from '../core/draw-in-steps';
import { VnListEnd } from './lists/vn-list-end';
import { ListedPerson, VnPeople } from './vn-people';

/** Number of people that are rendered at once, about as many as fit on the screen. */
const RENDERED_AT_ONCE = 25;

/** List of people that may be thousands. Renders the first ones, and more while the user scrolls near the end. */
@Component({
  selector: 'vn-all-people',
  imports: [VnListEnd, VnPeople],
  template: `
    <vn-people isOneStop [people]="drawn()" [total]="people().length" />
    @if (drawn().length < people().length) {
      <vn-list-end />
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnAllPeople {
  readonly people = input.required<readonly ListedPerson[]>();

  private readonly end = viewChild(VnListEnd);
  private readonly due = signal(RENDERED_AT_ONCE);
  protected readonly drawn = computed(() => this.people().slice(0, this.due()));

  constructor() {
    drawInSteps(
      this.due,
      () => (this.end()?.isNear() ? this.people().length : 0),
      (due) => this.due.set(due + RENDERED_AT_ONCE),
    );
  }
}
