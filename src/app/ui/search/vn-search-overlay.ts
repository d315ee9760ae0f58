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

/**
 * All that a search can be told, on a screen of its own where the bar has no room for it. Nothing of it counts
 * before one searches.
 */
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
  readonly order = input.required<Order>();
  /** How the list is sorted at first. */
  readonly firstOrder = input.required<Order>();
  readonly text = model.required<string>();
  readonly subLevels = model.required<boolean>();
  readonly searched = output<Order>();
  readonly closed = output();

  protected readonly chosen = linkedSignal(() => this.order());
  protected readonly orders = orders;
  protected readonly back = mdiArrowLeft;

  constructor() {
    afterNextRender(() => this.dialog().nativeElement.showModal());
  }

  protected reset(): void {
    this.text.set('');
    this.subLevels.set(false);
    this.chosen.set(this.firstOrder());
  }

  protected search(): void {
    this.searched.emit(this.chosen());
    this.dialog().nativeElement.close();
  }
}
