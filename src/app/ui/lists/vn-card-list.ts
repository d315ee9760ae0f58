import { NgTemplateOutlet } from '@angular/common';
import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  Injector,
  TemplateRef,
  afterNextRender,
  computed,
  inject,
  input,
} from '@angular/core';

import type { Identified } from '../../core/merged';
import type { PagedList } from '../../core/paged-list';
import { focusStays } from '../focus-beside';
import { isWriting } from '../is-writing';
import type { ListView } from '../search/vn-generic-search';
import { VnLoading } from '../vn-loading';
import { showingMore } from './show-more';

/** The cards of a list, and what becomes of them while others are on their way. What stands inside comes first. */
@Component({
  selector: 'vn-card-list',
  imports: [NgTemplateOutlet, VnLoading],
  templateUrl: './vn-card-list.html',
  styleUrl: './vn-card-list.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnCardList {
  private readonly injector = inject(Injector);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly list = input.required<PagedList<Identified>>();
  /** Draws one of them: a template with `vnCardOf`. */
  readonly card = input.required<TemplateRef<unknown>>();
  readonly view = input<ListView>();

  /** Cards that have a place of their own, and don't come instead of others. */
  protected readonly awaited = computed(
    () => this.list().isGrowing() || (this.list().loading.underWay() && this.list().items().length === 0),
  );
  protected readonly places = Array(6);

  readonly showMore = showingMore('.card');

  constructor() {
    focusStays(() => this.list().items());
    // Who clicks twice on the way to the next page means that, not the card which has come below the pointer.
    const hold = (event: MouseEvent) => {
      if (event.detail > 1) {
        event.preventDefault();
        event.stopPropagation();
      }
    };
    this.host.addEventListener('click', hold, { capture: true });
  }

  /** Another page stands in the place of the former. */
  begin(): void {
    afterNextRender(
      () => {
        if (isWriting()) {
          return;
        }
        // In the choice of a size, arrow keys go on from one to the next.
        if (!document.activeElement?.matches('select')) {
          this.host.querySelector<HTMLElement>('.card :is(a, button)')?.focus({ preventScroll: true });
        }
        this.host.scrollIntoView();
      },
      { injector: this.injector },
    );
  }
}
