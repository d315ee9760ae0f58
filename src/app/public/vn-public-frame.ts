/*
 * Keeps the small state of the layout around the visitors' pages: the brand with its legal pages,
 * whether the menu is open, and whether the window is scrolled. Window and document events reach
 * it through the host listeners, which call `isScrolled` and `closeMenu`. Creating the frame also
 * starts the switch to the preferred language, without waiting for it.
 */
import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  computed,
  inject,
  signal,
  viewChild,
} from '@angular/core';
import { RouterLink, RouterOutlet } from '@angular/router';

import { AddressPipe } from '../session/address-pipe';
import { LegalPages } from '../session/legal-pages';
import { TenantChoice } from '../session/tenant-choice';
import { ENVIRONMENT_GLOBALS } from '../startup/environment-globals';
import { TranslatePipe } from '../startup/translate-pipe';
import { Translations } from '../startup/translations';
import { close, menu } from '../ui/icons';
import { VnIcon } from '../ui/vn-icon';
import { VnLanguageSwitch } from '../ui/vn-language-switch';
import { VnLogo } from '../ui/vn-logo';
import { VnScene } from '../ui/vn-scene';

/** Frame around all pages for visitors. */
@Component({
  selector: 'vn-public-frame',
  imports: [AddressPipe, RouterLink, RouterOutlet, TranslatePipe, VnIcon, VnLanguageSwitch, VnLogo, VnScene],
  templateUrl: './vn-public-frame.html',
  styleUrl: './vn-public-frame.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '(window:scroll)': 'scrolled.set(isScrolled())', '(document:keydown.escape)': 'closeMenu()' },
})
export class VnPublicFrame {
  private readonly legalPages = inject(LegalPages);
  /**
   * Reading this throws until the template has rendered an element named `toggle`, so the
   * constructor can't use it.
   */
  private readonly toggle = viewChild.required<ElementRef<HTMLElement>>('toggle');

  protected readonly settings = inject(ENVIRONMENT_GLOBALS);
  protected readonly brand = inject(TenantChoice).brand;
  protected readonly legal = computed(() => this.legalPages.of(this.brand()));
  protected readonly menuOpen = signal(false);
  protected readonly scrolled = signal(false);
  protected readonly icons = { open: menu, close };

  constructor() {
    const translations = inject(Translations);
    // Use the language last chosen in this browser, or else the browser's own. After signing out, the page still has
    // the language of the former user.
    void translations.use(translations.preferred());
  }

  /**
   * Escape arrives from the whole document, also while the menu is closed. Without the check, it
   * would pull the focus out of the field that the user is in.
   */
  protected closeMenu(): void {
    if (this.menuOpen()) {
      this.menuOpen.set(false);
      this.toggle().nativeElement.focus();
    }
  }

  /**
   * The limit is exclusive: 70 still counts as unscrolled, 71 as scrolled.
   */
  protected isScrolled(): boolean {
    return window.scrollY > 70;
  }
}
