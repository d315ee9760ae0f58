import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  Injector,
  OnInit,
  afterNextRender,
  afterRenderEffect,
  inject,
  input,
  output,
  viewChild,
} from '@angular/core';

import { TranslatePipe } from '../../startup/translate-pipe';
import { VnDialog } from '../dialogs/vn-dialog';
import { VnUnsaved } from '../dialogs/vn-unsaved';
import type { Editing } from './editing';
import { VnChangedValues } from './vn-changed-values';
import { VnForm } from './vn-form';
import { VnOutcome } from './vn-outcome';
import { VnSaveBar } from './vn-save-bar';

/**
 * Form of a dialog that changes or creates something. The fields are its content:
 * <form [vnEditing]="editing"><vn-field>...</vn-field></form>
 */
@Component({
  selector: 'form[vnEditing]',
  imports: [TranslatePipe, VnChangedValues, VnOutcome, VnSaveBar, VnUnsaved],
  template: `
    @let editing = vnEditing();
    <ng-container [vnUnsaved]="editing.unsaved" />
    @if (editing.outcome(); as outcome) {
      <vn-outcome
        [sending]="editing.saving"
        [texts]="outcome"
        (refused)="goBack()"
        (read)="editing.saving.failure() ? dialog.dismiss('cross') : leave(true)"
      />
    } @else {
      @if (editing.isGone()) {
        <p class="gone" role="alert">{{ 'MISC.GONE' | translate }}</p>
      }
      <ng-content />
      @if (editing.saving.failure()?.changes; as changes) {
        <vn-changed-values [changes]="changes" />
      }
      @if (editing.isGone()) {
        <button #close type="button" class="vn-button" (click)="dialog.dismiss('cross')">
          {{ 'VERBS.CLOSE' | translate }}
        </button>
      } @else if (!editing.isBusy()) {
        <vn-save-bar
          [sending]="editing.saving"
          [action]="action()"
          [cancelLabel]="hasStepBefore() ? ('MISC.GO_BACK' | translate) : closeLabel()"
          [disabled]="!!editing.record() && !editing.changes()"
          (cancelled)="cancel()"
        />
      }
    }
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      gap: 1rem;
    }

    :host([hidden]) {
      display: none;
    }

    .gone {
      margin: 0;
      color: var(--mat-sys-error);
    }

    .gone ~ .vn-button {
      place-self: end;
    }
  `,
  hostDirectives: [VnForm],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnEditing<Values extends object, Item> implements OnInit {
  protected readonly dialog = inject<VnDialog<unknown>>(VnDialog);
  private readonly form = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly injector = inject(Injector);

  readonly vnEditing = input.required<Editing<Values, Item>>();
  /** Label of the submit button, if it isn't "Save". */
  readonly action = input('');
  /**
   * Label that replaces "Cancel". A button with such a label asks before it discards unsaved text, whereas "Cancel"
   * discards it at once.
   */
  readonly closeLabel = input('');
  /** Whether the form is preceded by another step. "Back" then replaces "Cancel", and keeps what was typed. */
  readonly hasStepBefore = input(false);
  readonly wentBack = output();

  private readonly close = viewChild<ElementRef<HTMLElement>>('close');

  constructor() {
    afterRenderEffect(() => {
      const close = this.close()?.nativeElement;
      if (close && document.activeElement === document.body) {
        // The submit button, which was just pressed, has disappeared.
        close.focus();
      }
    });
    inject(VnForm).complete.subscribe(() => void this.save());
  }

  ngOnInit(): void {
    if (this.vnEditing().begin()) {
      void this.save();
    }
  }

  protected cancel(): void {
    if (this.hasStepBefore()) {
      this.wentBack.emit();
    } else if (this.closeLabel()) {
      void this.dialog.dismiss('cross');
    } else {
      this.leave(false);
    }
  }

  protected leave(isSaved: boolean): void {
    const { leave } = this.vnEditing().edited;
    if (leave) {
      this.vnEditing().reset();
      leave(isSaved);
    } else {
      this.dialog.close();
    }
  }

  /** Shows the form again after saving has failed, with everything that was typed. */
  protected goBack(): void {
    this.vnEditing().saving.forgive();
    afterNextRender(() => this.form.querySelector<HTMLElement>('input, select, textarea')?.focus(), {
      injector: this.injector,
    });
  }

  private async save(): Promise<void> {
    if (this.vnEditing().changes() && (await this.vnEditing().save())) {
      this.leave(true);
    }
  }
}
