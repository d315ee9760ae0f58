/*
 * Requests the people of one group when the dialog opens and shows them as soon as they arrive.
 * The request runs through `people`, from which the template reads either the answer or the state
 * of loading.
 */
import { ChangeDetectionStrategy, Component, OnInit, inject, input, output } from '@angular/core';
import { RouterLink } from '@angular/router';

import type { Group } from '../../../contract/groups';
import type { Member } from '../../../contract/people';
import { appAddress } from '../../core/app-address';
import { Loading } from '../../core/loading';
import { TranslatePipe } from '../../startup/translate-pipe';
import { PeopleSrv } from '../../stores/people-srv';
import { VnDialog } from '../../ui/dialogs/vn-dialog';
import { VnAllPeople } from '../../ui/vn-all-people';
import { VnLoading } from '../../ui/vn-loading';

/** Dialog with all people in a group. */
@Component({
  selector: 'vn-group-people',
  imports: [RouterLink, TranslatePipe, VnAllPeople, VnDialog, VnLoading],
  template: `
    <vn-dialog
      closable
      [heading]="'MISC.PEOPLE_IN_GROUP' | translate"
      [about]="group().name"
      (closed)="closed.emit($event)"
    >
      @if (people.answer(); as people) {
        <vn-all-people [people]="people" />
      } @else {
        <vn-loading [of]="people" />
      }
      <a class="vn-button quiet" [routerLink]="allPeople()">{{ 'MISC.GO_TO_PEOPLE' | translate }}</a>
    </vn-dialog>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnGroupPeople implements OnInit {
  private readonly peopleSrv = inject(PeopleSrv);

  readonly group = input.required<Group>();
  readonly contextId = input.required<number>();
  readonly closed = output<unknown>();

  /**
   * An empty array is truthy, so a group without people gets an empty list rather than the loading
   * view.
   */
  protected readonly people = new Loading<Member[]>().reloadAfterFailedChange();

  ngOnInit(): void {
    // Required inputs can't be read in the constructor yet, so the request starts here. It isn't
    // repeated if the inputs change later.
    void this.people.ask(() => this.peopleSrv.getPeopleByGroupId(this.group().id, this.contextId()));
  }

  protected allPeople() {
    // The address contains the box but not the group.
    return appAddress(this.contextId(), 'people');
  }
}
