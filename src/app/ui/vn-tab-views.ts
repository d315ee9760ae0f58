import { NgComponentOutlet } from '@angular/common';
import {
  ChangeDetectionStrategy,
  Component,
  Type,
  computed,
  effect,
  inject,
  input,
  output,
  untracked,
} from '@angular/core';

import { Loading } from '../core/loading';
import { LazyCode } from './lazy-code';
import { VnLoading } from './vn-loading';
import { VnTabs } from './vn-tabs';

export interface ViewTab {
  readonly id: string;
  readonly name: string;
  /** Loads the code of the view when the tab is opened for the first time. */
  readonly load: () => Promise<Type<unknown>>;
}

/** Tabs with a view each. Only the view of the open tab exists. */
@Component({
  selector: 'vn-tab-views',
  imports: [NgComponentOutlet, VnLoading, VnTabs],
  templateUrl: './vn-tab-views.html',
  styleUrl: './vn-tab-views.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnTabViews<Tab extends ViewTab> {
  private readonly lazyCode = inject(LazyCode);

  readonly label = input.required<string>();
  readonly tabs = input.required<readonly Tab[]>();
  /** `id` of the open tab. */
  readonly shown = input.required<string>();
  /** Fires when the user chooses another tab. */
  readonly wanted = output<Tab>();

  protected readonly tab = computed(() => this.tabs().find(({ id }) => id === this.shown())!);
  private readonly load = computed(() => this.tab().load);
  protected readonly loadingView = new Loading<{ tab: string; view: Type<unknown> }>();
  /**
   * View of the open tab, or `undefined` while its code is loading: `loadingView` then still holds the previous view.
   */
  protected readonly view = computed(() => {
    const loaded = this.loadingView.answer();
    return loaded?.tab === this.shown() ? loaded.view : undefined;
  });

  constructor() {
    effect(() => {
      const [tab, load] = [this.shown(), this.load()];
      untracked(() =>
        this.loadingView.ask(async () => ({ tab, view: await this.lazyCode.loadOrRenew(load()) })),
      );
    });
  }
}
