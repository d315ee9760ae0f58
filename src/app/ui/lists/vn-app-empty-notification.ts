/*
 * Fills an empty placeholder from two sources: the open box decides where the link leads and
 * whether the create button appears, while `appId` selects the icon and the button's label. All of
 * it is derived through computed signals, so the view follows when another box is opened.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { RouterLink } from '@angular/router';

import { appAddress } from '../../core/app-address';
import { CONTEXTS } from '../../core/apps';
import { BoxSyncService } from '../../core/box-sync-service';
import { Broadcaster } from '../../core/broadcaster';
import { creationWith } from '../../core/creations';
import { hasCreatePermission, rootBox } from '../../core/open-box';
import { TranslatePipe } from '../../startup/translate-pipe';
import { VnEmpty } from './vn-empty';

/** Stands where an app of the open box has nothing to show, with the ways to the box and to the first thing in it. */
@Component({
  selector: 'vn-app-empty-notification',
  imports: [RouterLink, TranslatePipe, VnEmpty],
  template: `
    <vn-empty [icon]="creation().icon" [heading]="heading()" [text]="text()">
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
  /**
   * Keeps the signal itself, not its current value, so that the computed values below react to a
   * change of box.
   */
  private readonly openBox = inject(BoxSyncService).value;

  readonly heading = input.required<string>();
  readonly text = input<string>();
  /** What the app would hold. */
  readonly appId = input(CONTEXTS);

  /**
   * Without an open box, `rootBox` stands in, so the link and the permission check have a box to
   * work with.
   */
  private readonly box = computed(() => this.openBox() ?? rootBox);
  /**
   * `appId` must have a matching creation: with `undefined`, the template would throw on reading
   * `icon`.
   */
  protected readonly creation = computed(() => creationWith(this.appId())!);
  protected readonly home = computed(() => appAddress(this.box().objid));
  protected readonly mayCreate = computed(() => hasCreatePermission(this.box()));

  protected create(): void {
    // Sends the same id that selected the button's label, so the label and the request agree.
    this.broadcaster.broadcast('APP_CREATE', { appId: this.appId() });
  }
}
