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
import { VnEmpty } from '../../ui/lists/vn-empty';
import { VnNothingFound } from '../../ui/lists/vn-nothing-found';
import { VnPlaceList } from '../../ui/lists/vn-place-list';
import { VnSearchField } from '../../ui/search/vn-search-field';
import { VnAvatar } from '../../ui/vn-avatar';
import { VnIcon } from '../../ui/vn-icon';
import { VnLoading } from '../../ui/vn-loading';
import { Exploration } from './exploration';
import { ExplorerDoor } from './explorer-door';
import { VnNavigationPreview } from './vn-navigation-preview';

/** Looks around among Oxels and contexts without leaving the page in use. */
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
    VnNothingFound,
    VnPlaceList,
    VnSearchField,
  ],
  providers: [Exploration],
  templateUrl: './vn-explorer.html',
  styleUrl: './vn-explorer.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '[class.previewing]': 'exploration.isPreviewing()' },
})
export class VnExplorer {
  private readonly broadcaster = inject(Broadcaster);
  private readonly door = inject(ExplorerDoor);
  private readonly stateRouter = inject(StateRouter);
  private readonly places = viewChild.required<ElementRef<HTMLElement>>('places');

  protected readonly exploration = inject(Exploration);
  /** The tours of the client point to them. */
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
      // Opened while the page still loads, it begins at the Oxels, and once more where the user is.
      isBoxKnown();
      if (this.door.isOpen()) {
        untracked(() => this.exploration.start());
      }
    });
    // The control that was just used may be gone with the step that it led to.
    afterEveryRender(() => {
      if (this.door.isOpen() && document.activeElement === document.body) {
        const places = this.places().nativeElement;
        places.focus();
        // A preview may stand in the place of the list.
        if (document.activeElement !== places) {
          places.closest<HTMLElement>('[role=dialog]')?.focus();
        }
      }
    });
  }

  protected close(): void {
    this.door.close();
  }

  protected goHome(): void {
    if (this.exploration.box()) {
      this.exploration.startOver();
    } else {
      this.close();
      void this.stateRouter.go('vontrelApp', {});
    }
  }

  protected clearSearch(): void {
    this.exploration.text.set('');
    this.exploration.search();
  }

  protected create(): void {
    const parent = this.exploration.box()?.id ?? '';
    this.close();
    this.broadcaster.broadcast('APP_CREATE', { appId: parent ? CONTEXTS : MY_OXELS, parent });
  }
}
