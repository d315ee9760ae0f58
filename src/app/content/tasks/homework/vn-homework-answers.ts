import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  OnInit,
  computed,
  effect,
  inject,
  input,
  linkedSignal,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { filter } from 'rxjs';
import { mdiArrowLeft, mdiDownload, mdiInformationOutline, mdiPencilOutline } from '@mdi/js';

import type { TaskAnswer, TaskDetail } from '../../../../contract/tasks';
import { BoxSyncService } from '../../../core/box-sync-service';
import { ContentSynchronizer } from '../../../core/content-synchronizer';
import { formatPunctually } from '../../../core/dates';
import { Loading } from '../../../core/loading';
import { minutes } from '../../../core/minutes';
import { nextFrame } from '../../../core/next-frame';
import { path } from '../../../session/path';
import { TranslatePipe } from '../../../startup/translate-pipe';
import { Translations } from '../../../startup/translations';
import { AttachmentsService } from '../../../stores/attachments-service';
import { ProtectedFiles } from '../../../ui/attachments/protected-files';
import { answerStates, stateOf, statusTexts } from '../../../ui/attachments/task-status';
import { DialogBoxService } from '../../../ui/dialogs/dialog-box-service';
import { HeldList } from '../../../ui/table/held-list';
import { VnColumn } from '../../../ui/table/vn-column';
import { VnTable } from '../../../ui/table/vn-table';
import { AboutPipe } from '../../../ui/text/about-pipe';
import { VnAvatar } from '../../../ui/vn-avatar';
import { VnIcon } from '../../../ui/vn-icon';
import { HandIns } from './hand-ins';
import { VnHandIns } from './vn-hand-ins';
import { VnSubmissions } from './vn-submissions';

