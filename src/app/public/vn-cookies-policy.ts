/*
 * Derives the address of the cookie policy from the current brand and wraps it for the template.
 * Both steps are computed signals, so a change of the brand reaches the wrapped address, too.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { DomSanitizer } from '@angular/platform-browser';

import { LegalPages } from '../session/legal-pages';
import { TenantChoice } from '../session/tenant-choice';
import { TranslatePipe } from '../startup/translate-pipe';

/** Cookie policy from an external provider. The sandboxed iframe keeps its scripts away from this page. */
@Component({
  selector: 'vn-cookies-policy',
  imports: [TranslatePipe],
  templateUrl: './vn-cookies-policy.html',
  styleUrls: ['./public-page.scss', './vn-cookies-policy.scss'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnCookiesPolicy {
  private readonly legalPages = inject(LegalPages);
  private readonly sanitizer = inject(DomSanitizer);
  private readonly brand = inject(TenantChoice).brand;

  protected readonly address = computed(() => this.legalPages.of(this.brand()).cookies);
  /**
   * Angular rejects a plain string as the source of an iframe. The wrapper skips that check, so
   * whatever `address` returns is loaded as it is.
   */
  protected readonly trusted = computed(() => this.sanitizer.bypassSecurityTrustResourceUrl(this.address()));
}
