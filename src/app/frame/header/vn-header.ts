/*
 * Fills the end of the bar depending on the session. Without a user it displays the language
 * switch; with one, an effect loads the user menu, and the template displays the menu once the
 * code has arrived, or the failure. Until then that place stays empty.
 */
import { NgComponentOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, Type, effect, inject, untracked } from '@angular/core';

import { Loading } from '../../core/loading';
import { Auth } from '../../session/auth';
import { OutsideStates } from '../../session/outside-states';
import { TenantChoice } from '../../session/tenant-choice';
import { TranslatePipe } from '../../startup/translate-pipe';
import { Translations } from '../../startup/translations';
import { LazyCode } from '../../ui/lazy-code';
import { VnLanguageSwitch } from '../../ui/vn-language-switch';
import { VnLoading } from '../../ui/vn-loading';
import { VnOxelIcon } from '../../ui/vn-oxel-icon';

/** Top bar of the wizards, with the logo and the user menu. Visitors get a language switch instead of the menu. */
@Component({
  selector: 'vn-header',
  imports: [NgComponentOutlet, TranslatePipe, VnLanguageSwitch, VnLoading, VnOxelIcon],
  template: `
    <vn-oxel-icon />
    @if (brand() === 'kestrano') {
      <button type="button" class="vn-button quiet" (click)="openStore()">
        {{ 'PHRASE.LABEL_359' | translate }}
      </button>
    }
    <span class="end">
      @if (!user()) {
        <vn-language-switch />
      } @else if (menu.answer(); as view) {
        <ng-container *ngComponentOutlet="view; inputs: { news: false, besideBox: false }" />
      } @else if (menu.failure()) {
        <vn-loading [of]="menu" />
      }
    </span>
  `,
  styleUrl: './vn-header.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { role: 'banner' },
})
export class VnHeader {
  private readonly outsideStates = inject(OutsideStates);
  private readonly lazyCode = inject(LazyCode);
  private readonly translations = inject(Translations);

  protected readonly brand = inject(TenantChoice).brand;
  protected readonly user = inject(Auth).user;
  /** User menu, loaded lazily since visitors don't need it. */
  protected readonly menu = new Loading<Type<unknown>>();

  constructor() {
    effect(() => {
      if (this.user()) {
        // Only the user may trigger this effect. Without untracked, signals that are read while
        // the request starts would become dependencies too, and their changes would load the menu
        // again.
        untracked(() => void this.menu.ask(() => this.load()));
      }
    });
  }

  protected openStore(): void {
    this.outsideStates.open('vontrelStoreCluster');
  }

  private async load(): Promise<Type<unknown>> {
    // Both start at once, but the menu is returned only when the translations are there as well.
    // If either fails, the whole request fails.
    const code = Promise.all([import('./vn-user-menu'), this.translations.useFor('all')]);
    const [{ VnUserMenu }] = await this.lazyCode.load(code);
    // As the type is Type<unknown>, the compiler doesn't check the inputs that the template passes
    // by name. They have to match those of VnUserMenu, where news is required.
    return VnUserMenu;
  }
}
