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

/** Covers the page while files are dragged over it, and hands on what is dropped. */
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
  /** While something else on the screen takes files. */
  readonly disabled = input(false, { transform: booleanAttribute });
  readonly dropped = output<readonly File[]>();

  private readonly areFilesOver = signal(false);
  protected readonly isShown = computed(() => this.areFilesOver() && !this.disabled());
  protected readonly icon = mdiTrayArrowDown;

  /** What the page itself is the origin of, as long as it is dragged. */
  protected source: EventTarget | null = null;
  protected entered: EventTarget | null = null;

  /** Each element that the files reach is asked anew: one that says nothing refuses a quick drop. */
  protected drag(event: DragEvent): void {
    const areFiles = this.carriesFiles(event);
    this.areFilesOver.set(areFiles);
    if (areFiles && !(this.disabled() && event.defaultPrevented)) {
      event.dataTransfer!.dropEffect = this.disabled() ? 'none' : 'copy';
      // The browser would open a dropped file in place of the client.
      event.preventDefault();
    }
  }

  /** Told for every element on the way, but only after the next one was entered. */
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

  /** Some browsers call a picture of the page a file too. One that is gone from the page tells no end of its drag. */
  private carriesFiles({ dataTransfer }: DragEvent): boolean {
    const isOurs = this.source instanceof Node && this.source.isConnected;
    return !isOurs && !!dataTransfer?.types.includes('Files');
  }
}
