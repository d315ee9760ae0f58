import { Injectable, computed, effect, inject, signal, untracked } from '@angular/core';

import type { TaskAnswer, TaskDetail } from '../../../../contract/tasks';
import { ContentSynchronizer } from '../../../core/content-synchronizer';
import { FailedChanges } from '../../../core/failed-changes';
import { CreateOnce } from '../../../core/once';
import { timedName } from '../../../core/uploads/object-names';
import type { Upload } from '../../../core/uploads/upload';
import { Uploader } from '../../../core/uploads/uploader';
import { Auth } from '../../../session/auth';
import { OwnFailure, RequestFailure, shownFailure } from '../../../session/failure-styles';
import { Translations } from '../../../startup/translations';
import { AttachmentsService } from '../../../stores/attachments-service';
import { DialogBoxService } from '../../../ui/dialogs/dialog-box-service';
import { UnsavedInput } from '../../../ui/dialogs/unsaved-input';
import { say, withNames } from '../../../ui/say';
import { ToasterService } from '../../../ui/toaster-service';
import { AnswerFiles, SentFile, isSameFile } from './answer-files';

/**
 * A file that a student hands in as an answer to homework. `box` is the id of the box in which the student chose it.
 */
export class HandIn {
  readonly refusal = signal<RequestFailure | undefined>(undefined);
  readonly upload = signal<Upload | undefined>(undefined);
  readonly failure = computed(() => this.refusal() ?? this.upload()?.failure());
  /** Remembers whether the service may have received the answer already. */
  once?: CreateOnce<SentFile, TaskAnswer>;
  isUnderWay = false;
  /** Whether nobody can tell if the file has arrived. Only the student sends it again. */
  isInDoubt = false;
  /** Whether the student has removed the file, but it may have arrived. */
  isRemoved = false;

  constructor(
    readonly task: TaskDetail,
    readonly box: number,
    readonly file: File,
  ) {}
}

/** Thrown instead of submitting a file that the student has removed. */
const WITHDRAWN = new OwnFailure('MISC.NOT_HANDED_IN');

/** Uploads and submits answers to homework, even while the student uses other pages. */
@Injectable({ providedIn: 'root' })
export class HandIns {
  private readonly answerFiles = inject(AnswerFiles);
  private readonly attachmentsService = inject(AttachmentsService);
  private readonly contentSynchronizer = inject(ContentSynchronizer);
  private readonly dialogBoxService = inject(DialogBoxService);
  private readonly failedChanges = inject(FailedChanges);
  private readonly toasterService = inject(ToasterService);
  private readonly translations = inject(Translations);
  private readonly uploader = inject(Uploader);
  private readonly user = inject(Auth).user;

  private readonly listed = signal<readonly HandIn[]>([]);
  /**
   * Ids of the tasks whose answers are on the screen, where the student sees whether a file was submitted. For other
   * tasks, a notice says so.
   */
  private readonly watched = new Set<number>();

  constructor() {
    inject(UnsavedInput).add(() =>
      this.listed().map(({ task, file, failure }) => ({
        kind: 'MISC.NOT_HANDED_IN',
        name: file.name,
        // A refused file on the screen keeps the viewer open even if the homework was deleted. Otherwise the file would
        // seem to be handed in.
        keptIn: failure() && !this.watched.has(task.id) ? 'memory' : undefined,
      })),
    );
    // When a student signs in again after the session has expired, continue submitting their files.
    const student = computed(() => this.user()?.id);
    effect(() => {
      if (student()) {
        untracked(() =>
          this.listed().forEach((handIn) => handIn.isInDoubt || handIn.isRemoved || void this.bring(handIn)),
        );
      }
    });
  }

  of(taskId: number): readonly HandIn[] {
    return this.listed().filter(({ task }) => task.id === taskId);
  }

  /** Marks the answers of a task as being on the screen, until the returned function is called. */
  watch(taskId: number): () => void {
    this.watched.add(taskId);
    return () => this.watched.delete(taskId);
  }

  add(task: TaskDetail, box: number, files: readonly File[]): void {
    const added = files.map((file) => new HandIn(task, box, file));
    this.listed.update((before) => [...before, ...added]);
    added.forEach((handIn) => void this.bring(handIn));
  }

