/*
 * Turns the current situation into a list of cards for a dashboard. The open box and the cluster
 * select a kind of page, the page selects actions and their order, and each action is looked up
 * among the cards built for this call. Starting a card broadcasts a request to create something,
 * opens an outside state or starts the support chat's tour.
 */
import { Injectable, inject } from '@angular/core';
import {
  mdiHexagonOutline,
  mdiLayersOutline,
  mdiPencilOutline,
  mdiSchoolOutline,
  mdiSignDirection,
  mdiStoreSearchOutline,
} from '@mdi/js';

import { CONTEXTS, MESSAGES, MY_OXELS } from '../../core/apps';
import { BoxSyncService } from '../../core/box-sync-service';
import { Broadcaster } from '../../core/broadcaster';
import type { AppCreateRequest } from '../../core/create-data';
import { hasCreatePermission } from '../../core/open-box';
import { LocalStorageSrv } from '../../session/local-storage-srv';
import { OutsideStates } from '../../session/outside-states';
import { SupportChat } from '../../session/support-chat';
import type { TextKey } from '../../startup/translations';

/** A card that starts an action, such as writing a message. */
export interface ActionCard {
  readonly title: TextKey;
  readonly icon: string;
  readonly start: () => void;
}

/**
 * A new action also needs an entry in `cards`, whose return type demands one for each action. It
 * shows up only on pages that list it in `actionsByPage`.
 */
type Action = 'tour' | 'academy' | 'courses' | 'oxel' | 'context' | 'message';

/** Actions for each kind of page, in the order of their cards. */
const actionsByPage = {
  academies: ['tour', 'academy', 'courses'],
  oxels: ['tour', 'oxel', 'message'],
  ownContext: ['tour', 'context', 'message'],
  context: ['tour', 'message'],
} as const satisfies Record<string, readonly Action[]>;

/** Provides the action cards of the dashboards. They depend on the brand, the open box and the user's rights. */
@Injectable({ providedIn: 'root' })
export class SummaryInfoService {
  private readonly broadcaster = inject(Broadcaster);
  private readonly localStorageSrv = inject(LocalStorageSrv);
  private readonly openBox = inject(BoxSyncService).value;
  private readonly outsideStates = inject(OutsideStates);
  private readonly supportChat = inject(SupportChat);

  /**
   * Builds new card objects on each call, so compare cards by content, not by identity.
   */
  getActionCards(): readonly ActionCard[] {
    const cards = this.cards();
    // Drops actions without a card, which only the tour can be. A page of kind `context` then has
    // just the message card left.
    return actionsByPage[this.place()].map((action) => cards[action]).filter((card) => card !== undefined);
  }

  private place(): keyof typeof actionsByPage {
    const box = this.openBox();
    // A box without a parent is treated like no open box at all: the cluster decides then, and the
    // right to create isn't asked for.
    if (box?.parentid) {
      return hasCreatePermission(box) ? 'ownContext' : 'context';
    }
    return this.localStorageSrv.cluster()?.shortname === 'kestrano' ? 'academies' : 'oxels';
  }

  private cards(): Record<Action, ActionCard | undefined> {
    // Read once, so that the check below and the card's `start` use the same tour, even if
    // `appTour` returns another one later.
    const tour = this.supportChat.appTour();
    return {
      tour: tour
        ? {
            title: 'PHRASE.LABEL_1050',
            icon: mdiSignDirection,
            start: () => this.supportChat.start(tour),
          }
        : undefined,
      academy: {
        title: 'PHRASE.LABEL_1049',
        icon: mdiSchoolOutline,
        // Differs from the request of the `oxel` card only in `isForced`.
        start: () => this.create({ appId: MY_OXELS, parent: '', isForced: true }),
      },
      courses: {
        title: 'PHRASE.LABEL_311',
        icon: mdiStoreSearchOutline,
        start: () => this.outsideStates.open('vontrelStoreCluster'),
      },
      oxel: {
        title: 'INSIDE_PAGE.APP_MYPLACES.CREATE_PANEL.TITLE',
        icon: mdiHexagonOutline,
        start: () => this.create({ appId: MY_OXELS, parent: '' }),
      },
      context: {
        title: 'PHRASE.LABEL_1007',
        icon: mdiLayersOutline,
        // Leaves out `parent`, unlike the two requests for `MY_OXELS`.
        start: () => this.create({ appId: CONTEXTS }),
      },
      message: {
        title: 'PHRASE.LABEL_1051',
        icon: mdiPencilOutline,
        start: () => this.create({ appId: MESSAGES }),
      },
    };
  }

  /**
   * Only announces the request: creating is up to whoever listens for `APP_CREATE`, and no result
   * comes back to the card.
   */
  private create(request: AppCreateRequest): void {
    this.broadcaster.broadcast('APP_CREATE', request);
  }
}
