/*
 * Offers the one change that is possible from the current status, and leaves the request itself to
 * the function passed as `publish`. The status comes in as an input and isn't changed here, so
 * label and icon switch only when the parent passes the new one.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { mdiEyeOffOutline, mdiEyeOutline } from '@mdi/js';

import type { PublicationStatus } from '../../../contract/store';
import { TranslatePipe } from '../../startup/translate-pipe';
import { noticedSending } from '../../ui/dialogs/noticed-sending';
import { VnIcon } from '../../ui/vn-icon';
import type { Publication } from './services-srv';

/** Sends `action` for a product or item, and sets its status to `status` afterwards. */
export type Publish<Item> = (item: Item, action: Publication, status: PublicationStatus) => Promise<void>;

/**
 * Keyed by the current status, while `action` and `next` describe the change away from it. `as
 * const` keeps the literal types that `Publish` requires.
 */
const actions = {
  PUBLISHED: {
    action: 'unpublish',
    next: 'UNPUBLISHED',
    label: 'VERBS.UNPUBLISH',
    icon: mdiEyeOffOutline,
  },
  UNPUBLISHED: {
    action: 'publish',
    next: 'PUBLISHED',
    label: 'VERBS.PUBLISH',
    icon: mdiEyeOutline,
  },
} as const;

/** Button that publishes a product or item in the shop, or unpublishes it. */
@Component({
  selector: 'vn-publish-button',
  imports: [TranslatePipe, VnIcon],
  template: `
    @let label = way().label | translate;
    <button
      type="button"
      class="vn-button quiet"
      [attr.aria-label]="label + ': ' + name()"
      [attr.aria-disabled]="sending.underWay()"
      (click)="run()"
    >
      {{ label }}
      <vn-icon [path]="way().icon" />
    </button>
  `,
  styles: `
    button {
      gap: 0.375rem;
      padding: 0 0.25rem;
    }

    vn-icon {
      width: 1rem;
      height: 1rem;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnPublishButton<Item> {
  readonly of = input.required<Item>();
  readonly name = input.required<string>();
  readonly status = input.required<PublicationStatus>();
  readonly publish = input.required<Publish<Item>>();

  protected readonly sending = noticedSending();
  /**
   * A status without an entry of its own is treated as unpublished, so the button then offers to
   * publish.
   */
  protected readonly way = computed(() => actions[this.status()] ?? actions.UNPUBLISHED);

  protected run(): void {
    // For a status of 'PUBLISHED', this calls `publish` with the item, 'unpublish' and
    // 'UNPUBLISHED'.
    const { action, next } = this.way();
    void this.sending.run(() => this.publish()(this.of(), action, next));
  }
}
