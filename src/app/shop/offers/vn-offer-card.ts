import { ChangeDetectionStrategy, Component, booleanAttribute, computed, input, output } from '@angular/core';
import { mdiOpenInNew, mdiPencilOutline } from '@mdi/js';

import type { ConfigurableProduct } from '../../../contract/store';
import { TranslatePipe } from '../../startup/translate-pipe';
import { VnAvatar } from '../../ui/vn-avatar';
import { VnIcon } from '../../ui/vn-icon';
import { VnPlaceLink } from '../../ui/vn-place-link';

const LONGEST_TITLE = 60;

/**
 * Something that is offered, the box in which it stands, and the ways to its page in the store and to its form. What else
 * can be done with it stands inside, for those who may edit it also with `corner`, on the picture.
 */
@Component({
  selector: 'vn-offer-card',
  imports: [TranslatePipe, VnAvatar, VnIcon, VnPlaceLink],
  templateUrl: './vn-offer-card.html',
  styleUrl: './vn-offer-card.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnOfferCard {
  readonly offer = input.required<ConfigurableProduct>();
  readonly mayEdit = input.required<boolean>();
  readonly editLabel = input.required<string>();
  readonly viewLabel = input.required<string>();
  /** Its page is there before it is published, for those who may edit it. */
  readonly hasPreview = input(false, { transform: booleanAttribute });
  /** The title leads those who may edit it to its form. */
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
  protected readonly isViewable = computed(() => this.isPublished() || (this.hasPreview() && this.mayEdit()));
  protected readonly isOpenable = computed(() => this.isPublished() || this.mayEdit());
  protected readonly icons = { edit: mdiPencilOutline, view: mdiOpenInNew };

  protected open(isToEdit: boolean): void {
    if (this.mayEdit() && (isToEdit || !this.isViewable())) {
      this.edited.emit();
    } else {
      this.viewed.emit();
    }
  }
}

/** In the language that it is always written in. */
export const offerTitle = ({ text, default_language }: ConfigurableProduct): string =>
  text[default_language]?.title ?? '';
