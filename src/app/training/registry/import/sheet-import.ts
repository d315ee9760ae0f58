import { DestroyRef, Injectable, computed, inject, linkedSignal, signal } from '@angular/core';

import type { EmployeeSchemaView, ImportResult, RolesImportResult } from '../../../../contract/training';
import { appAddress } from '../../../core/app-address';
import { RECORDS, appWith } from '../../../core/apps';
import { ChangeOnce } from '../../../core/change-once';
import { Loading } from '../../../core/loading';
import { isSame } from '../../../core/merge-changes';
import { timedName } from '../../../core/uploads/object-names';
import { ObjectStorage } from '../../../core/uploads/object-storage';
import type { Upload } from '../../../core/uploads/upload';
import { Uploader } from '../../../core/uploads/uploader';
import { Auth } from '../../../session/auth';
import { Translations } from '../../../startup/translations';
import { askBeforeLeaving } from '../../../ui/dialogs/ask-before-leaving';
import { backgroundSending } from '../../../ui/dialogs/background-sending';
import { ProtectedInput } from '../../../ui/dialogs/protected-input';
import { OpenTrainingIds } from '../../open-training-ids';
import { EmployeeSchema } from '../employee-schema';
import { ItemWriting } from '../item/item-writing';
import { OpenRegistry } from '../open-registry';
import { ImportForm, isModule } from './import-form';
import { KmxImportService } from './kmx-import-service';
import { Counts, Review, countsOf, reviewOfItems, reviewOfRoles } from './review';

/**
 * Import of a spreadsheet into the registry of people or things: the user chooses a file, the service reads it, and the
 * user reviews and saves the changes. The import continues while the user looks at another tab.
 *
 * Choosing another file or changing a setting discards the review.
 */
@Injectable()
export class SheetImport {
  private readonly employeeSchema = inject(EmployeeSchema);
  private readonly itemWriting = inject(ItemWriting);
  private readonly kmxImportService = inject(KmxImportService);
  private readonly objectStorage = inject(ObjectStorage);
  private readonly registry = inject(OpenRegistry);
  private readonly openIds = inject(OpenTrainingIds);
  /** The registry that the import belongs to. By the time it is confirmed, another one may be open. */
  private appIds = this.openIds.copy();
  private readonly translations = inject(Translations);
  private readonly uploader = inject(Uploader);
  private readonly user = inject(Auth).user;

  /** A change in the form discards the review, since the file has to be read again. */
  readonly form = new ImportForm(() => this.forget());
  private readonly chosenFile = signal<File | undefined>(undefined);
  readonly file = this.chosenFile.asReadonly();

  private readonly upload = signal<Upload | undefined>(undefined);
  readonly reading = new Loading<Review | undefined>();
  readonly review = this.reading.answer;
  /** Percentage of a running upload, or `undefined` if there is none. */
  readonly progress = computed(() => {
    const upload = this.upload();
    return upload && !upload.fileKey() ? upload.progress() : undefined;
  });

  readonly saving = backgroundSending(() => this.file()?.name ?? '');
  private confirmation?: ChangeOnce<EmployeeSchemaView>;
  /** Number of people or things that were changed, or `undefined` until the import is saved. */
  readonly saved = linkedSignal<Review | undefined, Counts | undefined>({
    source: this.review,
    computation: () => undefined,
  });

  constructor() {
    const unsaved = new ProtectedInput(
      () => `import into ${this.appIds.context_id}`,
      () => (this.reading.underWay() || (this.review() && !this.saved()) ? {} : undefined),
      {
        isSent: () => this.saving.underWay(),
        question: {
          title: 'TRAINING.NOT_IMPORTED_TITLE',
          message: 'TRAINING.NOT_IMPORTED',
          keep: 'TRAINING.STAY',
          discard: 'TRAINING.LEAVE',
        },
      },
    );
    const address = appAddress(this.appIds.context_id, appWith(RECORDS).uri);
    askBeforeLeaving(unsaved, () => address);
    inject(DestroyRef).onDestroy(() => this.upload()?.cancel());
  }

  chooseFile(file: File): void {
    this.chosenFile.set(file);
    this.upload()?.cancel();
    this.upload.set(undefined);
    this.forget();
  }

  /** Uploads the spreadsheet, and loads a preview of what it would change. */
  async read(): Promise<void> {
    this.forget();
    this.appIds = this.openIds.copy();
    await this.reading.ask(async (abortSignal) => {
      const path = await this.bring(this.file()!);
      return path && !abortSignal.aborted ? this.extract(path) : undefined;
    });
  }

  /** Confirms the import. */
  async save(): Promise<void> {
    const review = this.review();
    if (!review || this.saved()) {
      return;
    }
    const { id } = this.form.kind();
    const confirmation = (this.confirmation ??= this.newConfirmation(this.upload()!));
    await this.saving.run(async (abortSignal) => {
      const result = await confirmation.run<ImportResult | RolesImportResult>(() =>
        isModule(id)
          ? this.kmxImportService.saveExtractedExtraModule(review.ref_id, id, this.appIds)
          : this.kmxImportService.saveExtractedEmployees(review.ref_id, this.appIds),
      );
      if (!abortSignal.aborted) {
        this.saved.set(result ? countsOf(result) : review.counts);
        // Reload the schema: it contains the date of the last import, and roles that may be new.
        this.registry.loadSchema();
        this.itemWriting.saved.next();
      }
    });
  }

  private forget(): void {
    this.reading.clear();
    this.saving.forgive();
    this.confirmation = undefined;
  }

  private newConfirmation(upload: Upload): ChangeOnce<EmployeeSchemaView> {
    return new ChangeOnce({
      look: () => this.employeeSchema.getSchemaView(this.appIds),
      // The last import may not include those of roles and groups, so an old one proves nothing. A new one may be that of a
      // colleague.
      hasArrived: ({ lastImport: now }, { lastImport: before }) =>
        (now && !isSame(now, before) && isOneOf(upload.storedNames(), now.file_name)) || undefined,
      inDoubt: 'TRAINING.IMPORT_IN_DOUBT',
    });
  }

  /**
   * Uploads the file and returns its URL, or `undefined` if the upload was cancelled. A retry resumes a failed upload.
   */
  private async bring(file: File): Promise<string | undefined> {
    const before = this.upload();
    const folder = `cognito/kmxdata/${this.user()!.id}/${this.appIds.context_id}/`;
    const upload = before?.failure() ? before : this.uploader.prepare(file, timedName(folder));
    this.upload.set(upload);
    await upload.run();
    const failure = upload.failure();
    if (failure) {
      throw failure;
    }
    const key = upload.fileKey();
    return key && this.objectStorage.readAddress(key);
  }

  private async extract(path: string): Promise<Review> {
    const { context_id, place_id } = this.appIds;
    const schema = this.registry.schema()!;
    const { id } = this.form.kind();
    const request = {
      ...(this.form.settings() as Record<string, string>),
      user_id: this.user()!.id,
      place_id,
      import_type: id,
      context_id,
      path,
      // Tells the service that the file has the older format.
      ...(this.file()!.name.endsWith('.xls') && { type: 'Excel5' }),
    };
    return isModule(id)
      ? reviewOfRoles(
          await this.kmxImportService.extractExtraModule(request, this.appIds),
          schema,
          this.translations.get('PHRASE.MANSIONE_GROUP'),
        )
      : reviewOfItems(await this.kmxImportService.extractEmployees(request, this.appIds), schema);
  }
}

/** Names in the storage are encoded. The service may decode them. */
const isOneOf = (names: readonly string[], told: string): boolean =>
  names.includes(told) || names.includes(encodeURIComponent(told));
