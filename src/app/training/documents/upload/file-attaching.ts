import { DestroyRef, computed, inject, linkedSignal, signal } from '@angular/core';

import type { DocItem } from '../../../../contract/files';
import type { Certificate } from '../../../../contract/training';
import { ChangeOnce } from '../../../core/change-once';
import { addressIn } from '../../../core/link-address';
import type { Sending } from '../../../core/sending';
import { cleanedName, timedName } from '../../../core/uploads/object-names';
import type { Upload } from '../../../core/uploads/upload';
import { Uploader } from '../../../core/uploads/uploader';
import { Auth } from '../../../session/auth';
import type { RequestFailure } from '../../../session/failure-styles';
import { Translations } from '../../../startup/translations';
import { BackgroundSaving } from '../../../ui/dialogs/background-saving';
import { OpenTrainingIds } from '../../open-training-ids';
import { UNNAMED, attachedName, documentName } from '../document-name';
import { CertificateWriting } from '../editor/certificate-writing';
import { CertificateFile, KmxCertificatesService } from '../kmx-certificates-service';
import { KmxCertificatesSynchService } from '../kmx-certificates-synch-service';
import { KmxCoursesSynchService } from '../kmx-courses-synch-service';

/** What can be attached to documents: a file of the user's device, a file that the box already has, or a link. */
export type Attachable = { device: File } | { library: DocItem } | { link: string };

export function nameOf(attached: Attachable): string {
  if ('device' in attached) {
    return attached.device.name;
  }
  return 'link' in attached ? attached.link : attached.library.filename;
}

/**
 * Question for users who close the dialog before the file or link was attached, or after the service has refused it.
 */
export const CLOSE_UNATTACHED_QUESTION = {
  title: 'TRAINING.UNATTACHED_TITLE',
  message: 'TRAINING.UNATTACHED',
  keep: 'TRAINING.STAY',
  discard: 'VERBS.CLOSE',
} as const;

/**
 * Attaches a file or a link to documents. Closing the dialog cancels a running upload, but not the request that
 * attaches the uploaded file.
 */
export class FileAttaching {
  /** Id of the category in which the dialog was opened. The page behind it may switch to another one. */
  private readonly category = inject(KmxCoursesSynchService).category()!.id;
  private readonly appIds = inject(OpenTrainingIds).copy();
  private readonly certificateWriting = inject(CertificateWriting);
  private readonly kmxCertificatesService = inject(KmxCertificatesService);
  private readonly kmxCertificatesSynchService = inject(KmxCertificatesSynchService);
  private readonly translations = inject(Translations);
  private readonly uploader = inject(Uploader);
  private readonly user = inject(Auth).user;

  private readonly upload = signal<Upload | undefined>(undefined);
  /** Resolves when the user has answered whether to cancel the upload. */
  private asked: Promise<unknown> = Promise.resolve();
  private readonly isStopped = signal(false);

  /** Whether the old files were checked. If the response gets lost, the documents may have the new file already. */
  private isChecked = false;
  private request = this.newRequest();
  /** The documents as they were loaded last. */
  private latest: readonly Certificate[] = [];

  /** The documents that get the file. Those that others have deleted are removed when the file is about to be attached. */
  readonly certificates = linkedSignal(() => this.opened());
  readonly chosen = signal<Attachable | undefined>(undefined);
  /** Text in the field for a link. */
  readonly link = signal('');
  readonly isAttached = signal(false);
  /** Percentage of a running upload, or `undefined` if there is none. */
  readonly progress = computed(() => {
    const upload = this.upload();
    return upload && !upload.fileKey() ? upload.progress() : undefined;
  });
  readonly written = new BackgroundSaving({
    form: () => `file of documents ${this.certificates().map(({ id }) => id)}`,
    values: () => {
      const [chosen, link] = [this.chosen(), this.link()];
      // If the response got lost, the file may be attached already. Then don't warn that closing the dialog leaves it
      // unattached.
      const isUnknown = this.progress() === undefined && this.sending.failure()?.unanswered;
      const isOver = this.isAttached() || this.isStopped() || this.sending.failure()?.isGone || isUnknown;
      return (chosen || link) && !isOver ? { chosen, link } : undefined;
    },
    name: ({ chosen, link }) => (chosen ? nameOf(chosen) : link),
    deed: 'MISC.SAVED',
    isUploading: () => this.progress() !== undefined,
    question: CLOSE_UNATTACHED_QUESTION,
  });
  readonly sending: Sending = this.written.sending;

