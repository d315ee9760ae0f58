/*
 * Shows a title between two icon buttons and turns clicks on them into outputs. It keeps no state,
 * so the parent decides what going back or closing does to the attachment. The id of the title is
 * the one that `VnAttachmentArea` names in `aria-labelledby`: the heading labels the whole group,
 * and changing the id on one side only would leave the group without a name.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { mdiArrowLeft } from '@mdi/js';

import { TranslatePipe } from '../../startup/translate-pipe';
import { close } from '../../ui/icons';
import { CapitalPipe } from '../../ui/text/capital-pipe';
import { VnIcon } from '../../ui/vn-icon';
import type { AttachmentKind } from './attachment-kinds';

/** Heading above the editor of an attachment, between a "Back" and a "Close" button. */
@Component({
  selector: 'vn-attachment-head',
  imports: [CapitalPipe, TranslatePipe, VnIcon],
  template: `
    <button
      type="button"
      class="vn-icon-button"
      [attr.aria-label]="'NOUNS.BACK' | translate | capital"
      (click)="back.emit()"
    >
      <vn-icon [path]="icons.back" />
    </button>
    <h3 id="vn-attachment-title">{{ heading()[0] | translate }} {{ heading()[1] }}</h3>
    <button
      type="button"
      class="vn-icon-button"
      [attr.aria-label]="'VERBS.CLOSE' | translate"
      (click)="closed.emit()"
    >
      <vn-icon [path]="icons.close" />
    </button>
  `,
  styles: `
    :host {
      display: flex;
      align-items: center;
      margin: 0 -0.5rem;
    }

    h3 {
      flex: 1;
      margin: 0;
      font: var(--mat-sys-title-small);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnAttachmentHead {
  /**
   * Element 0 is a translation key, while element 1 is shown as it is, after a space.
   */
  readonly heading = input.required<AttachmentKind['heading']>();
  /** Emits when the user wants to choose another kind of attachment. */
  readonly back = output();
  /**
   * Emits on a click on the cross. Nothing is removed here.
   */
  readonly closed = output();

  protected readonly icons = { back: mdiArrowLeft, close };
}
