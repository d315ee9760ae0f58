import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';

import type { ConfigurableProduct } from '../../../contract/store';
import { VnAvatar } from '../../ui/vn-avatar';
import { VnPlaceLink } from '../../ui/vn-place-link';

const LONGEST_TITLE = 60;

/**
 * Something that is offered, and the box in which it stands. What else can be done with it stands inside, with `corner` on
 * the picture.
 */
@Component({
  selector: 'vn-offer-card',
  imports: [VnAvatar, VnPlaceLink],
  templateUrl: './vn-offer-card.html',
  styleUrl: './vn-offer-card.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnOfferCard {
  readonly offer = input.required<ConfigurableProduct>();
  /** Whether picture and title lead anywhere. */
  readonly isOpenable = input(true);
  readonly pictureOpened = output();
  readonly titleOpened = output();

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
}

/** In the language that it is always written in. */
export const offerTitle = ({ text, default_language }: ConfigurableProduct): string =>
  text[default_language]?.title ?? '';
