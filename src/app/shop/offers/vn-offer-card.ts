import { ChangeDetectionStrategy, Component, booleanAttribute, computed, input, output } from '@angular/core';
import { mdiOpenInNew, mdiPencilOutline } from '@mdi/js';

import type { ConfigurableProduct } from '../../../contract/store';
import { TranslatePipe } from '../../startup/translate-pipe';
import { AboutPipe } from '../../ui/text/about-pipe';
import { VnAvatar } from '../../ui/vn-avatar';
import { VnIcon } from '../../ui/vn-icon';
import { VnPlaceLink } from '../../ui/vn-place-link';

const LONGEST_TITLE = 60;

/**
 * Card of a course or product, whose picture opens its page in the store. Users who may edit it also have a button for
 * its form. Projected content is displayed at the bottom or, with the attribute `corner`, beside that button.
 */
@Component({
  selector: 'vn-offer-card',
  imports: [AboutPipe, TranslatePipe, VnAvatar, VnIcon, VnPlaceLink],
  templateUrl: './vn-offer-card.html',
  styleUrl: './vn-offer-card.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnOfferCard {
  readonly offer = input.required<ConfigurableProduct>();
  readonly mayEdit = input.required<boolean>();
  readonly editLabel = input.required<string>();
  readonly viewLabel = input.required<string>();
  /** Whether the button that opens the store page is there before the course or product is published. */
  readonly hasPreview = input(false, { transform: booleanAttribute });
  /** Whether the title opens the form for users who may edit. By default, it opens the store page. */
  readonly titleEdits = input(false, { transform: booleanAttribute });
  readonly viewed = output();
  readonly edited = output();

  protected readonly title = computed(() => offerTitle(this.offer()));
  protected readonly shortTitle = computed(() => {
    const letters = [...this.title()];
    return letters.length > LONGEST_TITLE ? `${letters.slice(0, LONGEST_TITLE).join('')} ...` : this.title();
  });
  protected readonly image = computed(() => this.offer().image || this.offer().context_image || '');
  protected readonly place = computed(() => {
    const { context_id: objid, real_context_name, context_name } = this.offer();
    const objname = real_context_name || context_name;
    return objname ? { objid, objname } : undefined;
  });
  protected readonly isPublished = computed(() => this.offer().status === 'PUBLISHED');
  protected readonly icons = { edit: mdiPencilOutline, view: mdiOpenInNew };

  protected open(): void {
    if (this.mayEdit() && this.titleEdits()) {
      this.edited.emit();
    } else {
      this.viewed.emit();
    }
  }
}

/** Returns the title in the default language, the only language in which a title is required. */
export const offerTitle = ({ text, default_language }: ConfigurableProduct): string =>
  text[default_language]?.title ?? '';
