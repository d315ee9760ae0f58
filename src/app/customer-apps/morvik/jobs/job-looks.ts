import { Injectable, computed, inject } from '@angular/core';

import type { MorvikJob } from '../../../../contract/morvik';
import { TextKey, Translations } from '../../../startup/translations';
import { formatDuration, formatHour } from '../job-times';
import { JOB_KINDS, isEditable, isLocked, kindsOf } from '../job-rules';

interface JobLook {
  /** Tells it from others. */
  readonly name: string;
  /** Each on a line of its own. */
  readonly order: string;
  readonly hours: string;
  readonly duration: string;
  readonly kinds: readonly { readonly icon: string; readonly name: string }[];
  /** Nobody can verify it here. */
  readonly isLocked: boolean;
  readonly isEditable: boolean;
}

/** How the list shows jobs. Each is worked out once: the table looks through all of its rows whenever one changes. */
@Injectable({ providedIn: 'root' })
export class JobLooks {
  private readonly translations = inject(Translations);
  /** In each language anew. */
  private readonly known = computed(() => {
    this.translations.lang();
    return new WeakMap<MorvikJob, JobLook>();
  });

  of(job: MorvikJob): JobLook {
    const known = this.known();
    const look = known.get(job) ?? this.lookOf(job);
    known.set(job, look);
    return look;
  }

  private lookOf(job: MorvikJob): JobLook {
    const lang = this.translations.lang();
    const order: [TextKey, string][] = [
      ['MORVIK.PHRASE.LABEL_34', job.order_key],
      ['MORVIK.PHRASE.LABEL_9', job.CODICE_ORDINE],
      ['MORVIK.PHRASE.LABEL_27', job.ARTICOLO],
    ];
    const named = (key: TextKey, value: string) => `${this.translations.get(key)}: ${value}`;
    return {
      name: `${job.user_name}, ${job.operation_name}`,
      order: order
        .filter(([, value]) => value)
        .map(([key, value]) => named(key, value))
        .join('\n'),
      hours: [job.start_time, job.end_time].map((time) => formatHour(time, lang)).join(' - '),
      duration: named('MORVIK.PHRASE.LABEL_11', formatDuration(job.duration, lang)),
      kinds: kindsOf(job).map((kind) => ({
        icon: JOB_KINDS[kind].icon,
        name: this.translations.get(JOB_KINDS[kind].name),
      })),
      isLocked: isLocked(job),
      isEditable: isEditable(job),
    };
  }
}
