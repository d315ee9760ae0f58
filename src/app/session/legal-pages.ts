import { Injectable, inject } from '@angular/core';

import { ENVIRONMENT_GLOBALS, LegalAddresses } from '../startup/environment-globals';
import { Translations } from '../startup/translations';
import { DEFAULT_CLUSTER } from './cluster-srv';

/** URLs of the terms of use and the policies, in the user's language. */
@Injectable({ providedIn: 'root' })
export class LegalPages {
  private readonly pages = inject(ENVIRONMENT_GLOBALS).LEGAL_PAGES;
  private readonly translations = inject(Translations);

  /** Returns the pages of a brand, or the default ones if it has none of its own. */
  of(cluster?: string): LegalAddresses {
    const pages = this.pages[cluster ?? ''] ?? this.pages[DEFAULT_CLUSTER];
    const read = (address: string) => address.replaceAll('{lang}', this.translations.lang());
    return {
      terms: read(pages.terms),
      privacy: read(pages.privacy),
      acceptableUse: read(pages.acceptableUse),
      cookies: read(pages.cookies),
    };
  }
}
