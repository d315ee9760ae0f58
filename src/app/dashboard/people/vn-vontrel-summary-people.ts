/*
 * Shows the first people of one box, or of all Oxels while `box` is ''. The list is created with
 * the component but loaded only once its input is set.
 */
import { ChangeDetectionStrategy, Component, OnInit, computed, input } from '@angular/core';
import { RouterLink } from '@angular/router';

import { appAddress } from '../../core/app-address';
import type { OpenBox } from '../../core/open-box';
import { TranslatePipe } from '../../startup/translate-pipe';
import { VnLoading } from '../../ui/vn-loading';
import { VnPeople } from '../../ui/vn-people';
import { FIRST_PEOPLE, firstPeople } from './first-people';

/** The first people of a box, or of all the user's Oxels, with their total number. */
@Component({
  selector: 'vn-vontrel-summary-people',
  imports: [RouterLink, TranslatePipe, VnLoading, VnPeople],
  templateUrl: './vn-vontrel-summary-people.html',
  styleUrl: './vn-vontrel-summary-people.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnVontrelSummaryPeople implements OnInit {
  readonly box = input<OpenBox['objid']>('');

  /**
   * Created in a field because `firstPeople` calls `inject`, which works only during construction.
   */
  protected readonly list = firstPeople(this.box);
  protected readonly address = computed(() => appAddress(this.box(), 'people'));
  protected readonly places = Array(FIRST_PEOPLE.perPage);

  /**
   * Before this hook `box` still has its default '', so an earlier start would ask for the people
   * of all Oxels.
   */
  ngOnInit(): void {
    void this.list.restart();
  }
}
