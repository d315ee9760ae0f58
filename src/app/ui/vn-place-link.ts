import { ChangeDetectionStrategy, Component, booleanAttribute, computed, input } from '@angular/core';
import { RouterLink } from '@angular/router';

import { appAddress } from '../core/app-address';
import type { AppRecord } from '../core/app-record';
import { CONTEXTS, appWith } from '../core/apps';
import { VnIcon } from './vn-icon';

/** Where something was shared, and the way there. */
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
  /** Where one arrives in that box; its dashboard unless told. */
  readonly app = input<AppRecord>();
  readonly nameOnly = input(false, { transform: booleanAttribute });

  protected readonly address = computed(() => appAddress(this.of().objid, this.app()?.uri));
  protected readonly icon = appWith(CONTEXTS).icon;
}
