import { ChangeDetectionStrategy, Component, OnInit, inject, input } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { filter } from 'rxjs';

import { ContentSynchronizer } from '../core/content-synchronizer';
import { sameId } from '../core/ids';
import { Loading } from '../core/loading';
import { StaleCheck } from '../core/stale-check';
import { GroupsAction, MessageService } from '../stores/message-service';
import { ToasterService } from './toaster-service';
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
  private readonly staleCheck = inject(StaleCheck);
  private readonly toasterService = inject(ToasterService);

  readonly contentId = input.required<string | number>();
  /** Tells the service whether `contentId` is the id of a message, a note, an event or a task. */
  readonly action = input.required<GroupsAction>();

  /** Whether the message or attachment has been deleted. Called if the service refuses to tell its groups. */
  readonly isGone = input(async () => false);

  protected readonly groups = new Loading<string[]>();

  constructor() {
    inject(ContentSynchronizer)
      .on('itemShared')
      .pipe(
        takeUntilDestroyed(),
        filter(({ id }) => sameId(id, this.contentId())),
      )
      .subscribe(() => void this.ask());
  }

  ngOnInit(): void {
    void this.ask();
  }

  private async ask(): Promise<void> {
    const load = () => this.messageService.getContentSharedWithGroups(this.contentId(), this.action());
    await this.groups.ask(() => this.staleCheck.open(load, this.isGone()));
    const failure = this.groups.failure();
    if (failure?.isGone) {
      // The card disappears with everything in it, so tell the reason outside of it.
      this.toasterService.error(failure.error);
    }
  }
}
