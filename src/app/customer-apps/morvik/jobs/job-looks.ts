import { Injectable, computed, inject } from '@angular/core';
import { mdiAccount, mdiAlarm, mdiDeveloperBoard, mdiMarker } from '@mdi/js';

import type { MorvikJob } from '../../../../contract/morvik';
import { formatTime, isTime, readTime } from '../../../core/dates';
import { TextKey, Translations } from '../../../startup/translations';
import { formatDuration } from '../durations';

const kinds = {
  alarm: { icon: mdiAlarm, text: 'MORVIK.ALARM' },
  machine: { icon: mdiDeveloperBoard, text: 'MORVIK.PHRASE.LABEL_17' },
  pimsel: { icon: mdiMarker, text: 'MORVIK.ROBOT' },
  user: { icon: mdiAccount, text: 'MORVIK.PHRASE.LABEL_16' },
} satisfies Record<string, { icon: string; text: TextKey }>;

type Kind = keyof typeof kinds;

interface JobLook {
  /** Tells it from others. */
  readonly name: string;
  /** Each on a line of its own, or apart from the next one. */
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
    const named = (key: TextKey, value: string) => `${this.translations.get(key)}:\u00a0${value}`;
    const hours = [job.start_time, job.end_time].map((text) => readTime(text ?? ''));
    return {
      name: `${job.user_name}, ${job.operation_name}`,
      order: order
        .filter(([, value]) => value)
        .map(([key, value]) => named(key, value))
        .join('\u2003\n'),
      hours: hours.map((time) => (isTime(time) ? formatTime(time, lang) : '')).join(' - '),
      duration: named('MORVIK.PHRASE.LABEL_11', formatDuration(job.duration, lang)),
      kinds: kindsOf(job).map((kind) => ({
        icon: kinds[kind].icon,
        name: this.translations.get(kinds[kind].text),
      })),
      isLocked: isLocked(job),
      isEditable: isEditable(job),
    };
  }
}

const isAlarm = ({ operation_id }: MorvikJob): boolean => [81, 82].includes(Number(operation_id));

/** Somebody who sees to an alarm does no other work. */
export const kindsOf = (job: MorvikJob): readonly Kind[] => [
  ...(job.type === 'user' && isAlarm(job) ? [] : [job.type]),
  ...(isAlarm(job) ? (['alarm'] as const) : []),
];

export const isLocked = (job: MorvikJob): boolean =>
  job.type !== 'user' || job.synch_gamma_env === 'YES' || isAlarm(job) || Number(job.operation_id) >= 7000;

export const isEditable = ({ synch_gamma_env, test, type }: MorvikJob): boolean =>
  !synch_gamma_env && Number(test) === 0 && type !== 'pimsel';
