import { UpperCasePipe } from '@angular/common';
import {
  ChangeDetectionStrategy,
  Component,
  OnInit,
  computed,
  inject,
  input,
  output,
  viewChild,
} from '@angular/core';
import { mdiArrowLeft } from '@mdi/js';

import { TranslatePipe } from '../../startup/translate-pipe';
import { AnyBox, BoxLevels, ListedBox, isBox } from '../../stores/box-levels';
import { VnDrawer } from '../../ui/dialogs/vn-drawer';
import { VnPlaceList } from '../../ui/lists/vn-place-list';
import { VnSearchField } from '../../ui/search/vn-search-field';
import { CapitalPipe } from '../../ui/text/capital-pipe';
import { VnAvatar } from '../../ui/vn-avatar';
import { VnIcon } from '../../ui/vn-icon';
import { Recipients, Step } from './recipients';

const CONTEXTS_PER_PAGE = 30;
const SHORTEST_SEARCH = 1;

/** Drawer for choosing where the message is written: an Oxel first, then a context in it. */
@Component({
  selector: 'vn-sidebar-selection',
  imports: [
    CapitalPipe,
    TranslatePipe,
    UpperCasePipe,
    VnAvatar,
    VnDrawer,
    VnIcon,
    VnPlaceList,
    VnSearchField,
  ],
  templateUrl: './vn-sidebar-selection.html',
  styleUrl: './vn-sidebar-selection.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnSidebarSelection implements OnInit {
  private readonly recipients = inject(Recipients);

  /**
   * `context` starts with the contexts of the chosen Oxel, `oxel` with the list of Oxels. `group` doesn't occur, since
   * groups have a drawer of their own.
   */
  readonly type = input.required<Step>();
  readonly closeSidebar = output();

  private readonly drawer = viewChild.required(VnDrawer);

  protected readonly levels = new BoxLevels(CONTEXTS_PER_PAGE, SHORTEST_SEARCH);
  /** Whether the Oxel that the user has selected is in the list. A search may have hidden it. */
  protected readonly isMarked = computed(() => {
    const oxel = this.levels.oxel();
    return oxel !== undefined && this.levels.rows().some(isBox(oxel));
  });
  protected readonly back = mdiArrowLeft;

  ngOnInit(): void {
    const { oxel } = this.recipients.destination();
    this.levels.oxel.set(oxel);
    this.levels.show(this.type() === 'context' && oxel ? [oxel] : []);
  }

  protected tap(row: ListedBox): void {
    if (row.placetype === 'place') {
      this.levels.oxel.set(row);
    } else {
      this.show([...this.levels.path(), row]);
    }
  }

  protected next(): void {
    this.show([this.levels.oxel()!]);
  }

  protected goUp(): void {
    this.levels.goUp();
    this.drawer().focus();
  }

  protected select(): void {
    const [oxel, ...contexts] = this.levels.path();
    this.recipients.moveTo({ oxel, context: contexts.at(-1) });
    this.closeSidebar.emit();
  }

  private show(path: readonly AnyBox[]): void {
    this.levels.show(path);
    this.drawer().focus();
  }
}
