import { Signal, WritableSignal, computed, inject, signal } from '@angular/core';

import type { UploadedFile } from '../../../../contract/attachments';
import { cleanedName } from '../../../core/uploads/object-names';
import type { Upload } from '../../../core/uploads/upload';
import { Uploader } from '../../../core/uploads/uploader';
import type { FileKind } from '../../../ui/attachments/file-kinds';
import { uploadKind } from './upload-kind';

/**
 * The list is for pictures (`media`), for a single video, WAV or WMA file (`video`), or for pictures and files of all
 * other types (`ridirer`).
 */
type Use = 'media' | 'video' | 'ridirer';

/** For each use: the file types that can be chosen, the label of the button, and the message about refused files. */
const terms = {
  media: {
    accepted: 'image/*',
    choose: 'UPLOADS.CHOOSE_PICTURES',
    refused: 'INSIDE_PAGE.MESSAGES.VIDEO_WARNING_MSG',
  },
  ridirer: { accepted: '', choose: 'UPLOADS.CHOOSE_FILES', refused: 'UPLOADS.NO_VIDEO_HERE' },
  video: { accepted: 'video/*,.wav,.wma', choose: 'UPLOADS.CHOOSE_VIDEO', refused: 'UPLOADS.ONLY_VIDEO' },
} as const;

export interface ListedFile {
  readonly id: number;
  readonly name: string;
  readonly kind: FileKind;
  /** Absent for files from a draft, which were uploaded before. */
  readonly upload?: Upload;
  readonly fileKey: Signal<string | undefined>;
}

/** Files that will be attached to a message. Each one is uploaded as soon as it is chosen. */
export class UploadList {
  private readonly uploader = inject(Uploader);
  private readonly listed = signal<readonly ListedFile[]>([]);
  private readonly refused = signal(false);
  private readonly purpose: WritableSignal<Use>;

  readonly use: Signal<Use>;
  readonly terms = computed(() => terms[this.use()]);
  readonly files = this.listed.asReadonly();
  /** Whether some of the chosen files were refused because of their type. */
  readonly hasRefused = this.refused.asReadonly();
  /** Whether any file is still being uploaded. Failed uploads don't count. */
  readonly isBusy = computed(() => this.files().some(({ upload }) => upload?.isRunning()));
  /** Files that are being uploaded or have failed. Drafts can't store them. */
  readonly unfinished = computed(() => this.files().filter(({ fileKey }) => !fileKey()));
  /** The uploaded files, as the service expects them in a message. */
  readonly finished = computed(() =>
    this.files().flatMap(({ id, name, fileKey }): UploadedFile[] => {
      const file_key = fileKey();
      return file_key ? [{ id, file_key, filename: name }] : [];
    }),
  );

  constructor(use: Use, kept: readonly UploadedFile[] = []) {
    this.purpose = signal(use);
    this.use = this.purpose.asReadonly();
    this.listed.set(
      kept.map(({ id, file_key, filename: name }) => ({
        id,
        name,
        kind: uploadKind({ name, type: '' }),
        fileKey: signal(file_key),
      })),
    );
  }

  add(files: readonly File[]): void {
    const isForVideo = this.use() === 'video';
    const fitting = files.filter((file) => (uploadKind(file).shownAs === 'film') === isForVideo);
    if (this.use() === 'media' && fitting.some((file) => uploadKind(file).shownAs !== 'picture')) {
      // If a document is among pictures, all of them are sent as documents.
      this.purpose.set('ridirer');
    }
    if (fitting.length < files.length) {
      this.refused.set(true);
    }
    if (isForVideo && fitting.length > 0) {
      // The list takes only one video, so a new one replaces the previous one.
      this.end();
    }
    this.list(isForVideo ? fitting.slice(-1) : fitting);
  }

  remove({ id, upload }: ListedFile): void {
    upload?.cancel();
    this.listed.update((files) => files.filter((file) => file.id !== id));
  }

  /** Removes all files, and the message about refused ones. */
  end(): void {
    this.refused.set(false);
    this.files().forEach((file) => this.remove(file));
  }

  private list(files: readonly File[]): void {
    for (const file of files) {
      const upload = this.uploader.start(file);
      this.listed.update((before) => [
        ...before,
        {
          id: Math.max(0, ...before.map(({ id }) => id)) + 1,
          name: cleanedName(file.name),
          kind: uploadKind(file),
          upload,
          fileKey: upload.fileKey,
        },
      ]);
    }
  }
}
