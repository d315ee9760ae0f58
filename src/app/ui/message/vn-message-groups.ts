/*
 * Loads the groups that one message was shared with and lists their names. The request starts when
 * the component is initialised, and the template shows `vn-loading` until `groups` has an answer.
 * An empty array counts as an answer too, so it gives an empty list.
 */
import { ChangeDetectionStrategy, Component, OnInit, inject, input } from '@angular/core';

import type { SharedGroup } from '../../../contract/groups';
import { Loading } from '../../core/loading';
import { MessageService } from '../../stores/message-service';
import { VnLoading } from '../vn-loading';

/** The groups that a message was sent to. */
@Component({
  selector: 'vn-message-groups',
  imports: [VnLoading],
  template: `
    @if (groups.answer(); as answer) {
      <ul>
        @for (group of answer; track group.id) {
          <li class="vn-intercom-step-read-message-groups">{{ group.name }}</li>
        }
      </ul>
    } @else {
      <vn-loading [of]="groups" />
    }
  `,
  styleUrl: './vn-message-groups.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnMessageGroups implements OnInit {
  private readonly messageService = inject(MessageService);

  readonly messageId = input.required<string>();

  protected readonly groups = new Loading<SharedGroup[]>();

  /**
   * Required inputs can't be read in the constructor yet, so the request waits for this hook,
   * which runs once: a later change of `messageId` doesn't start another.
   */
  ngOnInit(): void {
    void this.groups.ask(() => this.messageService.getSharedWithGroups(this.messageId()));
  }
}
