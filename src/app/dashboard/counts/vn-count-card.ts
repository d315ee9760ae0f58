/*
 * Shows the figures of a card that is chosen by the tag name of its element. The inputs and the
 * open box decide which box and which figures count, and an effect then gets the sources of these
 * figures from SharedSources, so that cards with the same source need not ask twice. The
 * template's counts and remark are computed from those sources and follow them as answers arrive.
 */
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
import { sameId } from '../../core/ids';
import type { OpenBox } from '../../core/open-box';
import { StateRouter } from '../../session/state-router';
import { TranslatePipe } from '../../startup/translate-pipe';
import { ownName } from '../../ui/own-name';
import { VnIcon } from '../../ui/vn-icon';
import { firstOf } from '../lists/cut';
import { CardFigure, countCards } from './count-cards';
import { SharedSources } from './shared-sources';
import type { Source, SourceName } from './sources';
import { VnCount } from './vn-count';

/** How many there are of something, in a box or in all that is the user's. */
@Component({
  selector: `vn-context-count, vn-contexts-sub-count, vn-invitation-count, vn-organization-count, vn-people-count,
    vn-place-context-count, vn-place-group-count, vn-place-owner-detail, vn-place-storage-count, vn-storage-count`,
  imports: [TranslatePipe, VnCount, VnIcon],
  templateUrl: './vn-count-card.html',
  styleUrl: './vn-count-card.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnCountCard {
  private readonly openBox = inject(BoxSyncService).value;
  private readonly sharedSources = inject(SharedSources);
  private readonly stateRouter = inject(StateRouter);

  /** The open box, unless another one is given. */
  readonly id = input<number>();
  /** With 0 only how many groups there are, without how many of them are active. */
  readonly level = input<0 | 1>();
  /** Whether the user owns the box. Of the open one that is known. */
  readonly placeOwner = input<boolean>();
  protected readonly infoWanted = new Subject<{ id: OpenBox['objid'] }>();
  /** More is wanted about the box. It is offered where somebody listens. */
  readonly viewInfo = outputFromObservable(this.infoWanted);

  /**
   * Every tag name in the selector needs an entry in `countCards`, since the signals below read
   * the card without checking it.
   */
  protected readonly card = countCards[ownName()];
  /**
   * An id of 0 counts as given and doesn't fall back to the open box.
   */
  private readonly objid = computed(() => this.id() ?? this.openBox()?.objid ?? '');
  private readonly box = computed(() => (this.card.isOfBox ? Number(this.objid()) : 0));
  /** At the user's root no box is open. */
  protected readonly isThere = computed(() => !this.card.isOfBox || this.box() > 0);
  /**
   * A given `placeOwner` wins, even false. Without it, a box other than the open one counts as not
   * owned.
   */
  private readonly isOwner = computed(() => {
    const open = this.openBox();
    return this.placeOwner() ?? (sameId(open?.objid, this.objid()) && open?.isOwner);
  });
  /**
   * Without a level, 1 applies. Level 0 drops a figure with `fromLevel` 1 and keeps those that
   * have none.
   */
  private readonly figures = computed(() =>
    !this.isThere() || (this.card.remarkForOthers && !this.isOwner())
      ? []
      : this.card.figures.filter(({ fromLevel = 0 }) => fromLevel <= (this.level() ?? 1)),
  );
  /**
   * Empty until the effect has run, so readers must cope with a source that isn't there yet.
   */
  private readonly sources = signal<Partial<Record<SourceName, Source>>>({});

  /**
   * The source of the first figure speaks for the whole card.
   */
  protected readonly remark = computed(() =>
    this.figures().length === 0
      ? this.card.remarkForOthers
      : this.sources()[this.figures()[0].source]?.remark?.(),
  );
  /**
   * A remark without a warning takes the place of the figures. With one, as for a full quota, they
   * stay.
   */
  protected readonly counts = computed(() =>
    this.remark() && !this.remark()?.warning ? [] : this.figures().map((figure) => this.countOf(figure)),
  );
  protected readonly icons = { information: mdiInformationOutline, warning: mdiAlertOutline };

  constructor() {
    // Runs again when the box or the figures change. What was registered with `onCleanup` is run
    // before that and when the card goes, which lets go of the old sources.
    effect((onCleanup) => {
      const box = this.box();
      const names = new Set(this.figures().map(({ source }) => source));
      // Signals read while a source starts must not become triggers of this effect.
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
    void this.stateRouter.openOutside('settings.organizations');
  }

  /**
   * Only the number 1 gets the first label. A text, or a value not known yet, gets the other.
   */
  private countOf({ source, name, labels: [one, other], address, length = Infinity }: CardFigure) {
    const { figures, loading } = this.sources()[source] ?? {};
    const value = figures?.()?.[name];
    const text = typeof value === 'string' ? value : undefined;
    return {
      label: value === 1 ? one : other,
      value: text ? firstOf(text, length) : value,
      // It may not fit.
      title: text,
      loading,
      address: address?.(this.box()),
    };
  }
}
