import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  afterEveryRender,
  computed,
  effect,
  inject,
  untracked,
  viewChild,
} from '@angular/core';
import { RouterLink } from '@angular/router';
import {
  mdiArrowUp,
  mdiClose,
  mdiEyeOutline,
  mdiHexagonMultipleOutline,
  mdiHexagonOutline,
  mdiLayersOutline,
  mdiPlus,
} from '@mdi/js';

import { CONTEXTS, MY_OXELS } from '../../core/apps';
import { BoxSyncService } from '../../core/box-sync-service';
import { Broadcaster } from '../../core/broadcaster';
import { AddressPipe } from '../../session/address-pipe';
import { StateRouter } from '../../session/state-router';
import { TranslatePipe } from '../../startup/translate-pipe';
import { Translations } from '../../startup/translations';
import { VnEmpty } from '../../ui/lists/vn-empty';
import { VnPlaceList } from '../../ui/lists/vn-place-list';
import { say } from '../../ui/say';
import { VnSearchField } from '../../ui/search/vn-search-field';
import { VnAvatar } from '../../ui/vn-avatar';
import { VnIcon } from '../../ui/vn-icon';
import { VnLoading } from '../../ui/vn-loading';
import { Exploration } from './exploration';
import { ExplorerDoor } from './explorer-door';
import { VnNavigationPreview } from './vn-navigation-preview';

/** Browses Oxels and contexts without leaving the current page. */
@Component({
  selector: 'vn-explorer',
  imports: [
    AddressPipe,
    RouterLink,
    TranslatePipe,
    VnAvatar,
    VnEmpty,
    VnIcon,
    VnLoading,
    VnNavigationPreview,
    VnPlaceList,
    VnSearchField,
  ],
  providers: [Exploration],
  templateUrl: './vn-explorer.html',
  styleUrl: './vn-explorer.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: {
    '[class.previewing]': 'exploration.isPreviewing()',
    '(document:visibilitychange)': 'lookAgain()',
    '(window:focus)': 'lookAgain()',
  },
})
export class VnExplorer {
  private readonly broadcaster = inject(Broadcaster);
  private readonly door = inject(ExplorerDoor);
  private readonly stateRouter = inject(StateRouter);
  private readonly translations = inject(Translations);
  private readonly places = viewChild.required<ElementRef<HTMLElement>>('places');

  protected readonly exploration = inject(Exploration);
  /** CSS classes by which guided tours find the rows. */
  protected readonly rowClasses = {
    place: 'intercom-sidebar-oxel-list vn-intercom-step-click-sidebar-oxel-list',
    context: 'intercom-sidebar-context-list vn-intercom-step-sidebar-highlight-context-list',
  };
  protected readonly icons = {
    add: mdiPlus,
    close: mdiClose,
    context: mdiLayersOutline,
    home: mdiHexagonMultipleOutline,
    oxel: mdiHexagonOutline,
    preview: mdiEyeOutline,
    up: mdiArrowUp,
  };

  constructor() {
    const box = inject(BoxSyncService).value;
    const isBoxKnown = computed(() => box() !== undefined);
    effect(() => {
      // Run this effect again once the open box is known. If the panel was opened while the page was loading, the
      // explorer has started with the list of Oxels.
      isBoxKnown();
      if (this.door.isOpen()) {
        untracked(() => this.exploration.start());
      }
    });
    // Going to another box may remove the focused control. Move the focus to the list.
    afterEveryRender(() => {
      if (this.door.isOpen() && document.activeElement === document.body) {
        const places = this.places().nativeElement;
        places.focus();
        // On a narrow screen, a preview may hide the list, which then can't take the focus. Focus the panel instead.
        if (document.activeElement !== places) {
          places.closest<HTMLElement>('[role=dialog]')?.focus();
        }
      }
    });
  }

  /** Called when the user returns to this window, perhaps after a while. */
  protected lookAgain(): void {
    if (this.door.isOpen() && !document.hidden) {
      this.exploration.renew();
    }
  }

  protected close(): void {
    this.door.close();
  }

  /** The button keeps the focus, so screen readers are told what is shown now. */
  protected goUp(): void {
    this.exploration.goUp();
    const box = this.exploration.box();
    if (box) {
      say(box.name);
    }
  }

  protected goHome(): void {
    if (this.exploration.box()) {
      this.exploration.startOver();
      say(this.translations.get('PHRASE.LABEL_1029'));
    } else {
      this.close();
      void this.stateRouter.go('vontrelApp', {});
    }
  }

  protected create(): void {
    const parent = this.exploration.box()?.id ?? '';
    this.close();
    this.broadcaster.broadcast('APP_CREATE', { appId: parent ? CONTEXTS : MY_OXELS, parent });
  }
}
