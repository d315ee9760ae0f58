/*
 * Builds a router link from the id of a box and, optionally, an app to open in it. The name of the
 * box is both the link text and its tooltip, because a long name is cut off with an ellipsis.
 */
import { ChangeDetectionStrategy, Component, booleanAttribute, computed, input } from '@angular/core';
import { RouterLink } from '@angular/router';

import { appAddress } from '../core/app-address';
import type { AppRecord } from '../core/app-record';
import { CONTEXTS, appWith } from '../core/apps';
import { VnIcon } from './vn-icon';

/** Link to the box where something was shared. */
@Component({
  selector: 'vn-place-link',
  imports: [RouterLink, VnIcon],
  template: `
    <a class="vn-plain" [routerLink]="address()" [title]="of().objname">
      @if (!nameOnly()) {
        <vn-icon [path]="icon" />
      }
      <span>{{ of().objname }}</span>
    </a>
  `,
  styles: `
    @use 'thumb' as *;

    :host {
      display: flex;
      min-width: 0;
    }

    a {
      display: flex;
      flex: 1;
      gap: 0.375rem;
      align-items: center;
      min-width: 0;
      min-height: 1.5rem;

      @include thumb-sized;

      &:hover {
        text-decoration: underline;
      }
    }

    vn-icon {
      flex: none;
      width: 1rem;
      height: 1rem;
    }

    span {
      overflow: hidden;
      text-overflow: ellipsis;
      white-space: nowrap;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnPlaceLink {
  readonly of = input.required<{ objid: number; objname: string }>();
  /** App that opens in the box. Default: the dashboard. */
  readonly app = input<AppRecord>();
  /**
   * Hides the icon. Thanks to the transform, the bare attribute is enough, as in `<vn-place-link
   * nameOnly>`.
   */
  readonly nameOnly = input(false, { transform: booleanAttribute });

  /**
   * Without an app, `?.uri` passes `undefined`, and `appAddress` gets only the id to go by.
   */
  protected readonly address = computed(() => appAddress(this.of().objid, this.app()?.uri));
  /**
   * The icon belongs to the app `CONTEXTS`, not to `app`, so it stays the same whichever app the
   * link opens.
   */
  protected readonly icon = appWith(CONTEXTS).icon;
}
