import { NgTemplateOutlet } from '@angular/common';
import {
  ChangeDetectionStrategy,
  Component,
  TemplateRef,
  booleanAttribute,
  input,
  output,
} from '@angular/core';
import { mdiCheckCircle, mdiChevronRight } from '@mdi/js';

import { sameId } from '../../core/ids';
import { TranslatePipe } from '../../startup/translate-pipe';
import type { BoxLevels, Place, PlaceRow } from '../../stores/box-levels';
import { VnAvatar } from '../vn-avatar';
import { VnIcon } from '../vn-icon';
import { VnLoading } from '../vn-loading';
import { showingMore } from './show-more';

/** One level of the tree of spaces. Inside it stands what is said when there is nothing on it. */
@Component({
  selector: 'vn-place-list',
  imports: [NgTemplateOutlet, TranslatePipe, VnAvatar, VnIcon, VnLoading],
  templateUrl: './vn-place-list.html',
  styleUrl: './vn-place-list.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnPlaceList {
  readonly levels = input.required<BoxLevels>();
  /** Names for the rows, by which others find them in the page. */
  readonly rowClasses = input<Partial<Record<Place['placetype'], string>>>({});
  /** An Oxel is only marked, not entered. */
  readonly marksOxels = input(false, { transform: booleanAttribute });
  /** What a row ends with, where that is more than the way down. */
  readonly rowEnd = input<TemplateRef<{ $implicit: PlaceRow }>>();
  readonly chosen = output<PlaceRow>();

  protected readonly showMore = showingMore('.row');
  protected readonly sameId = sameId;
  protected readonly awaited = Array(6);
  protected readonly icons = { down: mdiChevronRight, marked: mdiCheckCircle };
}
