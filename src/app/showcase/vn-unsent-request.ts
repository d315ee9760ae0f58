/*
 * Shows a button for one request, and below it the failure or the response as JSON. A click asks
 * for confirmation if the request is a change, then runs it through a Loading object, from which
 * the template reads progress, failure and answer.
 */
import { JsonPipe } from '@angular/common';
import {
  ChangeDetectionStrategy,
  Component,
  Injector,
  inject,
  input,
  runInInjectionContext,
} from '@angular/core';

import { Loading } from '../core/loading';
import { DialogBoxService } from '../ui/dialogs/dialog-box-service';
import { VnLoading } from '../ui/vn-loading';
import type { UnsentRequest } from './requests';

/** Button that sends a request of the showcase, and displays the response. */
@Component({
  selector: 'vn-unsent-request',
  imports: [JsonPipe, VnLoading],
  template: `
    <button
      type="button"
      class="vn-button"
      [attr.aria-busy]="answer.underWay()"
      [attr.aria-haspopup]="request().isChange ? 'dialog' : null"
      (click)="send()"
    >
      <code>{{ request().name }}</code>
    </button>
    @if (answer.failure()) {
      <vn-loading [of]="answer" />
    } @else if (answer.answer() !== undefined) {
      <span role="status" class="vn-unseen">Answered</span>
      <pre role="region" tabindex="0" [attr.aria-label]="'Answer to ' + request().name">{{
        answer.answer() | json
      }}</pre>
    }
  `,
  styleUrls: ['./button.scss', './vn-unsent-request.scss'],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '[class.answered]': 'answer.answer() !== undefined || answer.failure()' },
})
export class VnUnsentRequest {
  private readonly dialogBoxService = inject(DialogBoxService);
  private readonly injector = inject(Injector);

  readonly request = input.required<UnsentRequest>();

  /**
   * An answer of undefined counts as none and displays nothing, while null is displayed as "null".
   */
  protected readonly answer = new Loading<unknown>();

  protected async send(): Promise<void> {
    const { name, send, isChange } = this.request();
    if (isChange) {
      const answer = await this.dialogBoxService.showGenericDialog({
        title: `Send ${name}?`,
        message: 'It changes what the service keeps.',
        okLabel: 'Send',
        cancelLabel: 'Cancel',
      });
      // Cancelling returns before the Loading object is touched, so an earlier answer stays on
      // display.
      if (!answer) {
        return;
      }
    }
    // A click handler has no injection context, but send may call inject. The context lasts only
    // for the synchronous part of send, so it has to inject before its first await.
    await this.answer.ask(async () => runInInjectionContext(this.injector, send));
  }
}
