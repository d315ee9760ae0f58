/*
 * Lets the user pick doc types and hands the picks to whoever opened the dialog. The picks stay in
 * `picked` until the form is completed, and then leave through `closed`. Cancelling closes the
 * dialog without a value, so the opener can tell it from a completed form with no picks, which
 * gives an empty list.
 */
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  input,
  linkedSignal,
  output,
} from '@angular/core';

import { TranslatePipe } from '../../../startup/translate-pipe';
import { VnDialog } from '../../../ui/dialogs/vn-dialog';
import { VnForm } from '../../../ui/forms/vn-form';
import { VnSaveBar } from '../../../ui/forms/vn-save-bar';
import type { Pickable } from '../../../ui/picker/pickable';
import { VnPicker } from '../../../ui/picker/vn-picker';
import { CapitalPipe } from '../../../ui/text/capital-pipe';
import { VnLoading } from '../../../ui/vn-loading';
import { KmxCoursesSynchService } from '../kmx-courses-synch-service';

/** Dialog to filter a list by doc types. */
@Component({
  selector: 'vn-doc-type-search',
  imports: [CapitalPipe, TranslatePipe, VnDialog, VnForm, VnLoading, VnPicker, VnSaveBar],
  template: `
    <vn-dialog
      #dialog
      wide
      closable
      [heading]="'PHRASE.LABEL_348' | translate"
      (closed)="closed.emit($event)"
    >
      <form vnForm (complete)="dialog.close(picked())">
        @if (docTypes(); as docTypes) {
          <vn-picker
            autofocus
            [label]="'TRAINING.DOC_TYPES' | translate"
            [from]="docTypes"
            [growing]="open.docTypes.loading.underWay()"
            [shown]="shown"
            [(picked)]="picked"
          />
        } @else {
          <vn-loading [of]="open.docTypes.loading" />
        }
        <vn-save-bar [action]="'VERBS.SEARCH' | translate | capital" (cancelled)="dialog.close()" />
      </form>
    </vn-dialog>
  `,
  styles: `
    form {
      display: grid;
      gap: 1rem;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnDocTypeSearch {
  /**
   * The ids must be strings, like those of `docTypes`, for the two to match.
   */
  readonly chosen = input.required<readonly Pickable[]>();
  /** Emits the chosen doc types, or `undefined` if the user cancels. */
  readonly closed = output<readonly Pickable[] | undefined>();

  protected readonly open = inject(KmxCoursesSynchService);
  /** The ids are strings, as in the URL. */
  protected readonly docTypes = computed<readonly Pickable[] | undefined>(() =>
    this.open.docTypes.known()?.map(({ id, title }) => ({ id: String(id), name: title })),
  );
  /**
   * A writable copy, so that picking doesn't alter the filter before the form is completed. If
   * `chosen` changes, the copy starts again from the new value.
   */
  protected readonly picked = linkedSignal(() => this.chosen());
  /**
   * The options already are `Pickable`, so the picker can show them without conversion.
   */
  protected readonly shown = (choice: Pickable): Pickable => choice;

  constructor() {
    // Not awaited, because the template shows `vn-loading` until some doc types are known, and the
    // picker from then on.
    void this.open.docTypes.load();
  }
}
