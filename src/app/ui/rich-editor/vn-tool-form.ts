/*
 * Shows one input for each field of a `ToolForm` and hands the result back to that form, which
 * does the actual work on the editor. On init, the current values are read from the editor and
 * each field gets its own string signal, which its input then reads and writes. Completing the
 * form collects these signals for `apply`, while the remove button calls the form's `remove`
 * instead. Both then emit `closed`, as the cancel button does alone, and the parent closes the
 * panel.
 */
import {
  ChangeDetectionStrategy,
  Component,
  OnInit,
  WritableSignal,
  input,
  output,
  signal,
} from '@angular/core';
import type { Editor } from '@tiptap/core';

import { TranslatePipe } from '../../startup/translate-pipe';
import { VnControl } from '../forms/vn-control';
import { VnField } from '../forms/vn-field';
import { VnForm } from '../forms/vn-form';
import type { FormField, ToolForm } from './tool-form';

/** Form of a tool that needs input, shown above the text. */
@Component({
  selector: 'vn-tool-form',
  imports: [TranslatePipe, VnControl, VnField, VnForm],
  template: `
    <form vnForm [attr.aria-label]="form().heading | translate" (complete)="apply()" (submit)="keep($event)">
      @for (field of fields; track field.name) {
        <vn-field
          [class.short]="field.type === 'number' || field.type === 'color'"
          [label]="field.label | translate"
          [hint]="field.hint ? (field.hint | translate) : ''"
          [errors]="{ unfit: 'EDITOR.UNFIT' | translate }"
        >
          <input
            autocomplete="off"
            autocapitalize="none"
            [type]="field.type === 'url' ? 'text' : (field.type ?? 'text')"
            [attr.inputmode]="field.type === 'url' ? 'url' : null"
            [attr.min]="field.type === 'number' ? 1 : null"
            [required]="field.required ?? false"
            [fits]="field.fits ?? anything"
            [(vnControl)]="field.value"
          />
        </vn-field>
      }
      <div class="buttons">
        @if (form().remove?.isPossible(editor())) {
          <button type="button" class="vn-button quiet" (click)="remove()">
            {{ 'EDITOR.REMOVE' | translate }}
          </button>
        }
        <button type="button" class="vn-button quiet" (click)="closed.emit()">
          {{ 'INSIDE_PAGE.APP_MYPLACES.CREATE_PANEL.CANCEL_BTN' | translate }}
        </button>
        <button type="submit" class="vn-button">OK</button>
      </div>
    </form>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnToolForm implements OnInit {
  readonly editor = input.required<Editor>();
  readonly form = input.required<ToolForm>();
  readonly closed = output();

  /**
   * Filled once in `ngOnInit`, since required inputs can't be read any earlier. A later change of
   * `form` or `editor` doesn't rebuild the fields.
   */
  protected fields: readonly (FormField & { value: WritableSignal<string> })[] = [];
  protected readonly anything = () => true;

  ngOnInit(): void {
    const current = this.form().read(this.editor());
    // A name that `read` leaves out starts blank: from `{ width: '3' }`, a field `width` starts
    // with '3' and a field `height` with ''.
    this.fields = this.form()
      .fields(this.editor())
      .map((field) => ({ ...field, value: signal(current[field.name] ?? '') }));
  }

  /** Stops the `submit` event, which would also submit the form around the editor. */
  protected keep(event: Event): void {
    event.stopPropagation();
  }

  protected apply(): void {
    const values = Object.fromEntries(this.fields.map(({ name, value }) => [name, value()]));
    this.form().apply(this.editor(), values);
    this.closed.emit();
  }

  protected remove(): void {
    // The button for this is rendered only if `remove` exists and is possible, which the `!`
    // relies on.
    this.form().remove!.run(this.editor());
    this.closed.emit();
  }
}