/** Answers to homework. Teachers see those of all students; students see their own and can add more. */
@Component({
  selector: 'vn-homework-answers',
  imports: [AboutPipe, TranslatePipe, VnAvatar, VnColumn, VnHandIns, VnIcon, VnSubmissions, VnTable],
  templateUrl: './vn-homework-answers.html',
  styleUrls: ['../../../ui/attachments/task-badge.scss', './answers.scss', './vn-homework-answers.scss'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnHomeworkAnswers implements OnInit {
  private readonly attachmentsService = inject(AttachmentsService);
  private readonly contentSynchronizer = inject(ContentSynchronizer);
  private readonly dialogBoxService = inject(DialogBoxService);
  private readonly handIns = inject(HandIns);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly protectedFiles = inject(ProtectedFiles);
  private readonly openBox = inject(BoxSyncService).value()?.objid;

  private readonly lang = inject(Translations).lang;
  private readonly now = minutes();

  readonly task = input.required<TaskDetail>();
  /** Id of the box that the task was sent to. Needed only if no box is open. */
  readonly sentTo = input<number>();
  /** The student whose answers a teacher sees first. Absent: the list of all students. */
  readonly first = input<TaskAnswer>();

  protected readonly box = computed(() => this.openBox || this.sentTo()!);
  protected readonly isTeacher = computed(() => this.task().is_admin_author === 1);
  /**
   * For teachers: the newest answer of each student. The list stays rendered while the answers of one student are
   * shown.
   */
  private readonly newest = new Loading<readonly TaskAnswer[]>().reloadAfterFailedChange();
  protected readonly submissions = new HeldList(this.newest, () => this.newest.answer() ?? []);
  /** The student that a teacher has chosen. */
  protected readonly student = linkedSignal(() => (this.isTeacher() ? this.first() : undefined));
  /** All answers of the chosen student or, for students, their own. */
  private readonly answers = new Loading<readonly TaskAnswer[]>().reloadAfterFailedChange();
  private readonly rows = linkedSignal(() => this.answers.answer() ?? []);
  protected readonly list = new HeldList(this.answers, this.rows);
  /**
   * Whether there is something to show in the table. If it is known to be empty, it would only show that it loads again,
   * and move the buttons below under the student's finger.
   */
  protected readonly hasTable = computed(
    () => this.answers.failure() !== undefined || this.answers.answer()?.length !== 0,
  );
  /** Number of students by the state of their newest answer, so that a teacher sees how many are left to be checked. */
  protected readonly counts = computed(() => {
    const rows = this.newest.answer() ?? [];
    return Object.entries(answerStates)
      .map(([name, state]) => ({ state, total: rows.filter(({ status }) => status === name).length }))
      .filter(({ total }) => total > 0);
  });
  protected readonly isHandingIn = computed(() => this.handIns.of(this.task().id).length > 0);
  protected readonly stateOf = stateOf;
  protected readonly texts = statusTexts;
  protected readonly icons = {
    back: mdiArrowLeft,
    check: mdiPencilOutline,
    download: mdiDownload,
    nothing: mdiInformationOutline,
  };

  constructor() {
    effect((onCleanup) => onCleanup(this.handIns.watch(this.task().id)));
    this.contentSynchronizer
      .on('itemChanged')
      .pipe(
        filter(
          ({ type, id, task_homework_status }) =>
            type === 'task' && id === this.task().id && task_homework_status !== undefined,
        ),
        takeUntilDestroyed(),
      )
      .subscribe(() => void this.answers.retry());
  }

  ngOnInit(): void {
    if (this.isTeacher()) {
      void this.newest.ask(async (abortSignal) => {
        const { items, total = items.length } = await this.read('');
        if (!abortSignal.aborted && items.length === total) {
          this.tellTotal(items);
        }
        return items;
      });
      const student = this.student();
      if (student) {
        this.ask(student.user_id);
      }
    } else {
      this.ask('current_user');
    }
  }

  /** Shows the answers of one student and moves the focus there. `showAll` returns the focus to the student's row. */
  protected async show(student: TaskAnswer): Promise<void> {
    this.student.set(student);
    this.answers.clear();
    this.ask(student.user_id);
    await this.focus('.back');
  }

  protected async showAll(): Promise<void> {
    const { user_id } = this.student()!;
    this.student.set(undefined);
    void this.newest.retry();
    await this.focus(`#answers-of-${user_id}`);
  }

  protected moment(text: string): string {
    return formatPunctually(text, this.lang(), this.now().getTime());
  }

  protected download({ id, submitted_by }: TaskAnswer): void {
    const file = path`tasks/homework/${this.task().id}/download/${id}`;
    // Only the list of all students is sure to contain their names.
    const student = submitted_by || this.student()?.submitted_by;
    const title = [this.task().title, student].filter(Boolean).join(', ');
    void this.protectedFiles.save(file, { title, filename: '' });
  }

  protected async check(answer: TaskAnswer): Promise<void> {
    const { user_id, submitted_by } = this.student()!;
    const find = async () => {
      const { items } = await this.read(user_id);
      return items.find(({ id }) => id === answer.id);
    };
    let isSaved = false;
    const show = (now: TaskAnswer) =>
      this.rows.update((rows) => rows.map((row) => (row.id === now.id ? { ...row, ...now } : row)));
    const take = (saved: TaskAnswer) => {
      isSaved = true;
      show(saved);
    };
    await this.dialogBoxService.open(
      () => import('./vn-task-answer-dialog').then((m) => m.VnTaskAnswerDialog),
      { answer: { ...answer, submitted_by }, find, take },
    );
    // The change may have been saved even if the dialog reported a failure, so read the answer again.
    const now = isSaved ? undefined : await find().catch(() => undefined);
    if (now && !isSaved) {
      show(now);
    }
  }

  private ask(whose: number | 'current_user'): void {
    void this.answers.ask(async () => (await this.read(whose)).items);
  }

  private read(whose: number | 'current_user' | '') {
    return this.attachmentsService.getTaskAnswers(this.task().id, this.box(), whose);
  }

  private async focus(selector: string): Promise<void> {
    await nextFrame();
    this.host.querySelector<HTMLElement>(selector)?.focus();
  }

  /** Updates the number of answers on the task's cards, which may have been loaded before the latest answers came. */
  private tellTotal(newest: readonly TaskAnswer[]): void {
    const { id } = this.task();
    const answer_total = newest.reduce((sum, { total_answers }) => sum + total_answers, 0);
    this.contentSynchronizer.broadcast('itemChanged', { type: 'task', id, answer_total });
  }
}
