import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';

import { BoxSyncService } from '../../core/box-sync-service';
import { groups } from './views';
import { VnShown } from './vn-shown';

/** Every view at work, also those that no page holds: for whoever looks for one, or changes it. */
@Component({
  selector: 'vn-showcase',
  imports: [VnShown],
  template: `
    @for (group of groups(); track group.heading) {
      <section>
        <h2>{{ group.heading }}</h2>
        @for (view of group.views; track view.name) {
          <vn-shown [view]="view" />
        }
      </section>
    }
  `,
  styles: `
    :host {
      display: block;
      padding: 1.5rem;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnShowcase {
  private readonly box = inject(BoxSyncService).value;

  protected readonly groups = computed(() => {
    const isInBox = this.box()?.objid !== '';
    return groups
      .map((group) => ({ ...group, views: group.views.filter(({ needsBox }) => isInBox || !needsBox) }))
      .filter(({ views }) => views.length > 0);
  });
}
