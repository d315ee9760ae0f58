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
import { VnIcon } from '../../ui/vn-icon';
import { VnLoading } from '../../ui/vn-loading';
import { SHOWN } from './lines';
import { listCards } from './list-cards';

/** The first few of one kind that the open box holds or the user has, and the way to all of them. */
@Component({
  selector: `
    vn-places-widget, vn-members-widget, vn-contexts-widget, vn-invitation-widget, vn-media-widget, vn-tasks-widget,
    vn-ridirer-widget, vn-events-widget
  `,
  imports: [AppNamePipe, NgComponentOutlet, RouterLink, TranslatePipe, VnIcon, VnLoading],
  templateUrl: './vn-list-card.html',
  styleUrl: './vn-list-card.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnListCard {
  /** A page stands for one box as long as it lives. */
  private readonly openBox = inject(BoxSyncService).value()!.objid;

  /** Another box than the open one. */
  readonly id = input<OpenBox['objid']>();
  /** Of people: those of the box, or with "oxel" all whom the user shares any with. */
  readonly level = input<'oxel' | 'place'>();

  protected readonly card = listCards[ownName()];
  /** None where the card needs one: at the user's root no box is open. */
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
  /** Once that is known, it holds until something else is. */
  protected readonly isEmpty = computed(
    () => this.lines.loading.answer() !== undefined && this.lines.count() === 0,
  );
  protected readonly places = Array(SHOWN);

  constructor() {
    focusStays(this.lines.shown);
  }
}
