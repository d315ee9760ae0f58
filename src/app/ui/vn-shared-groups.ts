import { ChangeDetectionStrategy, Component, OnInit, inject, input } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { filter } from 'rxjs';

import { ContentSynchronizer } from '../core/content-synchronizer';
import { sameId } from '../core/ids';
import { Loading } from '../core/loading';
import { GroupsAction, MessageService } from '../stores/message-service';
import { VnLoading } from './vn-loading';

/** Groups that a message or one of its attachments is shared with. */
@Component({
  selector: 'vn-shared-groups',
  imports: [VnLoading],
  template: `
    @if (groups.answer(); as answer) {
      <ul>
        @for (name of answer; track $index) {
          <li>{{ name }}</li>
        }
      </ul>
    } @else {
      <vn-loading [of]="groups" />
    }
  `,
  styleUrl: './vn-shared-groups.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnSharedGroups implements OnInit {
  private readonly messageService = inject(MessageService);

  readonly contentId = input.required<string | number>();
  /** Tells the service whether `contentId` is the id of a message, a note, an event or a task. */
  readonly action = input.required<GroupsAction>();

  protected readonly groups = new Loading<string[]>();

  constructor() {
    inject(ContentSynchronizer)
      .on('itemShared')
      .pipe(
        takeUntilDestroyed(),
        filter(({ id }) => sameId(id, this.contentId())),
      )
      .subscribe(() => this.ask());
  }

  ngOnInit(): void {
    this.ask();
  }

  private ask(): void {
    void this.groups.ask(() =>
      this.messageService.getContentSharedWithGroups(this.contentId(), this.action()),
    );
  }
}
