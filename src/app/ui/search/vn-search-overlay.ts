import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  afterNextRender,
  input,
  linkedSignal,
  model,
  output,
  viewChild,
} from '@angular/core';
import { mdiArrowLeft } from '@mdi/js';

import type { Order } from '../../core/paged-list';
import { TranslatePipe } from '../../startup/translate-pipe';
import { CapitalPipe } from '../text/capital-pipe';
import { VnIcon } from '../vn-icon';
import { orders } from './orders';
import { VnSearchField } from './vn-search-field';
import { VnSearchOptions } from './vn-search-options';

/** All that a search can be told, on a screen of its own where the bar has no room for it. */
@Component({
  selector: 'vn-search-overlay',
  imports: [CapitalPipe, TranslatePipe, VnIcon, VnSearchField, VnSearchOptions],
  templateUrl: './vn-search-overlay.html',
  styleUrl: './vn-search-overlay.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnSearchOverlay {
  private readonly dialog = viewChild.required<ElementRef<HTMLDialogElement>>('dialog');

  readonly placeholder = input.required<string>();
  readonly suggestions = input.required<readonly string[]>();
  readonly place = input.required<string>();
  readonly subLevelsLabel = input<string>();
  readonly areLevelsFixed = input(false);
  readonly order = input.required<Order>();
  /** Both stay with the bar when the panel closes without a search. */
  readonly text = model.required<string>();
  readonly subLevels = model.required<boolean>();
  readonly searched = output<Order>();
  readonly cleared = output();
  /** With the order that was chosen last: it counts also without a search. */
  readonly closed = output<Order>();

  protected readonly chosen = linkedSignal(() => this.order());
  protected readonly orders = orders;
  protected readonly back = mdiArrowLeft;

  constructor() {
    afterNextRender(() => this.dialog().nativeElement.showModal());
  }

  protected reset(): void {
    // An order that was only marked here is forgotten too.
    this.chosen.set(this.order());
    this.cleared.emit();
  }

  protected search(): void {
    this.searched.emit(this.chosen());
    this.dialog().nativeElement.close();
  }
}
