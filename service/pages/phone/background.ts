export type Page = Window & typeof globalThis;

/**
 * Simulates what a phone does to an app in the background: connections break, and timers wait until the app is opened
 * again.
 */
export class Background {
  /** Aborted when the user leaves the app, and replaced when they return. */
  private foreground = new AbortController();
  private readonly delayed = new Map<number, () => void>();
  private page?: Page;

  get isPaused(): boolean {
    return this.foreground.signal.aborted;
  }

  /**
   * Replaces timers and connections of the page. Must run before the page's scripts, which may keep references to the
   * originals.
   */
  takeOver(page: Page): void {
    this.page = page;
    this.delayed.clear();
    Object.defineProperties(page.document, {
      hidden: { get: () => this.isPaused || document.hidden },
      visibilityState: { get: () => (this.isPaused ? 'hidden' : document.visibilityState) },
    });
    this.holdConnections(page);
    this.holdTimers(page);
  }

  pause(): void {
    this.tell('pause');
    this.foreground.abort();
    this.tell('visibilitychange');
  }

  resume(): void {
    this.foreground = new AbortController();
    this.tell('visibilitychange');
    this.tell('resume');
    for (const [id, run] of [...this.delayed]) {
      // A callback that ran before may have cleared this timer.
      if (this.delayed.delete(id)) {
        run();
      }
    }
  }

  private tell(event: string): void {
    this.page?.document.dispatchEvent(new this.page.Event(event, { bubbles: true }));
  }

  /**
   * Calls `end` when the user leaves the app, or at once if the app is in the background. Returns a function that
   * cancels this.
   */
  private breakInBackground(end: () => void): () => void {
    const { signal } = this.foreground;
    if (signal.aborted) {
      queueMicrotask(end);
    }
    signal.addEventListener('abort', end);
    return () => signal.removeEventListener('abort', end);
  }

  private holdConnections(page: Page): void {
    const { fetch, XMLHttpRequest, WebSocket } = page;
    const breakInBackground = (end: () => void) => this.breakInBackground(end);

    page.fetch = async (input, init) => {
      const request = new page.Request(input, init);
      const { signal } = this.foreground;
      try {
        return await fetch(request, { signal: AbortSignal.any([signal, request.signal]) });
      } catch (failure) {
        throw signal.aborted ? new page.TypeError('Failed to fetch') : failure;
      }
    };
    page.XMLHttpRequest = class extends XMLHttpRequest {
      override send(body?: Document | XMLHttpRequestBodyInit | null): void {
        super.send(body);
        this.addEventListener(
          'loadend',
          breakInBackground(() => this.abort()),
        );
      }
    };
    page.WebSocket = class extends WebSocket {
      constructor(address: string | URL, protocols?: string | string[]) {
        super(address, protocols);
        this.addEventListener(
          'close',
          breakInBackground(() => this.close()),
        );
      }
    };
  }

  private holdTimers(page: Page): void {
    const { setTimeout, setInterval, clearTimeout } = page;
    page.setTimeout = ((run: () => void, delay?: number, ...values: []) => {
      const id = setTimeout(
        () => (this.isPaused ? this.delayed.set(id, () => run(...values)) : run(...values)),
        delay,
      );
      return id;
    }) as typeof setTimeout;
    page.clearTimeout = (id) => {
      this.delayed.delete(Number(id));
      clearTimeout(id);
    };
    page.setInterval = ((run: () => void, delay?: number, ...values: []) =>
      setInterval(() => this.isPaused || run(...values), delay)) as typeof setInterval;
  }
}
