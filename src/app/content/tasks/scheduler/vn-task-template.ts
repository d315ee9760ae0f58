import {
  ChangeDetectionStrategy,
  Component,
  OnInit,
  computed,
  inject,
  input,
  output,
  viewChild,
} from '@angular/core';

import type { TaskTemplate } from '../../../../contract/tasks';
import { BoxSyncService } from '../../../core/box-sync-service';
import type { CreateData } from '../../../core/create-data';
import { formatDay, formatTime, startOfDay } from '../../../core/dates';
import type { CreateOnce } from '../../../core/once';
import { Sending } from '../../../core/sending';
import { TranslatePipe } from '../../../startup/translate-pipe';
import { Translations } from '../../../startup/translations';
import { UnsavedWords } from '../../../ui/dialogs/unsaved-words';
import { VnDialog } from '../../../ui/dialogs/vn-dialog';
import { VnControl, hasWords } from '../../../ui/forms/vn-control';
import { VnDateTime } from '../../../ui/forms/vn-date-time';
import { VnField } from '../../../ui/forms/vn-field';
import { VnForm } from '../../../ui/forms/vn-form';
import { VnSaveBar } from '../../../ui/forms/vn-save-bar';
import { CapitalPipe } from '../../../ui/text/capital-pipe';
import { ToasterService } from '../../../ui/toaster-service';
import { Rewriting } from '../../rewriting';
import { Repeats, formatCount, formatStep, steps } from './rhythm';
import { TaskTemplateSrv } from './task-template-srv';
import { TemplateWords, firstTask, newWords, wordsOf } from './template-words';
import { timeZones } from './time-zones';
import { VnTemplatePeople } from './vn-template-people';

/** Plans what comes back again and again: what it is, when it comes, and who does it. */
@Component({
  selector: 'vn-task-template',
  imports: [
    CapitalPipe,
    TranslatePipe,
    VnControl,
    VnDateTime,
    VnDialog,
    VnField,
    VnForm,
    VnSaveBar,
    VnTemplatePeople,
  ],
  templateUrl: './vn-task-template.html',
  styleUrls: ['./template-section.scss', './vn-task-template.scss'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnTaskTemplate implements OnInit {
  private readonly lang = inject(Translations).lang;
  private readonly openBox = inject(BoxSyncService).value;
  private readonly taskTemplateSrv = inject(TaskTemplateSrv);
  private readonly toasterService = inject(ToasterService);
  private readonly empty = newWords();
  private creation?: CreateOnce<TaskTemplate>;
  /** Who goes on writing while a new one is sent changes that very one from then on. */
  private created?: TaskTemplate;

  readonly data = input<CreateData>();
  /** The one to change; none makes a new one. */
  readonly template = input<TaskTemplate>();
  readonly closed = output<unknown>();

  private readonly people = viewChild.required(VnTemplatePeople);
  protected readonly boxId = computed(() =>
    Number(this.template()?.box_id ?? (this.data()?.parent || this.openBox()!.objid)),
  );

  protected readonly form = new Rewriting<TemplateWords, TaskTemplate | undefined>(
    this.template,
    (template) => (template ? wordsOf(template) : this.empty),
  );
  protected readonly words = this.form.words;
  protected readonly saving = new Sending();
  protected readonly unsaved = new UnsavedWords(
    () => `task template ${this.template()?.id ?? `in ${this.boxId()}`}`,
    this.form.changes,
  );

  protected readonly steps = computed(() =>
    (steps[this.words().repeats as Repeats] ?? []).map((step) => ({
      value: String(step),
      label: formatStep(this.words().repeats, step, this.lang()),
    })),
  );
  protected readonly zones = timeZones;
  protected readonly today = new Date(startOfDay(new Date()));
  protected readonly day = computed(() => dayOf(this.words()));
  protected readonly storedDay = computed(() => dayOf(this.form.before()));
  protected readonly days = computed(() => ({ start: this.counted(1, 31), end: this.counted(0, 31) }));
  protected readonly hours = computed(() =>
    Array.from({ length: 24 }, (_, hour) => formatTime(new Date(2021, 0, 1, hour), this.lang())),
  );
  private readonly first = computed(() => firstTask(this.words()));
  protected readonly isPossible = computed(() => this.first().isPossible);
  /** Which weekday the first one falls on is up to the service. */
  protected readonly example = computed(() => {
    const { start, end } = this.first();
    return this.words().repeats === 'WEEKDAYS' ? undefined : { start: this.told(start), end: this.told(end) };
  });

  /** When each task begins and when it is due, counted in days from what comes before. */
  protected readonly limits = [
    {
      time: 'start',
      day: 'task_start_day',
      hour: 'task_start_hour',
      fits: () => true,
      label: 'MISC.TASK_STARTS_AFTER',
      hint: 'MISC.TASK_STARTS_HINT',
      example: 'MISC.EXAMPLE_START',
    },
    {
      time: 'end',
      day: 'task_end_day',
      hour: 'task_end_hour',
      fits: () => this.isPossible(),
      label: 'MISC.TASK_DUE_AFTER',
      hint: 'MISC.TASK_DUE_HINT',
      example: 'MISC.EXAMPLE_END',
    },
  ] as const;

  protected readonly hasWords = hasWords;

  ngOnInit(): void {
    const template = this.template();
    this.form.write(this.unsaved.giveBack());
    if (template) {
      void this.form.readAnew(this.taskTemplateSrv.find(template));
    } else {
      this.creation = this.taskTemplateSrv.creation(this.boxId());
    }
  }

  protected set(field: (typeof this.limits)[number]['day' | 'hour'], value: string): void {
    this.form.write({ [field]: value });
  }

  protected repeat(repeats: string): void {
    this.form.write({ repeats, repeat_every: repeats === 'WEEKDAYS' ? 'monday' : '1' });
  }

  /** The time of the day stays as it is. */
  protected countFrom(day: Date | undefined): void {
    const time = new Date(this.form.before().start_on || this.empty.start_on);
    const from = day && new Date(time.setFullYear(day.getFullYear(), day.getMonth(), day.getDate()));
    this.form.write({ start_on: from?.toISOString() ?? '' });
  }

  protected async save(dialog: VnDialog<unknown>): Promise<void> {
    const words = this.words();
    if (this.people().checkGroups() && (await this.saving.run(() => this.write(words)))) {
      this.form.before.set(words);
      this.toasterService.done('MISC.SAVED', words.name);
      // Or whoever went on writing meanwhile would lose that.
      if (!this.form.changes()) {
        dialog.close();
      }
    }
  }

  private async write(words: TemplateWords): Promise<void> {
    const template = this.template() ?? this.created;
    if (template) {
      await this.taskTemplateSrv.change(template, this.form.before(), words);
    } else {
      this.created = await this.taskTemplateSrv.create(this.creation!, this.boxId(), words);
    }
  }

  private counted(from: number, to: number) {
    return Array.from({ length: to - from + 1 }, (_, index) => ({
      value: String(from + index),
      label: formatCount(from + index, 'day', this.lang()),
    }));
  }

  private told(time: Date): string {
    return `${formatDay(time, this.lang())}, ${formatTime(time, this.lang())}`;
  }
}

const dayOf = ({ start_on }: TemplateWords): Date | undefined =>
  start_on ? new Date(startOfDay(new Date(start_on))) : undefined;
