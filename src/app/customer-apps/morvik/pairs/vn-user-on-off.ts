/*
 * Loads the work of one operator on one day and offers it in two tabs, combined into pairs or as
 * original records. Both tabs derive from the single answer in `work`, so switching between them
 * sends no request from here. The first request starts in `ngOnInit`, when the inputs are
 * available, and a change of jobs triggers another. The look-up for validating a pair shares `ask`
 * with the initial load but leaves `work` untouched.
 */
import {
  ChangeDetectionStrategy,
  Component,
  OnInit,
  computed,
  inject,
  input,
  output,
  signal,
} from '@angular/core';

import type { MorvikOnOffWork, MorvikUserHours } from '../../../../contract/morvik';
import { formatDay, readTime } from '../../../core/dates';
import { Loading } from '../../../core/loading';
import { Translations } from '../../../startup/translations';
import { VnDialog } from '../../../ui/dialogs/vn-dialog';
import { HeldList } from '../../../ui/table/held-list';
import { numbered } from '../../../ui/table/numbered';
import { VnTabs } from '../../../ui/vn-tabs';
import { onJobsChanged } from '../morvik-events';
import type { MorvikSrv } from '../morvik-srv';
import { hoursHeading } from '../hours-heading';
import { groupsOf } from './on-off-row';
import type { OnOffLookup } from './pair-validation';
import { VnOnOffPairs } from './vn-on-off-pairs';
import { VnOnOffRecords } from './vn-on-off-records';

/**
 * `as const` keeps the ids as literal types, so `chosen` accepts only the id of an existing tab.
 */
const TABS = [
  { id: 'on-off-pairs', title: 'MORVIK.COMPUTED' },
  { id: 'on-off-records', title: 'MORVIK.ORIGINAL' },
] as const;

/** Dialog that shows when an operator started and ended work on a day, by station. */
@Component({
  selector: 'vn-user-on-off',
  imports: [VnDialog, VnOnOffPairs, VnOnOffRecords, VnTabs],
  template: `
    <vn-dialog closable large [heading]="heading()" [about]="date()" (closed)="closed.emit($event)">
      <vn-tabs [label]="heading()" [tabs]="tabs()" [shown]="shown()" (shownChange)="chosen.set($event.id)" />
      @for (tab of tabs(); track tab.id) {
        <section
          role="tabpanel"
          tabindex="0"
          [id]="'vn-panel-' + tab.id"
          [attr.aria-labelledby]="'vn-tab-' + tab.id"
          [hidden]="tab !== shown()"
        >
          @if (tab !== shown()) {
            <!-- Leave the hidden tab empty. Its data is loaded together with that of the selected tab. -->
          } @else if (tab.id === 'on-off-pairs') {
            <vn-on-off-pairs [label]="tab.name" [groups]="groups" [morvik]="morvik()" [lookUp]="lookUp" />
          } @else {
            <vn-on-off-records [label]="tab.name" [kinds]="kinds" />
          }
        </section>
      }
    </vn-dialog>
  `,
  styleUrl: './vn-user-on-off.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnUserOnOff implements OnInit {
  private readonly translations = inject(Translations);

  readonly user = input.required<MorvikUserHours>();
  readonly day = input.required<string>();
  /** Sends requests for the box in which the dialog was opened. */
  readonly morvik = input.required<MorvikSrv>();
  readonly closed = output<unknown>();

  protected readonly work = new Loading<readonly MorvikOnOffWork[]>().reloadAfterFailedChange();
  protected readonly groups = new HeldList(
    this.work,
    computed(() => groupsOf(this.work.answer() ?? [])),
  );
  /**
   * The work is numbered to give it the ids from which the table of records builds its row ids.
   */
  protected readonly kinds = new HeldList(
    this.work,
    computed(() => numbered(this.work.answer())),
  );
  /**
   * Receives the signal itself, not its value, because a required input can't be read yet at this
   * point.
   */
  protected readonly heading = hoursHeading(this.user);
  protected readonly date = computed(() => formatDay(readTime(this.day()), this.translations.lang()));
  /**
   * Computed from the translations, so a change of language replaces these objects while `chosen`,
   * which holds just an id, keeps the selection.
   */
  protected readonly tabs = computed(() =>
    TABS.map(({ id, title }) => ({ id, name: this.translations.get(title) })),
  );
  protected readonly chosen = signal<(typeof TABS)[number]['id']>('on-off-pairs');
  /**
   * Picks the object out of `tabs` itself, since the template compares tabs by identity. The
   * assertion holds because `chosen` can contain only ids from `TABS`, and `tabs` includes all of
   * these.
   */
  protected readonly shown = computed(() => this.tabs().find(({ id }) => id === this.chosen())!);

  /**
   * Asks through the service it is given and returns fresh groups, without replacing the ones on
   * display.
   */
  protected readonly lookUp: OnOffLookup = async (morvik) => groupsOf(await this.ask(morvik));

  constructor() {
    // Both tables follow, as each is computed from the answer in `work`.
    onJobsChanged(() => this.work.retry());
  }

  ngOnInit(): void {
    // Can't move to the constructor: `user`, `day` and `morvik` are required inputs, and reading
    // them before they are set throws.
    void this.work.ask(() => this.ask(this.morvik()));
  }

  private ask(morvik: MorvikSrv): Promise<MorvikOnOffWork[]> {
    return morvik.getExtraUserHoursInfo(this.user().uId, this.day(), 'alarm');
  }
}
