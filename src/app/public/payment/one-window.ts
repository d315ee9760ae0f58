/**
 * Lets one window of the browser after the other do something, for as long as it takes. Where another one is at it, this
 * one is told so at once.
 */
export class OneWindow {
  private end?: () => void;

  constructor(private readonly what: () => string) {}

  /** False while it is another window's turn. */
  begin(): Promise<boolean> {
    return new Promise((tell, fail) => {
      // A page that came without encryption knows nothing of the others.
      if (this.end || !('locks' in navigator)) {
        return tell(true);
      }
      navigator.locks
        .request(this.what(), { ifAvailable: true }, (lock) => {
          tell(lock !== null);
          return lock && new Promise<void>((end) => (this.end = end));
        })
        .catch(fail);
    });
  }

  leave(): void {
    this.end?.();
    this.end = undefined;
  }
}
