import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';

import { BoxSyncService } from '../core/box-sync-service';
import { OpenPage } from '../core/open-page';
import { StateRouter } from '../session/state-router';
import { VnSearchField } from '../ui/search/vn-search-field';
import { requests } from './requests';
import { groups } from './views';
import { VnOpener } from './vn-opener';
import { VnShown } from './vn-shown';
import { VnUnsentRequest } from './vn-unsent-request';

interface Named {
  readonly name: string;
}

/** Page for developers that displays every view, including those that no other page uses. */
@Component({
  selector: 'vn-showcase',
  imports: [VnOpener, VnSearchField, VnShown, VnUnsentRequest],
  templateUrl: './vn-showcase.html',
  styleUrl: './vn-showcase.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnShowcase {
  private readonly stateRouter = inject(StateRouter);
  /** Read only once, since this page is created anew when another box opens. */
  protected readonly isInBox = inject(BoxSyncService).value()?.objid !== '';

  /**
   * Search text, kept in the URL: it survives a reload after a build, and is restored when the user comes back from
   * another page.
   */
  protected readonly wanted = signal(String(inject(OpenPage).query()['name'] ?? ''));

  protected readonly groups = groups.map(({ heading, views }) => {
    const all = this.fitting(views);
    return {
      heading,
      all,
      views: all.filter(({ isDialog }) => !isDialog),
      dialogs: all.filter(({ isDialog }) => isDialog),
    };
  });
  protected readonly requests = this.fitting(requests);

  protected readonly hasFound = computed(
    () => this.groups.some(({ all }) => this.areWanted(all)) || this.areWanted(this.requests),
  );

  /** Whether a view or request matches the search. All others are only hidden, so that they reappear at once. */
  protected isWanted({ name }: Named): boolean {
    const words = this.wanted().toLowerCase().split(' ');
    return words.every((word) => name.toLowerCase().includes(word));
  }

  protected areWanted(entries: readonly Named[]): boolean {
    return entries.some((entry) => this.isWanted(entry));
  }

  protected find(name: string): void {
    this.wanted.set(name);
    void this.stateRouter.changeQuery({ name: name || null }, { replaceUrl: true });
  }

  private fitting<Entry extends { needsBox?: true }>(entries: readonly Entry[]): readonly Entry[] {
    return entries.filter(({ needsBox }) => this.isInBox || !needsBox);
  }
}
