import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';

import { VnToolbar } from './vn-toolbar';

/** Buttons that insert a symbol or a ready text, such as the current date. */
@Component({
  selector: 'vn-text-choice',
  imports: [VnToolbar],
  template: `
    <div vnToolbar [attr.aria-label]="label()">
      @for (text of texts(); track text) {
        <button type="button" (click)="chosen.emit(text)">{{ text }}</button>
      }
    </div>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnTextChoice {
  readonly label = input.required<string>();
  readonly texts = input.required<readonly string[]>();
  readonly chosen = output<string>();
}
