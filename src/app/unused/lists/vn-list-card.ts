import { NgComponentOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { RouterLink } from '@angular/router';

import { appAddress } from '../../core/app-address';
import { AppNamePipe } from '../../core/app-name-pipe';
import { BoxSyncService } from '../../core/box-sync-service';
import type { OpenBox } from '../../core/open-box';
import { TranslatePipe } from '../../startup/translate-pipe';
import { focusStays } from '../../ui/focus-beside';
import { ownName } from '../../ui/own-name';
import { AboutPipe } from '../../ui/text/about-pipe';
import { VnIcon } from '../../ui/vn-icon';
import { VnLoading } from '../../ui/vn-loading';
import { MAX_LINES } from './lines';
import { listCards } from './list-cards';

/**
 * Card with the first items of one kind that a box or the user has, and a link to all of them. `listCards` defines each
 * card by its tag name.
 */
@Component({
  selector: `
    vn-places-widget, vn-members-widget, vn-contexts-widget, vn-invitation-widget, vn-media-widget, vn-tasks-widget,
    vn-ridirer-widget, vn-events-widget
  `,
  imports: [AboutPipe, AppNamePipe, NgComponentOutlet, RouterLink, TranslatePipe, VnIcon, VnLoading],
  templateUrl: './vn-list-card.html',
  styleUrl: './vn-list-card.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnListCard {
  /** Read only once, since the page is created anew for each box. */
  private readonly openBox = inject(BoxSyncService).value()!.objid;

  /** Id of the box to show. By default the open one. */
  readonly id = input<OpenBox['objid']>();
  /**
   * For the card with people: "oxel" shows everybody who shares an Oxel with the user, otherwise only people of the
   * box.
   */
  readonly level = input<'oxel' | 'place'>();

  protected readonly card = listCards[ownName()];
  /**
   * Id of the box to show, or '' for everything that the user has. `undefined` hides the card, since it needs a box and
   * none is open.
   */
  protected readonly box = computed(() => {
    const { isOfUser, headingAbove } = this.card;
    const box = isOfUser || this.level() === 'oxel' ? '' : (this.id() ?? this.openBox);
    return box !== '' || isOfUser || headingAbove ? box : undefined;
  });
  protected readonly heading = computed(() =>
    this.box() === '' ? (this.card.headingAbove ?? this.card.heading) : this.card.heading,
  );
  protected readonly address = computed(() => appAddress(this.box() ?? '', this.card.app.uri));
  protected readonly lines = this.card.lines(this.box);
  /** Whether the list is known to be empty. Stays `true` while the list reloads. */
  protected readonly isEmpty = computed(
    () => this.lines.loading.answer() !== undefined && this.lines.count() === 0,
  );
  protected readonly places = Array(MAX_LINES);

  constructor() {
    focusStays(this.lines.shown);
  }
}
