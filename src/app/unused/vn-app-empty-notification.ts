import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { RouterLink } from '@angular/router';

import { appAddress } from '../core/app-address';
import { AppId, CONTEXTS, appWith } from '../core/apps';
import { BoxSyncService } from '../core/box-sync-service';
import { Broadcaster } from '../core/broadcaster';
import { CreationId, creationWith } from '../core/creations';
import { mayCreate, rootBox } from '../core/open-box';
import { TranslatePipe } from '../startup/translate-pipe';
import { VnEmpty } from '../ui/lists/vn-empty';

/** Id of an app in which something can be created. */
type Creating = AppId & CreationId;

/**
 * Placeholder for an app without content in the open box, with a link to the dashboard of the box and a button that
 * creates the first item.
 */
@Component({
  selector: 'vn-app-empty-notification',
  imports: [RouterLink, TranslatePipe, VnEmpty],
  template: `
    <vn-empty [icon]="app().icon" [heading]="messageTitle()" [text]="message()">
      <div class="ways">
        <a class="vn-button quiet" [routerLink]="home()">{{ 'PHRASE.LABEL_176' | translate }}</a>
        @if (mayCreate()) {
          <button type="button" class="vn-button" (click)="create()">
            {{ creation().createTooltip | translate }}
          </button>
        }
      </div>
    </vn-empty>
  `,
  styles: `
    .ways {
      display: flex;
      flex-wrap: wrap;
      justify-content: center;
      gap: 0.5rem;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnAppEmptyNotification {
  private readonly broadcaster = inject(Broadcaster);
  private readonly openBox = inject(BoxSyncService).value;

  readonly messageTitle = input.required<string>();
  readonly message = input<string>();
  /** Id of the empty app. Also accepts a string, as in appId="6". */
  readonly appId = input(CONTEXTS, { transform: (id: Creating | `${Creating}`) => Number(id) as Creating });

  private readonly box = computed(() => this.openBox() ?? rootBox);
  protected readonly app = computed(() => appWith(this.appId()));
  protected readonly creation = computed(() => creationWith(this.appId()));
  protected readonly home = computed(() => appAddress(this.box().objid));
  protected readonly mayCreate = computed(() => mayCreate(this.app(), this.box()));

  protected create(): void {
    this.broadcaster.broadcast('APP_CREATE', { appId: this.appId() });
  }
}
