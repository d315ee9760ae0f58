import { Injectable } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { EMPTY, fromEvent, map, merge } from 'rxjs';

/**
 * The part of the window that a phone's on-screen keyboard leaves visible, in pixels. The height of the page itself
 * does not change with the keyboard.
 */
@Injectable({ providedIn: 'root' })
export class VisibleWindow {
  private readonly view = window.visualViewport;

  readonly value = toSignal(
    this.view
      ? merge(fromEvent(this.view, 'resize'), fromEvent(this.view, 'scroll')).pipe(map(() => this.measure()))
      : EMPTY,
    { initialValue: this.measure() },
  );

  /** Zooming in also shrinks `visualViewport`, but must not change the size of dialogs. */
  private measure(): { top: number; height: number } {
    const { offsetTop = 0, height = window.innerHeight, scale = 1 } = this.view ?? {};
    return { top: scale === 1 ? offsetTop : 0, height: Math.round(height * scale) };
  }
}
