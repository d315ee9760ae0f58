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
import { loaded } from '../session/loaded';
import { Translations } from '../startup/translations';
import { VnLoading } from './vn-loading';
import { VnTabs } from './vn-tabs';

export interface ViewTab {
  readonly id: string;
  readonly name: string;
  /** Its view, whose code comes when the tab is opened first. */
  readonly load: () => Promise<Type<unknown>>;
}

/** Tabs that each have a view of their own, of which one is there at a time. */
@Component({
  selector: 'vn-tab-views',
  imports: [NgComponentOutlet, VnLoading, VnTabs],
  templateUrl: './vn-tab-views.html',
  styleUrl: './vn-tab-views.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnTabViews<Tab extends ViewTab> {
  private readonly translations = inject(Translations);

  readonly label = input.required<string>();
  readonly tabs = input.required<readonly Tab[]>();
  /** The id of the one that is shown. */
  readonly shown = input.required<string>();
  /** Another one was chosen. */
  readonly wanted = output<Tab>();

  protected readonly tab = computed(() => this.tabs().find(({ id }) => id === this.shown())!);
  private readonly load = computed(() => this.tab().load);
  protected readonly loadingView = new Loading<{ tab: string; view: Type<unknown> }>();
  /** Not that of the tab before, which stays until this one has come. */
  protected readonly view = computed(() => {
    const loaded = this.loadingView.answer();
    return loaded?.tab === this.shown() ? loaded.view : undefined;
  });

  constructor() {
    effect(() => {
      const [tab, load] = [this.shown(), this.load()];
      const failed = untracked(() => this.translations.get('NOTIFICATIONS.ON_ERROR'));
      untracked(() => this.loadingView.ask(async () => ({ tab, view: await loaded(load(), failed) })));
    });
  }
}
