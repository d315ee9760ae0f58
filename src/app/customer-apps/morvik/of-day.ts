import { computed, inject, signal } from '@angular/core';

import { Loading } from '../../core/loading';
import { onJobsChanged } from './morvik-events';
import { MorvikSrv } from './morvik-srv';

interface Told<Reply> {
  readonly day: string;
  readonly reply: Reply;
}

/** What a tab shows of the day that was chosen last on any of them. Never of another one: that would be taken for it. */
export class OfDay<Reply> {
  private readonly morvikSrv = inject(MorvikSrv);
  private readonly chosen = signal(this.morvikSrv.getFilterDate());

  readonly day = this.chosen.asReadonly();
  readonly loading = new Loading<Told<Reply>>();
  /** Stays while the same day is asked for anew. */
  readonly reply = computed(() => {
    const told = this.loading.answer();
    return told?.day === this.day() ? told.reply : undefined;
  });

  constructor(private readonly request: (day: string) => Promise<Reply>) {}

  /** Shows the day, and anew whenever one of its jobs may have changed. */
  follow(): void {
    onJobsChanged(() => this.load());
    void this.load();
  }

  /** Absent: the same day anew. Another tab may be open by then, where another one was chosen. */
  load(picked?: string): Promise<void> {
    if (picked) {
      this.chosen.set(picked);
      this.morvikSrv.setFilterDate(picked);
    }
    const day = this.day();
    return this.loading.ask(async () => ({ day, reply: await this.request(day) }));
  }
}
