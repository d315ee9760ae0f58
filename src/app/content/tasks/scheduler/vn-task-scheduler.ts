/*
 * Shows the templates held by `TaskTemplates` and starts the actions on them. The component keeps
 * no list of its own: it reads the shared signals, which `TaskTemplateSrv` updates after a
 * template is created, changed or deleted. Creating is only broadcast, editing opens a dialog, and
 * deleting runs after a question. Dates are converted to the time zone of each template before
 * they are formatted.
 */
import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  afterRenderEffect,
  inject,
  input,
} from '@angular/core';
import { RouterLink } from '@angular/router';
import { mdiPlus } from '@mdi/js';

import type { TaskTemplate } from '../../../../contract/tasks';
import { appAddress } from '../../../core/app-address';
import { TASK_SCHEDULER } from '../../../core/apps';
import { creationWith } from '../../../core/creations';
import { Broadcaster } from '../../../core/broadcaster';
import { clockIn, formatDay, readTime } from '../../../core/dates';
import { fullName } from '../../../core/full-name';
import type { Loading } from '../../../core/loading';
import { TranslatePipe } from '../../../startup/translate-pipe';
import { Translations } from '../../../startup/translations';
import { DialogBoxService } from '../../../ui/dialogs/dialog-box-service';
import { removing } from '../../../ui/dialogs/removing';
import type { Removal } from '../../../ui/dialogs/vn-removal';
import { VnEmpty } from '../../../ui/lists/vn-empty';
import { VnOptionsMenu } from '../../../ui/lists/vn-options-menu';
import { CapitalPipe } from '../../../ui/text/capital-pipe';
import { VnIcon } from '../../../ui/vn-icon';
import { VnLoading } from '../../../ui/vn-loading';
import { formatStep } from './rhythm';
import { TaskTemplateSrv } from './task-template-srv';
import { TaskTemplates } from './task-templates';

/** Lists the templates for recurring tasks, and how often each one creates a task. */
@Component({
  selector: 'vn-task-scheduler',
  imports: [CapitalPipe, RouterLink, TranslatePipe, VnEmpty, VnIcon, VnLoading, VnOptionsMenu],
  templateUrl: './vn-task-scheduler.html',
  styleUrls: ['../../../ui/search/bar.scss', './vn-task-scheduler.scss'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnTaskScheduler {
  private readonly broadcaster = inject(Broadcaster);
  private readonly dialogBoxService = inject(DialogBoxService);
  private readonly remove = removing();
  private readonly taskTemplateSrv = inject(TaskTemplateSrv);
  private readonly translations = inject(Translations);
  private readonly lang = this.translations.lang;

  /** The request for the tasks, whose first page also brings the templates. */
  readonly loading = input.required<Loading<true>>();

  protected readonly taskTemplates = inject(TaskTemplates);
  protected readonly icon = creationWith(TASK_SCHEDULER).icon;
  protected readonly address = appAddress;
  protected readonly fullName = fullName;
  protected readonly plus = mdiPlus;

  constructor() {
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    // The effect runs after rendering, when the card of a new template is already in the page.
    // `TaskTemplates.add` puts that template at the head of the list, so the first card is the
    // right one. With `nearest`, a card that is already in view doesn't move. Switching to another
    // box resets `created` to `undefined`, and then nothing scrolls.
    afterRenderEffect(() => {
      if (this.taskTemplates.created()) {
        host.querySelector('.card')?.scrollIntoView({ block: 'nearest' });
      }
    });
  }

  protected step({ repeats, repeat_every }: TaskTemplate): string {
    // Reading `lang` as a signal during rendering makes the text follow a change of language,
    // despite `OnPush`.
    return formatStep(repeats, repeat_every, this.lang());
  }

  /** Day from which the repetitions are counted, in the time zone of the template. */
  protected start(template: TaskTemplate): string {
    // Puts the start in the place of the next run, so that both dates are converted and formatted
    // alike.
    return this.next({ ...template, next_run: template.start_on });
  }

  /** Day on which the template creates its next task; empty if there is none. */
  protected next({ next_run, timezone }: TaskTemplate): string {
    // An empty `next_run` is returned as it is and never parsed. The conversion can change the
    // day: 03:00 UTC on 5 July is still 4 July in New York.
    return next_run && formatDay(clockIn(timezone, readTime(next_run)), this.lang());
  }

  protected create(): void {
    // Unlike `edit`, this doesn't open the dialog itself. A created template comes back through
    // `TaskTemplates`.
    this.broadcaster.broadcast('APP_CREATE', { appId: TASK_SCHEDULER });
  }

  protected edit(template: TaskTemplate): void {
    // The dynamic import loads the code of the dialog only when a template is first edited. The
    // dialog needs `template`, since without it it would create a new one.
    const load = () => import('./vn-task-template').then((m) => m.VnTaskTemplate);
    void this.dialogBoxService.open(load, { template });
  }

  /** Deletes a template but not the tasks that it has already created. */
  protected delete(template: TaskTemplate, card: HTMLElement): void {
    const removal: Removal = {
      name: template.name,
      question: this.translations.get('MISC.DELETE_SCHEDULER_ASKED'),
      // The service also removes the template from the shared list, so nothing has to be updated
      // here.
      run: () => this.taskTemplateSrv.delete(template),
      done: 'MISC.DELETED',
    };
    void this.remove(removal, card);
  }
}