  /** `isOne` selects the request for a single document, instead of the one for several. */
  constructor(
    private readonly opened: () => readonly Certificate[],
    private readonly isOne: () => boolean,
  ) {
    inject(DestroyRef).onDestroy(() => this.upload()?.cancel());
  }

  /**
   * Restores the file or link that an earlier dialog has not attached. If that dialog closed because the session ended,
   * sends it again; if the user closed it, only shows the error of the failed request.
   */
  begin(): void {
    const { values, failure } = this.written.giveBack() ?? {};
    this.link.set(values?.link ?? '');
    if (values?.chosen) {
      this.choose(values.chosen);
      if (!failure) {
        void this.send();
      }
    }
  }

  async attach(chosen: Attachable): Promise<void> {
    this.choose(chosen);
    await this.send();
  }

  /** Attaches the chosen file or link. A retry doesn't repeat an upload that was finished. */
  async send(): Promise<void> {
    this.isStopped.set(false);
    let isBrought = false;
    const isHere = await this.written.run(
      async (abortSignal) => (isBrought = await this.bring(this.chosen()!, abortSignal)),
    );
    this.isAttached.set(isHere && isBrought);
  }

  /** Returns the user's answer to the question whether to cancel the upload. Nothing is attached before the answer. */
  async mayStop(answer: Promise<boolean>): Promise<boolean> {
    this.asked = answer.then((isStopped) => this.isStopped.set(isStopped));
    await this.asked;
    return answer;
  }

  giveUp(): void {
    this.upload()?.cancel();
    this.chosen.set(undefined);
    this.sending.forgive();
  }

  private choose(chosen: Attachable): void {
    this.isChecked = false;
    this.request = this.newRequest();
    this.chosen.set(chosen);
    this.upload.set('device' in chosen ? this.prepare(chosen.device) : undefined);
  }

  private prepare(file: File): Upload {
    const folder = `cognito/kmxdata/${this.user()!.id}/${this.appIds.context_id}/`;
    const owner = this.isOne() ? this.certificates()[0].id : Date.now();
    return this.uploader.prepare(file, timedName(folder, `certificate_${owner}`));
  }

  /** Returns `false` if the upload was cancelled before anything was attached. */
  private async bring(chosen: Attachable, abortSignal: AbortSignal): Promise<boolean> {
    if ('library' in chosen) {
      const { content, filename: file_name } = chosen.library;
      // The part behind "?t=" is a temporary token that opens the file.
      const [file_path] = content.split('?t=');
      await this.change({ file_path, file_name, upload_type: 'RIDIRER' });
    } else if ('link' in chosen) {
      const file_path = addressIn(chosen.link);
      await this.change({ file_path, file_name: 'N/A', type: 'single', is_url_attachment: true });
    } else {
      return this.bringUpload(this.upload()!, abortSignal);
    }
    return true;
  }

  private async bringUpload(upload: Upload, abortSignal: AbortSignal): Promise<boolean> {
    if (!upload.fileKey()) {
      await upload.run();
    }
    const failure = upload.failure();
    if (failure) {
      throw failure;
    }
    const file_path = upload.fileKey();
    await this.asked;
    // The user, the end of the session or the closed dialog has cancelled the upload.
    if (!file_path || this.isStopped() || abortSignal.aborted) {
      return false;
    }
    const file = { file_path, file_name: cleanedName(upload.file.name) };
    if (this.isOne()) {
      await this.change({ ...file, type: 'single', is_url_attachment: false });
    } else {
      await this.changeAll(file);
    }
    return true;
  }

