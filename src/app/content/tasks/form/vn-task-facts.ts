/*
 * Turns a task and its files into what the template lists. `facts` pairs labels with formatted
 * values and leaves out the empty ones, and `files` brings the attachments into the shape used for
 * showing file names. Both are computed, so they follow when `data` is replaced, for instance
 * after a tick.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { mdiDownload } from '@mdi/js';

import { formatPunctually } from '../../../core/dates';
import { minutes } from '../../../core/minutes';
import { TranslatePipe } from '../../../startup/translate-pipe';
import { TextKey, Translations } from '../../../startup/translations';
import { kindNamed } from '../../../ui/attachments/file-kinds';
import { VnFileName } from '../../../ui/attachments/vn-file-name';
import { AboutPipe } from '../../../ui/text/about-pipe';
import { VnIcon } from '../../../ui/vn-icon';
import { ItemDownloads } from '../../items/item-downloads';
import type { WholeTask } from '../follow-task';

/**
 * The label is a key, still to be translated, whereas the value is ready to be shown.
 */
interface Fact {
  label: TextKey;
  value: string;
}

/** The details of a task: description, dates, people and files. */
@Component({
  selector: 'vn-task-facts',
  imports: [AboutPipe, TranslatePipe, VnFileName, VnIcon],
  templateUrl: './vn-task-facts.html',
  styleUrl: './vn-task-facts.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnTaskFacts {
  private readonly translations = inject(Translations);
  private readonly now = minutes();

  readonly data = input.required<WholeTask>();

  protected readonly downloads = inject(ItemDownloads);
  protected readonly facts = computed(() => {
    const { task } = this.data();
    const lang = this.translations.lang();
    // Reading the clock signal here has the dates formatted again as time passes, since their
    // wording is given the current time.
    const now = this.now().getTime();
    const isHomework = task.task_type === 'homework';
    const facts: Fact[] = [
      { label: 'PHRASE.STARTS_ON', value: formatPunctually(task.start, lang, now) },
      { label: 'PHRASE.DEADLINE', value: formatPunctually(task.deadline, lang, now) },
      { label: 'PHRASE.ASSIGNED_TO', value: task.assigned_to_name },
      { label: 'PHRASE.RESPONSIBLE', value: task.responsible_name },
      { label: 'PHRASE.DONE_BY', value: task.doneby_name },
      {
        label: 'PHRASE.TASK_TYPE',
        value: this.translations.get(isHomework ? 'MISC.HOMEWORK' : 'MISC.ORDINARY_TASK'),
      },
    ];
    // A task without a start or without a responsible person gets no line for it, rather than a
    // label with nothing behind it.
    return facts.filter(({ value }) => value);
  });
  /**
   * The added fields come after the spread, so they win over fields of the same name in the file.
   * The kind is derived from the file name alone.
   */
  protected readonly files = computed(() =>
    this.data().files.map((file) => ({
      ...file,
      type: 'internal' as const,
      title: '',
      link: '',
      kind: kindNamed(file.filename),
    })),
  );
  protected readonly icon = mdiDownload;
}
