/*
 * Shows a task as a line with a tick, a title, a text with its box, and its times. The computed
 * values go to `VnListed`, while the tick receives the task itself. A click on the name opens the
 * task through `InFull`, which gets only the ids and the type.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';

import type { Task } from '../../../contract/tasks';
import { formatPunctually } from '../../core/dates';
import { minutes } from '../../core/minutes';
import { Translations } from '../../startup/translations';
import { InFull } from '../../ui/attachments/in-full';
import { firstCharacters, shortenTo } from './cut';
import { VnListed } from './vn-listed';
import { VnListedTick } from './vn-listed-tick';

/** Line of a task, with its start, its deadline and a checkbox. */
@Component({
  selector: 'vn-listed-task',
  imports: [VnListed, VnListedTick],
  template: `
    <vn-listed
      [name]="name()"
      [details]="[text(), times()]"
      [address]="true"
      (opened)="inFull.show({ id: task().id, type: 'task', objid: task().objid })"
    >
      <vn-listed-tick lead [task]="task()" [isExpired]="task().undone === '1'" />
    </vn-listed>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnListedTask {
  protected readonly inFull = inject(InFull);
  private readonly now = minutes();
  private readonly translations = inject(Translations);

  /**
   * Its `undone` flag is a string: only '1' marks the tick as expired.
   */
  readonly task = input.required<Task>();

  protected readonly name = computed(() => {
    const whole = this.task().title || this.translations.get('MISC.UNTITLED');
    return { whole, shown: shortenTo(whole, 20) };
  });
  protected readonly text = computed(() => {
    const { text, objname } = this.task();
    // Empty parts vanish with their separator: "Garden" and "Water" give "in Garden · Water",
    // without a box just "Water".
    const joined = (place: string, text: string) =>
      [place && `in ${place}`, text].filter(Boolean).join(' · ');
    // Each part has its own limit, so a long box name can't push out the text.
    return {
      whole: joined(objname, text),
      shown: joined(firstCharacters(objname, 15), firstCharacters(text, 30)),
    };
  });
  protected readonly times = computed(() => {
    const { start, end } = this.task();
    const [from, to] = [start, end].map((time) =>
      formatPunctually(time, this.translations.lang(), this.now().getTime()),
    );
    // Used only if there is an end. Start and end give "from – to", an end alone gets the deadline
    // label, and a start alone stands by itself. With neither, the text is empty and `VnListed`
    // leaves it out.
    const until = from ? `${from} – ` : `${this.translations.get('PHRASE.DEADLINE')}: `;
    const whole = to ? until + to : from;
    return { whole, shown: whole };
  });
}
