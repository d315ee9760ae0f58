/*
 * Turns the user's choice of one status and up to three names into the filters of the list, and
 * reads them back from there. The list's choice decides whether the panel is open: undefined
 * filters mean closed. Status and names are linked to that choice but can be changed locally, and
 * `apply` sends both together, so a change has to be written to its signal first.
 */
import { ChangeDetectionStrategy, Component, computed, input, linkedSignal } from '@angular/core';
import { mdiFilterVariant } from '@mdi/js';

import type { Task } from '../../../contract/tasks';
import type { ListChoice, PagedList } from '../../core/paged-list';
import { TranslatePipe } from '../../startup/translate-pipe';
import { VnControl } from '../../ui/forms/vn-control';
import { VnField } from '../../ui/forms/vn-field';
import { VnTick } from '../../ui/forms/vn-tick';
import { VnIcon } from '../../ui/vn-icon';

type Filters = ListChoice['filters'];

const states = ['expired', 'completed', 'pending'] as const;
const people = ['query_responsible', 'query_assignee', 'query_doneby'] as const;
/** Names of the filters, as the service expects them. */
export const taskFilters: readonly string[] = [...states, ...people];

/** Filters tasks by status and people. The filters apply only while their panel is open. */
@Component({
  selector: 'vn-task-filters',
  imports: [TranslatePipe, VnControl, VnField, VnIcon, VnTick],
  templateUrl: './vn-task-filters.html',
  styleUrls: ['../../ui/search/bar.scss', './vn-task-filters.scss'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnTaskFilters {
  readonly list = input.required<PagedList<Task>>();

  private readonly filters = computed(() => this.list().choice().filters);
  protected readonly isOpen = computed(() => this.filters() !== undefined);
  /** The chosen status, which is kept while the panel is closed. It is `pending` when the panel first opens. */
  protected readonly state = linkedSignal<Filters, (typeof states)[number] | undefined>({
    source: this.filters,
    // A filter counts as chosen if its value isn't empty: with completed 'yes' and the others '',
    // this gives `completed`. Testing `before` instead of its value keeps a status that was
    // deselected, so reopening doesn't bring back `pending`.
    computation: (filters, before) =>
      filters ? states.find((state) => filters[state]) : before ? before.value : 'pending',
  });
  protected readonly people = linkedSignal<Filters, Readonly<Record<string, string>>>({
    source: this.filters,
    // Names without a filter become '', so that `seek` can compare them with an empty field.
    computation: (filters, before) =>
      filters
        ? Object.fromEntries(people.map((name) => [name, String(filters[name] ?? '')]))
        : (before?.value ?? {}),
  });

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
  protected readonly icon = mdiFilterVariant;

  protected toggle(): void {
    if (this.isOpen()) {
      void this.list().restart({ filters: undefined });
    } else {
      // Opens the panel by sending the kept status and names. The first time, these are pending
      // 'yes' and no names.
      this.apply();
    }
  }

  protected searchDeeper(subLevels: boolean): void {
    void this.list().restart({ subLevels });
  }

  protected choose(state: (typeof states)[number]): void {
    // Choosing the current status again deselects it, and then all three flags are sent as ''.
    this.state.update((before) => (before === state ? undefined : state));
    this.apply();
  }

  protected seek(field: (typeof people)[number], text: string): void {
    const name = text.trim();
    // Compares without outer spaces, so ' Anna ' doesn't filter again when 'Anna' already applies.
    if (name !== this.people()[field]) {
      this.people.update((people) => ({ ...people, [field]: name }));
      this.apply();
    }
  }

  private apply(): void {
    const chosen = this.state();
    const flags = Object.fromEntries(states.map((state) => [state, state === chosen ? 'yes' : '']));
    void this.list().filterBy({ ...flags, ...this.people() });
  }
}
