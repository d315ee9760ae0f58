import { ChangeDetectionStrategy, Component } from '@angular/core';

import { TranslatePipe } from '../../startup/translate-pipe';
import { VnTaskTick } from '../../ui/tasks/vn-task-tick';
import { CapitalPipe } from '../../ui/text/capital-pipe';
import { VnIcon } from '../../ui/vn-icon';

/** Checkbox of a task, for the lines of a short list. It has no visible label. */
@Component({
  selector: 'vn-listed-tick',
  imports: [CapitalPipe, TranslatePipe, VnIcon],
  template: `
    @let text = (texts[status()] | translate | capital) + ': ' + task().title;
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
export class VnListedTick extends VnTaskTick {}
