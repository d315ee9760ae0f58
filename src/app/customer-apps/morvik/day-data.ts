import { computed, inject, signal } from '@angular/core';

import { Loading } from '../../core/loading';
import { onJobsChanged } from './morvik-events';
import { MorvikSrv } from './morvik-srv';

interface DayReply<Reply> {
  readonly day: string;
  readonly reply: Reply;
}

/**
 * What a tab shows for the selected day. Data of another day is never shown, since users would mistake it for that of
 * the selected day.
 */
export class DayData<Reply> {
  private readonly morvikSrv = inject(MorvikSrv);
  private readonly chosen = signal(this.morvikSrv.getFilterDate());

  readonly day = this.chosen.asReadonly();
  readonly loading = new Loading<DayReply<Reply>>().reloadAfterFailedChange();
  /** The response for the selected day. It stays available while the same day is loaded again. */
  readonly reply = computed(() => {
    const loaded = this.loading.answer();
    return loaded?.day === this.day() ? loaded.reply : undefined;
  });

  constructor(private readonly request: (day: string) => Promise<Reply>) {}

  /** Loads the day, and loads it again whenever a job may have changed. */
  follow(): void {
    onJobsChanged(() => this.load());
    void this.load();
  }

  /**
   * Loads the `picked` day and selects it on all tabs. Without `picked` it reloads the day shown on this tab, even if
   * another day was selected on another tab meanwhile.
   */
  load(picked?: string): Promise<void> {
    if (picked) {
      this.chosen.set(picked);
      this.morvikSrv.setFilterDate(picked);
    }
    const day = this.day();
    return this.loading.ask(async () => ({ day, reply: await this.request(day) }));
  }
}
