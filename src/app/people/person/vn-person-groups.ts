/*
 * Loads the groups a person has in one box and shows their names in a dialog. The request starts
 * in `ngOnInit`, and `groups` holds its state, from which the template picks the names, a sentence
 * for no groups, or the loading view.
 */
import { ChangeDetectionStrategy, Component, OnInit, inject, input, output } from '@angular/core';

import type { Group } from '../../../contract/groups';
import type { Member } from '../../../contract/people';
import { fullName } from '../../core/full-name';
import { Loading } from '../../core/loading';
import { TranslatePipe } from '../../startup/translate-pipe';
import { PeopleSrv } from '../../stores/people-srv';
import { VnDialog } from '../../ui/dialogs/vn-dialog';
import { VnLoading } from '../../ui/vn-loading';
import { VnGroupNames } from '../groups/vn-group-names';

/** Dialog with the groups of a box that a person belongs to. */
@Component({
  selector: 'vn-person-groups',
  imports: [TranslatePipe, VnDialog, VnGroupNames, VnLoading],
  template: `
    <vn-dialog
      closable
      [heading]="'INSIDE_PAGE.APPS.GROUPS' | translate"
      [about]="fullName(person())"
      (closed)="closed.emit($event)"
    >
      @if (groups.answer(); as groups) {
        @if (groups.length > 0) {
          <vn-group-names [groups]="groups" />
        } @else {
          <p>{{ 'MISC.IN_NO_GROUP' | translate }}</p>
        }
      } @else {
        <vn-loading [of]="groups" />
      }
    </vn-dialog>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnPersonGroups implements OnInit {
  private readonly peopleSrv = inject(PeopleSrv);

  readonly person = input.required<Member>();
  readonly contextId = input.required<number>();
  readonly closed = output<unknown>();

  /**
   * Until there is an answer, the template hands this object to `vn-loading`. An empty array is
   * truthy, so a person without groups gets the text `MISC.IN_NO_GROUP` and not the loading view.
   */
  protected readonly groups = new Loading<readonly Pick<Group, 'id' | 'name'>[]>().reloadAfterFailedChange();

  /**
   * Templates reach only members of the class, so the imported function needs a field.
   */
  protected readonly fullName = fullName;

  ngOnInit(): void {
    // Required inputs have no value yet in the constructor, and reading them there throws.
    void this.groups.ask(() => this.peopleSrv.getGroupsOf(this.person(), this.contextId()));
  }
}
