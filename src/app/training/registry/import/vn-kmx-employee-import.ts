/*
 * Lets the user choose a spreadsheet, has it read, and then moves the focus to the preview of its
 * changes. `take` checks the files and hands a suitable one to `SheetImport`, which holds the
 * file, the settings and the review. `confirm` starts the reading, and asks first if the name of
 * the sheet is missing. The component itself keeps only the reason for refusing a file, so the
 * rest of the state doesn't depend on it.
 */
import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  ElementRef,
  Injector,
  afterNextRender,
  computed,
  inject,
  signal,
  viewChild,
} from '@angular/core';
import { mdiFileTableOutline } from '@mdi/js';

import { formatDateTime, readTime } from '../../../core/dates';
import { TranslatePipe } from '../../../startup/translate-pipe';
import { TextKey, Translations } from '../../../startup/translations';
import { DialogBoxService } from '../../../ui/dialogs/dialog-box-service';
import { VnControl } from '../../../ui/forms/vn-control';
import { VnDropArea } from '../../../ui/forms/vn-drop-area';
import { VnField } from '../../../ui/forms/vn-field';
import { VnFileButton } from '../../../ui/forms/vn-file-button';
import { VnForm } from '../../../ui/forms/vn-form';
import { say, withNames } from '../../../ui/say';
import { VnRichText } from '../../../ui/text/vn-rich-text';
import { VnIcon } from '../../../ui/vn-icon';
import { VnLoading } from '../../../ui/vn-loading';
import { VnDescribedFields } from '../fields/vn-described-fields';
import { OpenRegistry } from '../open-registry';
import { SheetImport } from './sheet-import';
import { shownFields } from './sheet-settings';
import { VnExtraction } from './vn-extraction';

/**
 * Accepts names that end in .xls or .xlsx in upper or lower case, but not 'people.xlsx.zip'. Only
 * the name is checked, not the content.
 */
const sheet = /\.xlsx?$/i;

/** Import tab of the Records app: updates the list of people or things from a spreadsheet. */
@Component({
  selector: 'vn-kmx-employee-import',
  imports: [
    TranslatePipe,
    VnControl,
    VnDescribedFields,
    VnDropArea,
    VnExtraction,
    VnField,
    VnFileButton,
    VnForm,
    VnIcon,
    VnLoading,
    VnRichText,
  ],
  templateUrl: './vn-kmx-employee-import.html',
  styleUrl: './vn-kmx-employee-import.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnKmxEmployeeImport {
  private readonly destroyRef = inject(DestroyRef);
  private readonly dialogBoxService = inject(DialogBoxService);
  private readonly injector = inject(Injector);
  private readonly translations = inject(Translations);
  /**
   * The host element of the preview, which can take the focus thanks to its `tabindex`. It is
   * `undefined` while no preview is rendered.
   */
  private readonly extraction = viewChild(VnExtraction, { read: ElementRef<HTMLElement> });

  protected readonly registry = inject(OpenRegistry);
  protected readonly sheetImport = inject(SheetImport);
  /**
   * Falls back to the raw `created_on` if formatting gives no text. Without a file name or a date
   * there is nothing to show, as is the case until the schema is loaded.
   */
  protected readonly lastImport = computed(() => {
    const { file_name = '', created_on = '' } = this.registry.schema()?.lastImport ?? {};
    const date = formatDateTime(readTime(created_on), this.translations.lang()) || created_on;
    return file_name && date ? { file: file_name, date } : undefined;
  });
  protected readonly fields = computed(() => shownFields(this.sheetImport.form.fields() ?? []));
  protected readonly isBusy = computed(
    () => this.sheetImport.reading.underWay() || this.sheetImport.saving.underWay(),
  );
  protected readonly refusal = signal<TextKey | undefined>(undefined);
  protected readonly icon = mdiFileTableOutline;

  /**
   * Two files are refused with 'TRAINING.ONE_FILE' even if both are spreadsheets, and a single
   * 'list.pdf' with 'TRAINING.ONLY_SHEETS'. A refusal leaves the file chosen before in place, and
   * an empty list changes nothing at all.
   */
  protected take([file, ...others]: readonly File[]): void {
    if (file) {
      const refusal = others.length > 0 ? 'TRAINING.ONE_FILE' : 'TRAINING.ONLY_SHEETS';
      const isRefused = others.length > 0 || !sheet.test(file.name);
      this.refusal.set(isRefused ? refusal : undefined);
      if (!isRefused) {
        this.sheetImport.chooseFile(file);
        say(withNames(this.translations.get('MISC.YOU_CHOSE'), [file.name]));
      }
    }
  }

  /**
   * Confirms the settings, not the import: this only reads the file. The question about the sheet
   * comes last in the condition, so it appears only if nothing is running and the name is missing.
   */
  protected async confirm(): Promise<void> {
    if (this.isBusy() || (this.sheetImport.form.lacksSheetName() && !(await this.mayTakeFirstSheet()))) {
      return;
    }
    await this.sheetImport.read();
    // There is no review if the reading failed. The user may also have left this tab in the
    // meantime, and then its injector can no longer be used.
    if (this.sheetImport.review() && !this.destroyRef.destroyed) {
      // The preview is not in the page until the next rendering. The injector has to be passed
      // because there is no injection context after an `await`.
      afterNextRender(() => this.goToReview(), { injector: this.injector });
    }
  }

  private goToReview(): void {
    const review = this.extraction()?.nativeElement;
    // Focusing would scroll by itself, so that is suppressed and the next line alone decides the
    // position.
    review?.focus({ preventScroll: true });
    review?.scrollIntoView();
  }

  private async mayTakeFirstSheet(): Promise<boolean> {
    const answer = await this.dialogBoxService.showGenericDialog({
      title: this.translations.get('TRAINING.NOTICE'),
      message: this.translations.get('TRAINING.NO_SHEET_NAME'),
    });
    // Closing the box with any answer other than `true` counts as a no.
    return answer === true;
  }
}
