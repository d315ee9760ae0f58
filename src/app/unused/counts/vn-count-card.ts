import {
  ChangeDetectionStrategy,
  Component,
  computed,
  effect,
  inject,
  input,
  signal,
  untracked,
} from '@angular/core';
import { outputFromObservable } from '@angular/core/rxjs-interop';
import { mdiAlertOutline, mdiInformationOutline } from '@mdi/js';
import { Subject } from 'rxjs';

import { BoxSyncService } from '../../core/box-sync-service';
import type { OpenBox } from '../../core/open-box';
import { OutsideStates } from '../../session/outside-states';
import { TranslatePipe } from '../../startup/translate-pipe';
import { ownName } from '../../ui/own-name';
import { AboutPipe } from '../../ui/text/about-pipe';
import { VnIcon } from '../../ui/vn-icon';
import { firstCharacters } from '../lists/cut';
import { CardFigure, countCards } from './count-cards';
import { SharedSources } from './shared-sources';
import type { Source, SourceName } from './sources';
import { VnCount } from './vn-count';

/**
 * Card with counts, for example of the people in a box or of the user's Oxels. `countCards` defines the card for each
 * tag name.
 */
@Component({
  selector: `vn-context-count, vn-contexts-sub-count, vn-invitation-count, vn-organization-count, vn-people-count,
    vn-place-context-count, vn-place-group-count, vn-place-owner-detail, vn-place-storage-count, vn-storage-count`,
  imports: [AboutPipe, TranslatePipe, VnCount, VnIcon],
  templateUrl: './vn-count-card.html',
  styleUrl: './vn-count-card.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnCountCard {
  private readonly openBox = inject(BoxSyncService).value;
  private readonly sharedSources = inject(SharedSources);
  private readonly outsideStates = inject(OutsideStates);

  /** Id of the box to show. By default the open one. */
  readonly id = input<number>();
  /**
   * Only for the card about groups: 1 (the default) shows the number of active groups beside the total, 0 only the
   * total.
   */
  readonly level = input<0 | 1>();
  /** Whether the user owns the box. Only needed for a box that isn't open. */
  readonly placeOwner = input<boolean>();
  protected readonly infoWanted = new Subject<{ id: OpenBox['objid'] }>();
  /** Emitted when the user asks for information about the box. The button is only shown if the parent listens. */
  readonly viewInfo = outputFromObservable(this.infoWanted);

  protected readonly card = countCards[ownName()];
  private readonly objid = computed(() => this.id() ?? this.openBox()?.objid ?? '');
  private readonly box = computed(() => (this.card.isOfBox ? Number(this.objid()) : 0));
  /** Whether the card is visible. A card about a box is hidden if there is none, as on the user's own dashboard. */
  protected readonly isThere = computed(() => !this.card.isOfBox || this.box() > 0);
  private readonly isOwner = computed(() => {
    const open = this.openBox();
    return this.placeOwner() ?? (open?.objid === this.objid() && open?.isOwner);
  });
  private readonly figures = computed(() =>
    !this.isThere() || (this.card.remarkForOthers && !this.isOwner())
      ? []
      : this.card.figures.filter(({ fromLevel = 0 }) => fromLevel <= (this.level() ?? 1)),
  );
  private readonly sources = signal<Partial<Record<SourceName, Source>>>({});

  protected readonly remark = computed(() =>
    this.figures().length === 0
      ? this.card.remarkForOthers
      : this.sources()[this.figures()[0].source]?.remark?.(),
  );
  protected readonly counts = computed(() =>
    this.remark() && !this.remark()?.warning ? [] : this.figures().map((figure) => this.countOf(figure)),
  );
  protected readonly icons = { information: mdiInformationOutline, warning: mdiAlertOutline };

  constructor() {
    effect((onCleanup) => {
      const box = this.box();
      const names = new Set(this.figures().map(({ source }) => source));
      untracked(() => {
        const shown = [...names].map((name) => [name, this.sharedSources.show(name, box, onCleanup)]);
        this.sources.set(Object.fromEntries(shown));
      });
    });
  }

  protected tell(): void {
    this.infoWanted.next({ id: this.objid() });
  }

  protected openSettings(): void {
    this.outsideStates.open('settings.organizations');
  }

  private countOf({ source, name, labels: [one, other], address, length = Infinity }: CardFigure) {
    const { figures, loading } = this.sources()[source] ?? {};
    const value = figures?.()?.[name];
    const text = typeof value === 'string' ? value : undefined;
    return {
      label: value === 1 ? one : other,
      value: text ? firstCharacters(text, length) : value,
      // The full text as a tooltip, since the card may cut it off.
      title: text,
      loading,
      address: address?.(this.box()),
    };
  }
}
