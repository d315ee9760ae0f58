import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  Injector,
  afterNextRender,
  computed,
  inject,
  input,
} from '@angular/core';

import type { PagedList } from '../../core/paged-list';
import { showingMore } from '../../ui/lists/show-more';
import type { ListView } from '../../ui/search/vn-generic-search';
import { VnLoading } from '../../ui/vn-loading';
import type { BoxRow } from '../boxes-synchronizer';
import { VnBoxCard } from './vn-box-card';

/** The boxes of a list, and what becomes of them while others are on their way. What stands inside comes first. */
@Component({
  selector: 'vn-box-list',
  imports: [VnBoxCard, VnLoading],
  templateUrl: './vn-box-list.html',
  styleUrl: './vn-box-list.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnBoxList {
  private readonly injector = inject(Injector);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly list = input.required<PagedList<BoxRow>>();
  readonly view = input.required<ListView>();
  /** The word of the app that opens in a box. */
  readonly app = input<string>();

  /** Boxes that have a place of their own, and don't come instead of others. */
  protected readonly awaited = computed(
    () => this.list().isGrowing() || (this.list().loading.underWay() && this.list().items().length === 0),
  );
  protected readonly places = Array(6);

  readonly showMore = showingMore('vn-box-card a');

  /** Another page stands in the place of the former. */
  begin(): void {
    afterNextRender(
      () => {
        this.host.querySelector<HTMLElement>('vn-box-card a')?.focus({ preventScroll: true });
        this.host.scrollIntoView();
      },
      { injector: this.injector },
    );
  }
}