  private async change(file: CertificateFile): Promise<void> {
    const latest = await this.check();
    const [{ id }] = this.certificates();
    const reply = await this.request.run(
      () => this.kmxCertificatesService.updateCertificateFile(id, file, this.category, this.appIds),
      latest,
    );
    if (!reply) {
      return this.showLatest();
    }
    // For a file that the box already has, the response may lack `upload_type`. Use the value from the request then.
    this.tell({
      id,
      url: reply.url,
      upload_type: reply.upload_type ?? ('upload_type' in file ? file.upload_type : ''),
    });
  }

  private async changeAll(file: { file_path: string; file_name: string }): Promise<void> {
    const latest = await this.check();
    const certificates = this.certificates();
    const replies = await this.request.run(
      () =>
        this.kmxCertificatesService.updateCertificateFiles(certificates, file, this.category, this.appIds),
      latest,
    );
    if (!replies) {
      return this.showLatest();
    }
    certificates.forEach(({ id }, place) => {
      if (replies[place]) {
        this.tell({ id, url: replies[place].url, upload_type: '' });
      }
    });
  }

  private newRequest(): ChangeOnce<readonly Certificate[]> {
    return new ChangeOnce({
      look: () => this.findLatest(),
      hasArrived: (now, before) => hasNewFiles(now, before, this.sentNames()),
      inDoubt: 'TRAINING.FILE_IN_DOUBT',
    });
  }

  /** Names that the chosen file or link can have once it is attached. */
  private sentNames(): readonly string[] {
    const chosen = this.chosen();
    if (!chosen) {
      return [];
    }
    const name = nameOf(chosen);
    return 'link' in chosen ? [addressIn(name)] : [UNNAMED, name, ...(this.upload()?.storedNames() ?? [])];
  }

  private async findLatest(): Promise<readonly Certificate[]> {
    return (this.latest = await this.certificateWriting.findAll(
      this.certificates(),
      this.category,
      this.appIds,
    ));
  }

  /** Updates the documents in all lists if the response with their new file got lost. */
  private showLatest(): void {
    this.latest.forEach((one) => this.kmxCertificatesSynchService.broadcast('changed', one));
  }

  /**
   * Returns the latest versions of the documents. Throws if others have deleted some, or have just attached a file that
   * this one would replace.
   */
  private async check(): Promise<readonly Certificate[]> {
    const latest = await this.findLatest();
    const deleted = this.certificates().filter(({ id }) => !latest.some((one) => one.id === id));
    if (deleted.length > 0) {
      throw this.leaveOut(deleted);
    }
    if (!this.isChecked) {
      await this.certificateWriting.checkFiles(this.certificates(), latest);
      this.isChecked = true;
    }
    return latest;
  }

  /** Removes deleted documents from the selection. Returns a failure that names them. */
  private leaveOut(deleted: readonly Certificate[]): RequestFailure {
    const others = this.certificates().filter((one) => !deleted.includes(one));
    const text = deleted.length === 1 ? 'TRAINING.DOCUMENT_GONE' : 'TRAINING.DOCUMENTS_GONE';
    const error = `${this.translations.get(text)} ${deleted.map(documentName).join('; ')}.`;
    if (others.length === 0) {
      return { error, isGone: true };
    }
    this.certificates.set(others);
    return { error: `${error} ${this.translations.get('TRAINING.ATTACH_TO_REST')}`, changes: [] };
  }

  /** Updates the document in all lists. Clears its 3D model, which was made from the previous file. */
  private tell(change: Pick<Certificate, 'id' | 'url' | 'upload_type'>): void {
    this.kmxCertificatesSynchService.broadcast('changed', {
      ...change,
      forge_urn: '',
      forge_status: '',
    });
  }
}

/**
 * Whether all documents have got the file with one of the `sent` names. `undefined` if the old file may have had the same
 * name, or if the new one has another name: somebody else may have attached it.
 */
function hasNewFiles(
  now: readonly Certificate[],
  before: readonly Certificate[],
  sent: readonly string[],
): boolean | undefined {
  // An empty response proves nothing: the documents may have been deleted meanwhile.
  if (now.length === 0) {
    return undefined;
  }
  const names = new Map(before.map((one) => [one.id, attachedName(one)]));
  const isNew = now.every((one) => {
    const name = attachedName(one);
    return name !== names.get(one.id) && sent.includes(name);
  });
  return isNew || (now.every(({ url }) => !url) ? false : undefined);
}