  /** Removes a file that isn't handed in. If its request has arrived after all, the student reads that instead. */
  async remove(handIn: HandIn): Promise<void> {
    if (!handIn.once?.doubt || handIn.isInDoubt) {
      handIn.upload()?.cancel();
      this.drop(handIn);
    } else if (!handIn.isUnderWay) {
      handIn.isUnderWay = handIn.isRemoved = true;
      if (await this.send(handIn, () => Promise.reject(WITHDRAWN))) {
        this.toasterService.done('MISC.HANDED_IN', handIn.file.name);
      }
      handIn.isUnderWay = false;
    }
  }

  /** Brings a file to the service, and tells the student if that fails. */
  async bring(handIn: HandIn): Promise<void> {
    if (handIn.isUnderWay) {
      return;
    }
    handIn.isUnderWay = true;
    handIn.isRemoved = false;
    await this.submit(handIn);
    handIn.isUnderWay = false;
    if (this.isWanted(handIn) && this.user() && !this.watched.has(handIn.task.id)) {
      await this.tell(handIn);
    }
  }

  /** Uploads and submits a file. After a failure, continues with the step that has failed. */
  private async submit(handIn: HandIn): Promise<void> {
    const { task, box, file } = handIn;
    const folder = `cognito/vn-tasks/${this.user()!.id}/${box}/`;
    const upload = handIn.upload() ?? this.uploader.prepare(file, timedName(folder, `attachment_${task.id}`));
    handIn.refusal.set(undefined);
    handIn.upload.set(upload);
    if (!upload.fileKey()) {
      await upload.run();
    }
    if (upload.fileKey() && this.isWanted(handIn) && this.user()) {
      const submit = () => this.attachmentsService.sumbitNewTaskAnswer(task, upload, box);
      if (!(await this.send(handIn, submit))) {
        return;
      }
      if (this.watched.has(task.id)) {
        // The answer has appeared in the table above the button.
        say(withNames(this.translations.get('MISC.HANDED_IN'), [file.name]));
      } else {
        this.toasterService.done('MISC.HANDED_IN', file.name);
      }
    }
  }

  /** Returns whether the file is handed in. `submit` is called only if no earlier request has arrived. */
  private async send(handIn: HandIn, submit: () => Promise<unknown>): Promise<boolean> {
    const { task, box, file } = handIn;
    handIn.once ??= new CreateOnce(
      async () => (await this.attachmentsService.getTaskAnswers(task.id, box, 'current_user')).items,
      async ({ id }, sent) => {
        const isSent = isSameFile(await this.answerFiles.traitsOf(task.id, id), sent);
        if (isSent === undefined) {
          throw new OwnFailure('MISC.HAND_IN_IN_DOUBT');
        }
        return isSent;
      },
    );
    const upload = handIn.upload()!;
    try {
      await handIn.once.run({ names: upload.storedNames(), size: file.size }, submit);
    } catch (failure) {
      if (failure === WITHDRAWN) {
        this.drop(handIn);
        return false;
      }
      handIn.isInDoubt = failure instanceof OwnFailure;
      const shown = shownFailure(failure, this.translations);
      // Nobody may call a file in doubt unsent.
      handIn.refusal.set(handIn.isInDoubt ? { ...shown, unanswered: true } : shown);
      this.failedChanges.tell();
      return false;
    }
    this.drop(handIn);
    this.contentSynchronizer.broadcast('itemChanged', {
      type: 'task',
      id: task.id,
      task_homework_status: 'SUBMITTED',
    });
    // Only the service knows how many answers all students have handed in.
    this.contentSynchronizer.broadcast('itemsOutdated', 'task');
    return true;
  }

  private async tell(handIn: HandIn): Promise<void> {
    const { task, file, failure } = handIn;
    const answer = await this.dialogBoxService.showGenericDialog({
      // After a lost response, the file may have arrived.
      title: this.translations.get(failure()?.unanswered ? 'MISC.HOMEWORK' : 'MISC.NOT_HANDED_IN'),
      message: `${task.title}, ${file.name}: ${failure()?.error}`,
      okLabel: this.translations.get('MISC.RETRY'),
      cancelLabel: this.translations.get('VERBS.CLOSE'),
    });
    if (answer && this.isWanted(handIn) && failure()) {
      await this.bring(handIn);
    }
  }

  /** Whether the file is still to be handed in. `false` once it is submitted or the student has removed it. */
  private isWanted(handIn: HandIn): boolean {
    return this.listed().includes(handIn);
  }

  private drop(handIn: HandIn): void {
    this.listed.update((before) => before.filter((other) => other !== handIn));
  }
}
