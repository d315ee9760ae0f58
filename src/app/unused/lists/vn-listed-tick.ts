/*
 * Gives `VnTaskTick` another template, while status, texts and toggling come from that base class.
 * An answered task gets a fixed icon, whose label names its own status and then the one for
 * everybody. Otherwise a button acts as a checkbox and calls `ticks.toggle`. The host's `z-index`
 * lifts it above the link that covers the line, so a click on the tick doesn't open the task.
 */
import { LowerCasePipe } from '@angular/common';
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { mdiFileCheckOutline } from '@mdi/js';

import { TranslatePipe } from '../../startup/translate-pipe';
import { VnTaskTick } from '../../ui/tasks/vn-task-tick';
import { CapitalPipe } from '../../ui/text/capital-pipe';
import { VnIcon } from '../../ui/vn-icon';

/** Checkbox or status of a task, like `VnTaskTick`, as an icon for the lines of a short list. */
@Component({
  selector: 'vn-listed-tick',
  imports: [CapitalPipe, LowerCasePipe, TranslatePipe, VnIcon],
  template: `
    @let text = (texts[status()] | translate | capital) + ': ' + task().title;
    @if (isAnswered()) {
      @let forAll =
        ('MISC.FOR_EVERYBODY' | translate | capital) + ': ' + (texts[general()] | translate | lowercase);
      @let both = text + '. ' + forAll;
      <span role="img" [class]="status()" [attr.aria-label]="both" [title]="both">
        <vn-icon [path]="answered" />
      </span>
    } @else {
      <button
        type="button"
        role="checkbox"
        class="vn-icon-button"
        [class]="status()"
        [attr.aria-checked]="isDone()"
        [attr.aria-label]="text"
        [title]="text"
        (click)="ticks.toggle(task())"
      >
        <vn-icon [path]="isDone() ? icons.done : icons.open" />
      </button>
    }
  `,
  styleUrl: '../../ui/attachments/task-badge.scss',
  styles: `
    :host {
      z-index: 1;
      flex: none;
      width: 2.5rem;
      text-align: center;
    }

    vn-icon {
      color: var(--state);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnListedTick extends VnTaskTick {
  /**
   * Only for the fixed icon. The checkbox takes its two icons from the inherited `icons`, so
   * changing this one doesn't affect it.
   */
  protected readonly answered = mdiFileCheckOutline;
}
