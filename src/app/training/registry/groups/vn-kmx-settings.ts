/*
 * Shows the groups as a list to tick, below an optional header from the registry's second tab.
 * `RegistryGroups` holds the ticks and sends the changes, while `OpenRegistry` supplies the header
 * and the right to edit. Until the groups have loaded, `vn-loading` takes the place of the list.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';

import { TranslatePipe } from '../../../startup/translate-pipe';
import { VnChoiceList } from '../../../ui/lists/vn-choice-list';
import { VnRichText } from '../../../ui/text/vn-rich-text';
import { VnLoading } from '../../../ui/vn-loading';
import { OpenRegistry } from '../open-registry';
import { RegistryGroups } from './registry-groups';

/** Settings of the Records app: which groups of the box take part in the training apps. */
@Component({
  selector: 'vn-kmx-settings',
  imports: [TranslatePipe, VnChoiceList, VnLoading, VnRichText],
  template: `
    @if (header(); as header) {
      <vn-rich-text [markup]="header" />
    }
    @if (ticks.loading.answer()) {
      <vn-choice-list
        [list]="ticks.list"
        [chosen]="ticks.enabled()"
        [mayChoose]="mayEdit"
        [placeholder]="'TRAINING.SEARCH_GROUPS' | translate"
        (toggled)="ticks.toggle($event)"
      />
    } @else {
      <vn-loading [of]="ticks.loading" />
    }
  `,
  styleUrl: './vn-kmx-settings.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnKmxSettings {
  private readonly registry = inject(OpenRegistry);

  protected readonly header = () => this.registry.tabs()?.tab2.page_header;
  /**
   * The template passes this function itself, without calling it, so the list can ask for the
   * current right.
   */
  protected readonly mayEdit = () => this.registry.mayEdit();
  /**
   * Has to be provided further up, since `RegistryGroups` isn't provided in root and this
   * component doesn't provide it.
   */
  protected readonly ticks = inject(RegistryGroups);

  constructor() {
    // Runs whenever the component is created, even if `RegistryGroups` already holds groups from
    // an earlier visit.
    this.ticks.load();
  }
}
