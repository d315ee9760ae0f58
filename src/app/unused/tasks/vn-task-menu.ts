/*
 * Decides what the user may do with a task and starts it from the card. Editing opens `VnTaskEdit`
 * in a dialog, while deleting hands a question and a request to `remove`, with `TaskKeeping` doing
 * the work. Both permissions are computed from the task and, for editing, the current user, so
 * they follow when either changes.
 */
import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  computed,
  inject,
  input,
  viewChild,
} from '@angular/core';
import { MatMenu, MatMenuItem } from '@angular/material/menu';
import { mdiAccountMultipleOutline, mdiDeleteOutline, mdiDotsVertical, mdiPencilOutline } from '@mdi/js';

import type { Task } from '../../../contract/tasks';
import { Auth } from '../../session/auth';
import { TranslatePipe } from '../../startup/translate-pipe';
import { Translations } from '../../startup/translations';
import { DialogBoxService } from '../../ui/dialogs/dialog-box-service';
import { removing } from '../../ui/dialogs/removing';
import { AboutPipe } from '../../ui/text/about-pipe';
import { CapitalPipe } from '../../ui/text/capital-pipe';
import { VnIcon } from '../../ui/vn-icon';
import { VnMenuButton } from '../../ui/vn-menu-button';
import { VnMenuPanel } from '../../ui/vn-menu-panel';
import { VnSharedGroups } from '../../ui/vn-shared-groups';
import { TaskKeeping } from './task-keeping';

/** Menus on the card of a task: the groups that can see it, and the options to edit and delete it. */
@Component({
  selector: 'vn-task-menu',
  imports: [
    AboutPipe,
    CapitalPipe,
    MatMenu,
    MatMenuItem,
    TranslatePipe,
    VnIcon,
    VnMenuButton,
    VnMenuPanel,
    VnSharedGroups,
  ],
  templateUrl: './vn-task-menu.html',
  styles: `
    @use 'thumb' as *;

    :host {
      display: inline-flex;

      @media #{$touch} {
        gap: 0.5rem;
      }
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnTaskMenu {
  private readonly dialogBoxService = inject(DialogBoxService);
  private readonly host = inject<ElementRef<Element>>(ElementRef).nativeElement;
  private readonly remove = removing();
  private readonly taskKeeping = inject(TaskKeeping);
  private readonly translations = inject(Translations);
  private readonly user = inject(Auth).user;

  readonly task = input.required<Task>();

  /**
   * The name of a template reference says nothing about its class, so the type is given by hand.
   * Both queries are optional and give undefined as long as nothing matches.
   */
  protected readonly groupsMenu = viewChild<MatMenu>('groupsMenu');
  protected readonly optionsMenu = viewChild<MatMenu>('optionsMenu');
  /** Only the author can edit a task. Administrators of the box can delete it, too. */
  protected readonly mayEdit = computed(() => this.user()?.id === this.task().author);
  /**
   * The flag is a string, so it is compared with '1'. A plain truth test would also accept '0'.
   */
  protected readonly mayDelete = computed(() => this.task().edit === '1');
  protected readonly icons = {
    delete: mdiDeleteOutline,
    edit: mdiPencilOutline,
    groups: mdiAccountMultipleOutline,
    more: mdiDotsVertical,
  };

  protected edit(): void {
    // Imported on demand, so that the card doesn't pull in the code of the dialog before somebody
    // edits a task.
    const load = () => import('./vn-task-edit').then((m) => m.VnTaskEdit);
    // Passes the current value and not the signal. A later change of this input doesn't reach the
    // dialog this way, but the dialog can reread the task with its own `find`.
    void this.dialogBoxService.open(load, { task: this.task() });
  }

  protected delete(): void {
    // Read once, so that the task named in the question is also the one that `run` deletes, even
    // if the input changes in between.
    const task = this.task();
    void this.remove(
      {
        name: task.title || this.translations.get('MISC.UNTITLED'),
        question: this.translations.get('MISC.DELETE_TASK_ASKED'),
        // Wrapped in a function, so that nothing is sent until `remove` calls it. It returns the
        // promise, which lets `remove` wait for the result or notice a failure.
        run: () => this.taskKeeping.delete(task),
        done: 'MISC.DELETED',
      },
      this.host,
    );
  }
}
