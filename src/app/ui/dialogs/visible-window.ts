import { Injectable } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { EMPTY, fromEvent, map, merge } from 'rxjs';

/** What a phone's keyboard leaves free: the page below it keeps its height. */
@Injectable({ providedIn: 'root' })
export class VisibleWindow {
  private readonly view = window.visualViewport;

  readonly value = toSignal(
    this.view
      ? merge(fromEvent(this.view, 'resize'), fromEvent(this.view, 'scroll')).pipe(map(() => this.measure()))
      : EMPTY,
    { initialValue: this.measure() },
  );

  /** Whoever zooms in sees a part of it, and it stays as it is. */
  private measure(): { top: number; height: number } {
    const { offsetTop = 0, height = window.innerHeight, scale = 1 } = this.view ?? {};
    return { top: scale === 1 ? offsetTop : 0, height: Math.round(height * scale) };
  }
}
