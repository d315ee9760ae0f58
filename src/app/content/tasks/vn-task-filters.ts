import { ChangeDetectionStrategy, Component, computed, input, signal } from '@angular/core';
import { mdiChevronDown } from '@mdi/js';

import type { Task } from '../../../contract/tasks';
import type { PagedList } from '../../core/paged-list';
import { TranslatePipe } from '../../startup/translate-pipe';
import { VnControl } from '../../ui/forms/vn-control';
import { VnField } from '../../ui/forms/vn-field';
import { VnIcon } from '../../ui/vn-icon';

type State = 'expired' | 'completed' | 'pending';

/** Which tasks to show: of one state, and of certain people. They count as long as one sees them. */
@Component({
  selector: 'vn-task-filters',
  imports: [TranslatePipe, VnControl, VnField, VnIcon],
  templateUrl: './vn-task-filters.html',
  styleUrls: ['../../ui/search/bar.scss', './vn-task-filters.scss'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnTaskFilters {
  readonly list = input.required<PagedList<Task>>();

  protected readonly isOpen = computed(() => this.list().choice().filters !== undefined);
  /** They are remembered while the panel is closed. */
  protected readonly state = signal<State | undefined>('pending');
  protected readonly people = signal({ query_responsible: '', query_assignee: '', query_doneby: '' });

  protected readonly states = [
    { name: 'expired', label: 'INSIDE_PAGE.APP_FILTERS.EXPIRED' },
    { name: 'completed', label: 'INSIDE_PAGE.APP_FILTERS.COMPLETED' },
    { name: 'pending', label: 'INSIDE_PAGE.APP_FILTERS.PENDING' },
  ] as const;
  protected readonly fields = [
    { name: 'query_responsible', label: 'PHRASE.RESPONSIBLE' },
    { name: 'query_assignee', label: 'PHRASE.ASSIGNED_TO' },
    { name: 'query_doneby', label: 'PHRASE.DONE_BY' },
  ] as const;
  protected readonly icon = mdiChevronDown;

  protected toggle(): void {
    if (this.isOpen()) {
      void this.list().restart({ filters: undefined });
    } else {
      this.apply();
    }
  }

  protected choose(state: State): void {
    this.state.update((before) => (before === state ? undefined : state));
    this.apply();
  }

  protected seek(field: keyof ReturnType<typeof this.people>, text: string): void {
    const name = text.trim();
    if (name !== this.people()[field]) {
      this.people.update((people) => ({ ...people, [field]: name }));
      this.apply();
    }
  }

  private apply(): void {
    const state = this.state();
    const people = Object.entries(this.people()).filter(([, name]) => name);
    const filters = { ...(state && { [state]: 'yes' }), ...Object.fromEntries(people) };
    void this.list().restart({ filters });
  }
}
