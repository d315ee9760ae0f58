import {
  ChangeDetectionStrategy,
  Component,
  booleanAttribute,
  computed,
  input,
  output,
  signal,
} from '@angular/core';
import { mdiTrayArrowDown } from '@mdi/js';

import { TranslatePipe } from '../../startup/translate-pipe';
import { VnIcon } from '../vn-icon';

/** Covers the page while files are dragged over it, and emits the dropped files. */
@Component({
  selector: 'vn-drop-area',
  imports: [TranslatePipe, VnIcon],
  templateUrl: './vn-drop-area.html',
  styleUrl: './vn-drop-area.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: {
    '(window:dragstart)': 'source = $event.target',
    '(window:dragend)': 'source = null',
    '(window:dragenter)': 'entered = $event.target; drag($event)',
    '(window:dragover)': 'drag($event)',
    '(window:dragleave)': 'leave($event)',
    '(window:drop)': 'drop($event)',
  },
})
export class VnDropArea {
  /** Leaves dropped files to other elements. A drop that no other element accepts is refused. */
  readonly disabled = input(false, { transform: booleanAttribute });
  readonly dropped = output<readonly File[]>();

  private readonly areFilesOver = signal(false);
  protected readonly isShown = computed(() => this.areFilesOver() && !this.disabled());
  protected readonly icon = mdiTrayArrowDown;

  /** The dragged element, if the drag began on this page. */
  protected source: EventTarget | null = null;
  protected entered: EventTarget | null = null;

  /**
   * Accepts the dragged files, already on `dragenter` of each element: the browser would refuse a drop before the first
   * `dragover`.
   */
  protected drag(event: DragEvent): void {
    const areFiles = this.carriesFiles(event);
    this.areFilesOver.set(areFiles);
    if (areFiles && !(this.disabled() && event.defaultPrevented)) {
      event.dataTransfer!.dropEffect = this.disabled() ? 'none' : 'copy';
      // Without this, the browser would open a dropped file in place of the client.
      event.preventDefault();
    }
  }

  /**
   * `dragleave` fires for every element, but after the `dragenter` of the next one. The files have left the window once
   * the last entered element is left.
   */
  protected leave({ target }: DragEvent): void {
    if (target === this.entered) {
      this.areFilesOver.set(false);
    }
  }

  protected drop(event: DragEvent): void {
    this.areFilesOver.set(false);
    if (this.carriesFiles(event)) {
      event.preventDefault();
      const files = [...event.dataTransfer!.files];
      if (files.length > 0 && !this.disabled()) {
        this.dropped.emit(files);
      }
    }
  }

  /**
   * Returns whether the user is dragging files from outside this page. Drags that began on the page are excluded, since
   * some browsers list a dragged image as a file. A `source` that was removed from the page is outdated: it fires no
   * `dragend`.
   */
  private carriesFiles({ dataTransfer }: DragEvent): boolean {
    const isOurs = this.source instanceof Node && this.source.isConnected;
    return !isOurs && !!dataTransfer?.types.includes('Files');
  }
}
