import { Injectable, computed, inject } from '@angular/core';

import type { MorvikJob } from '../../../../contract/morvik';
import { TextKey, Translations } from '../../../startup/translations';
import { formatDuration, formatHour } from '../job-times';
import { JOB_KINDS, isEditable, isLocked, kindsOf } from '../job-rules';

interface JobLook {
  /** Operator and operation, for the accessible names of buttons. */
  readonly name: string;
  /** Barcode, order code and article, each with its name. */
  readonly order: readonly string[];
  readonly hours: string;
  readonly duration: string;
  readonly kinds: readonly { readonly icon: string; readonly name: string }[];
  /** Whether the "verified" switch is disabled. */
  readonly isLocked: boolean;
  readonly isEditable: boolean;
}

/**
 * Texts and icons of the jobs in the list. They are cached for each job, since Angular checks all rows of the table
 * whenever one changes.
 */
@Injectable({ providedIn: 'root' })
export class JobLooks {
  private readonly translations = inject(Translations);
  /** Cached texts and icons. Changing the language empties the cache. */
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
    const order: [TextKey, string | undefined][] = [
      ['MORVIK.PHRASE.LABEL_34', job.order_key],
      ['MORVIK.PHRASE.LABEL_9', job.CODICE_ORDINE],
      ['MORVIK.PHRASE.LABEL_27', job.ARTICOLO],
    ];
    const named = (key: TextKey, value: string | undefined) => `${this.translations.get(key)}:\u00a0${value}`;
    return {
      name: `${job.user_name}, ${job.operation_name}`,
      order: order.filter(([, value]) => value).map(([key, value]) => named(key, value)),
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
