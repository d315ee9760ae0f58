import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { mdiRotate3d } from '@mdi/js';

import type { Certificate } from '../../../../contract/training';
import { Broadcaster } from '../../../core/broadcaster';
import { TranslatePipe } from '../../../startup/translate-pipe';
import { noticedSending } from '../../../ui/dialogs/noticed-sending';
import { VnIcon } from '../../../ui/vn-icon';
import { OpenTrainingIds } from '../../open-training-ids';
import { VnForgeviewerService } from './vn-forgeviewer-service';

/** Button that opens the 3D model made from a document's file. */
@Component({
  selector: 'vn-foregeviewer',
  imports: [TranslatePipe, VnIcon],
  template: `
    @let name = 'MISC.MODEL' | translate;
    <button
      type="button"
      class="vn-icon-button"
      [title]="name"
      [attr.aria-label]="name + ': ' + about()"
      (click)="view3D()"
    >
      <vn-icon [path]="icon" />
    </button>
  `,
  styles: `
    :host {
      display: flex;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnForegeviewer {
  private readonly broadcaster = inject(Broadcaster);
  private readonly appIds = inject(OpenTrainingIds);
  private readonly vnForgeviewerService = inject(VnForgeviewerService);
  private readonly asking = noticedSending();

  readonly document = input.required<Certificate>();
  /** Owner and type of the document, for the accessible name of the button. */
  readonly about = input.required<string>();

  protected readonly icon = mdiRotate3d;

  /**
   * Requests a new token each time: the page may stay open longer than a token is valid, and the viewer expects a fresh
   * one.
   */
  protected async view3D(): Promise<void> {
    const { id, forge_urn } = this.document();
    await this.asking.run(async (abortSignal) => {
      const { token } = await this.vnForgeviewerService.getForgeToken();
      if (!abortSignal.aborted) {
        this.broadcaster.broadcast('TOGGLE_IMAGE_DISPLAY', {
          type: 'forge-viewer',
          objid: this.appIds.context_id,
          id,
          forge_token: token,
          forge_urn,
        });
      }
    });
  }
}
