/*
 * Offers the kinds of attachment as tiles and reports the choice or a dismissal through one
 * output, which the composer's `attach` can take as it is. `showsMore` holds which set of tiles is
 * wanted. Opening the tiles or turning to the other set also moves the keyboard focus, which has
 * to wait until the new tiles are rendered.
 */
import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  Injector,
  afterNextRender,
  inject,
  output,
  signal,
} from '@angular/core';
import { mdiDotsHorizontal } from '@mdi/js';

import { TranslatePipe } from '../../startup/translate-pipe';
import { close } from '../../ui/icons';
import { VnIcon } from '../../ui/vn-icon';
import { AttachmentTab, kindsAt } from './attachment-kinds';
import { VnClouds } from './clouds/vn-clouds';
import { VnKindTile } from './vn-kind-tile';

/** Tiles for choosing the kind of attachment. */
@Component({
  selector: 'vn-attachment-popup',
  imports: [TranslatePipe, VnClouds, VnIcon, VnKindTile],
  templateUrl: './vn-attachment-popup.html',
  styleUrls: ['./kind-tiles.scss', './vn-attachment-popup.scss'],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '(keydown.escape)': '$event.preventDefault(); closeAttach.emit(undefined)' },
})
export class VnAttachmentPopup {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly injector = inject(Injector);

  /** Emits the chosen kind, or `undefined` if the user closes the tiles. */
  readonly closeAttach = output<AttachmentTab | undefined>();

  protected readonly attachList = kindsAt();
  protected readonly more = { nameKey: 'INSIDE_PAGE.MESSAGES.MORE', icon: mdiDotsHorizontal } as const;
  protected readonly showsMore = signal(false);
  protected readonly cross = close;

  constructor() {
    this.focus('first');
  }

  /**
   * Turning forward focuses the first tile, turning back the last one: `turn(false)` ends up
   * looking for `.tiles > :last-child button`.
   */
  protected turn(toMore: boolean): void {
    this.showsMore.set(toMore);
    this.focus(toMore ? 'first' : 'last');
  }

  private focus(tile: 'first' | 'last'): void {
    // The injector is passed because `afterNextRender` throws outside an injection context, which
    // the constructor has but a later call of `turn` doesn't. If no button matches, the focus
    // stays where it is.
    afterNextRender(() => this.host.querySelector<HTMLElement>(`.tiles > :${tile}-child button`)?.focus(), {
      injector: this.injector,
    });
  }
}
