import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  computed,
  effect,
  inject,
  linkedSignal,
  signal,
  viewChild,
} from '@angular/core';

import { BoxSyncService } from '../../core/box-sync-service';
import { TranslatePipe } from '../../startup/translate-pipe';
import { VnScene } from '../../ui/vn-scene';
import { VnVontrelPlaceSummaryApps } from './vn-vontrel-place-summary-apps';

/** The first page of an Oxel or a context: what it is, and what there is to do in it. */
@Component({
  selector: 'vn-box-home',
  imports: [TranslatePipe, VnScene, VnVontrelPlaceSummaryApps],
  templateUrl: './vn-box-home.html',
  styleUrl: './vn-box-home.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnBoxHome {
  private readonly text = viewChild<ElementRef<HTMLElement>>('text');

  protected readonly box = inject(BoxSyncService).value;
  /** Empty too when the picture does not load. */
  protected readonly image = linkedSignal(() => this.box()?.image);
  protected readonly descr = computed(() => this.box()?.descr.trim());
  /** Whether the description is longer than the room that it has at first. */
  protected readonly isCut = signal(false);
  protected readonly isWhole = signal(false);

  constructor() {
    effect((onCleanup) => {
      const text = this.text()?.nativeElement;
      // A new description may take the same room as the former, which an observer would not notice.
      if (text && this.descr()) {
        const sizes = new ResizeObserver(() => this.updateCut(text));
        sizes.observe(text);
        onCleanup(() => sizes.disconnect());
      }
    });
  }

  protected toggle(): void {
    this.isWhole.update((whole) => !whole);
  }

  private updateCut({ scrollHeight, clientHeight }: HTMLElement): void {
    if (!this.isWhole()) {
      this.isCut.set(scrollHeight > clientHeight);
    }
  }
}
