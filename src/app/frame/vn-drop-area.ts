import { ChangeDetectionStrategy, Component, output, signal } from '@angular/core';

import { TranslatePipe } from '../startup/translate-pipe';

/** Covers the page while files are dragged over it, and hands on what is dropped. */
@Component({
  selector: 'vn-drop-area',
  imports: [TranslatePipe],
  template: `
    @if (isDragged()) {
      <p>{{ 'INSIDE_PAGE.MESSAGES.DROP_FILES_MSG' | translate }}</p>
    }
  `,
  styles: `
    p {
      position: fixed;
      inset: 0.75rem;
      z-index: 1;
      display: grid;
      place-items: center;
      margin: 0;
      border: 2px dashed var(--mat-sys-primary);
      border-radius: var(--mat-sys-corner-extra-large);
      font: var(--mat-sys-headline-medium);
      color: var(--mat-sys-primary);
      background: color-mix(in srgb, var(--mat-sys-surface-container-lowest) 92%, transparent);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: {
    '(window:dragover)': 'drag($event)',
    '(window:dragleave)': 'leave($event)',
    '(window:drop)': 'drop($event)',
  },
})
export class VnDropArea {
  readonly dropped = output<readonly File[]>();

  protected readonly isDragged = signal(false);

  protected drag(event: DragEvent): void {
    if (event.dataTransfer?.types.includes('Files')) {
      // The browser would open a dropped file in place of the client.
      event.preventDefault();
      this.isDragged.set(true);
    }
  }

  /** Told for every element on the way; only outside the window there is no next one. */
  protected leave({ relatedTarget }: DragEvent): void {
    if (!relatedTarget) {
      this.isDragged.set(false);
    }
  }

  protected drop(event: DragEvent): void {
    const files = [...(event.dataTransfer?.files ?? [])];
    this.isDragged.set(false);
    if (files.length > 0) {
      event.preventDefault();
      this.dropped.emit(files);
    }
  }
}
