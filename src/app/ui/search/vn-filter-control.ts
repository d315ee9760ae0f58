/*
 * Shows two buttons with the same label and icon. One opens the menu that the parent passes in,
 * the other only emits `screenWanted`, so the parent has to show the panel itself. `open()` takes
 * the same paths from code, by clicking the button that is displayed.
 */
import { ChangeDetectionStrategy, Component, ElementRef, input, output, viewChildren } from '@angular/core';
import { MatMenu, MatMenuTrigger } from '@angular/material/menu';
import { mdiFilterVariant } from '@mdi/js';

import { TranslatePipe } from '../../startup/translate-pipe';
import { VnIcon } from '../vn-icon';

/** Button that opens the filters of a search: in a menu or, on a phone, in a panel that fills the screen. */
@Component({
  selector: 'vn-filter-control',
  imports: [MatMenuTrigger, TranslatePipe, VnIcon],
  template: `
    @let name = 'PHRASE.LABEL_1104' | translate;
    <button
      #button
      type="button"
      class="control on-desk"
      [class.narrowed]="isNarrowed()"
      [attr.aria-label]="name"
      [title]="name"
      [matMenuTriggerFor]="menu()"
    >
      <vn-icon [path]="icon" />
      <span>{{ name }}</span>
    </button>
    <button
      #button
      type="button"
      class="control on-phone"
      [class.narrowed]="isNarrowed()"
      [attr.aria-label]="name"
      (click)="screenWanted.emit()"
    >
      <vn-icon [path]="icon" />
    </button>
  `,
  styleUrls: ['./bar.scss', './vn-filter-control.scss'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnFilterControl {
  /**
   * Both buttons carry the template name `#button`, so this holds the two of them, whichever is
   * displayed.
   */
  private readonly buttons = viewChildren<ElementRef<HTMLElement>>('button');

  readonly menu = input.required<MatMenu>();
  /** Whether a filter leaves out some items. */
  readonly isNarrowed = input.required<boolean>();
  readonly screenWanted = output();

  protected readonly icon = mdiFilterVariant;

  open(): void {
    // An element that isn't displayed has an `offsetWidth` of 0. With widths of 0 and 40, the
    // second button is clicked and `screenWanted` fires; if both are 0, nothing happens.
    const visibleButton = this.buttons().find(({ nativeElement }) => nativeElement.offsetWidth > 0);
    visibleButton?.nativeElement.click();
  }
}
