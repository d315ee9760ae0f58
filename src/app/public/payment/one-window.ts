/** Lock that only one browser window can hold at a time, such as for a payment. The constructor gets its name. */
export class OneWindow {
  private end?: () => void;

  constructor(private readonly what: () => string) {}

  /** Takes the lock. Returns false if another window holds it. */
  begin(): Promise<boolean> {
    return new Promise((resolve, reject) => {
      // Let this window go on if it already has the lock. Without HTTPS, the browser has no locks, so any window may go
      // on.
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
