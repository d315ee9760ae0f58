/** Lock that only one browser window can hold at a time, such as for a payment. `what` is its name. */
export class OneWindow {
  private end?: () => void;

  constructor(private readonly what: () => string) {}

  /** Takes the lock. Returns false if another window holds it. */
  begin(): Promise<boolean> {
    return new Promise((resolve, reject) => {
      // This window already has the lock, or the page was loaded without HTTPS, where the browser offers no locks.
      if (this.end || !('locks' in navigator)) {
        return resolve(true);
      }
      navigator.locks
        .request(this.what(), { ifAvailable: true }, (lock) => {
          resolve(lock !== null);
          return lock && new Promise<void>((end) => (this.end = end));
        })
        .catch(reject);
    });
  }

  leave(): void {
    this.end?.();
    this.end = undefined;
  }
}
