/*
 * Shows the result of saving a seller: a heading for a new or an updated one, an optional message,
 * and a sentence on what comes next that ends with the brand's title. That sentence is selected in
 * two stages, first by the brand's id and then by whether the profile is complete. A button leads
 * on to the profile of the saved seller.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';

import { LocalStorageSrv } from '../../session/local-storage-srv';
import { OutsideStates } from '../../session/outside-states';
import { TranslatePipe } from '../../startup/translate-pipe';
import type { TextKey } from '../../startup/translations';
import type { SavedSeller } from './seller-editing';

/** Texts about the next step by brand id: first for a complete profile, then for an incomplete one. */
const nextSteps: Record<number, readonly [TextKey, TextKey]> = {
  2: ['PHRASE.LABEL_38', 'PHRASE.LABEL_37'],
  4: ['PHRASE.LABEL_180', 'PHRASE.LABEL_182'],
};
/**
 * Fallback for a brand without an entry in `nextSteps`. It has to keep the same order, complete
 * before incomplete, because `next` indexes both alike.
 */
const ofServices = ['PHRASE.LABEL_181', 'PHRASE.LABEL_183'] as const;

/** Confirms that a seller was saved. The brand still has to approve it. */
@Component({
  selector: 'vn-seller-saved',
  imports: [TranslatePipe],
  template: `
    <h2>{{ (seller().isNew ? 'PHRASE.LABEL_36' : 'PHRASE.LABEL_40') | translate }}.</h2>
    @if (seller().info; as info) {
      <p>{{ info }}</p>
    }
    <p>
      {{ next() | translate }}
      <strong>{{ brand()?.title }}</strong>
    </p>
    <button type="button" class="vn-button" (click)="openProfile()">
      {{ 'PHRASE.LABEL_39' | translate }}
    </button>
  `,
  styles: `
    :host {
      display: grid;
      justify-items: center;
      gap: 1rem;
      text-align: center;
      text-wrap: balance;
    }

    h2,
    p {
      margin: 0;
    }

    h2 {
      font: var(--mat-sys-headline-small);
      font-weight: 600;
    }

    button {
      margin-top: 0.5rem;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnSellerSaved {
  private readonly outsideStates = inject(OutsideStates);

  readonly seller = input.required<SavedSeller>();
  readonly isComplete = input.required<boolean>();

  protected readonly brand = inject(LocalStorageSrv).cluster;
  /**
   * For brand 2 and an incomplete profile this takes the pair of 2 and its index 1,
   * 'PHRASE.LABEL_37'. While no brand is known, the id counts as 0, which has no entry, so the
   * texts of `ofServices` apply.
   */
  protected readonly next = computed(
    () => (nextSteps[this.brand()?.id ?? 0] ?? ofServices)[this.isComplete() ? 0 : 1],
  );

  /**
   * Uses the id from the saved seller, since a newly created one has no id before saving.
   */
  protected openProfile(): void {
    this.outsideStates.open('settings.serviceProviders.profile', { id: this.seller().id });
  }
}
