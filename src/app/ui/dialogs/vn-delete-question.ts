import { ChangeDetectionStrategy, Component, afterNextRender, input, output, viewChild } from '@angular/core';

import type { Sending } from '../../core/sending';
import { TranslatePipe } from '../../startup/translate-pipe';
import type { TextKey } from '../../startup/translations';
import { VnChangedValues } from '../forms/vn-changed-values';
import { VnSaveBar } from '../forms/vn-save-bar';
import { VnTakeFocus } from './vn-take-focus';

let questions = 0;

/**
 * Asks for confirmation inside a dialog that stays open until the deletion has finished. The projected content is the
 * question.
 */
@Component({
  selector: 'vn-delete-question',
  imports: [TranslatePipe, VnChangedValues, VnSaveBar],
  template: `
    <form (submit)="$event.preventDefault(); confirmed.emit()">
      <p [id]="id" [hidden]="deleting().failure()?.isGone"><ng-content /></p>
      @if (deleting().failure()?.changes; as changes) {
        <vn-changed-values [changes]="changes" />
      }
      <vn-save-bar
        [destructive]="!isHarmless()"
        [sending]="deleting()"
        [question]="id"
        [progress]="progress() ?? 'MISC.DELETING' | translate"
        [cancelLabel]="action() ? '' : ('PHRASE.LABEL_8031' | translate)"
        [action]="action() ?? 'PHRASE.LABEL_8030' | translate"
        (cancelled)="deleting().forgive(); refused.emit()"
      />
    </form>
  `,
  hostDirectives: [VnTakeFocus],
  styles: `
    form {
      display: grid;
      gap: 1rem;
    }

    p {
      margin: 0;
      overflow-wrap: anywhere;
      // Keep line breaks: many questions show the name of the record in a line of its own.
      white-space: pre-line;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnDeleteQuestion {
  readonly deleting = input.required<Sending>();
  /** Text during the request. Default: "Deleting". */
  readonly progress = input<TextKey>();
  /** Label of the button that confirms. Default: "Yes". */
  readonly action = input<TextKey>();
  /** Whether the change can be undone. If so, the button that confirms has no warning colour. */
  readonly isHarmless = input(false);
  readonly confirmed = output();
  readonly refused = output();

  protected readonly id = `vn-question-${(questions += 1)}`;
  private readonly answers = viewChild.required(VnSaveBar);

  constructor() {
    afterNextRender(() => this.answers().focus());
  }
}
