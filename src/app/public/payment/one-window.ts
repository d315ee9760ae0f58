/** Time in milliseconds that a window which is just closing may take to release the lock. */
const CLOSING_TIME = 2000;

/** Lock that only one browser window can hold at a time, such as for a payment. The constructor gets its name. */
export class OneWindow {
  private end?: () => void;
  private isWanted = false;
  private taking?: Promise<boolean>;

  constructor(private readonly what: () => string) {}

  /** Takes the lock. Returns false if another window holds it. */
  begin(): Promise<boolean> {
    this.isWanted = true;
    return (this.taking ??= this.take().finally(() => (this.taking = undefined)));
  }

  leave(): void {
    this.isWanted = false;
    this.end?.();
    this.end = undefined;
  }

  private take(): Promise<boolean> {
    return new Promise((resolve, reject) => {
      // Let this window go on if it already has the lock. Without HTTPS, the browser has no locks, so any window may go
      // on.
      if (this.end || !('locks' in navigator)) {
        return resolve(true);
      }
      const signal = AbortSignal.timeout(CLOSING_TIME);
      navigator.locks
        .request(this.what(), { signal }, () => {
          resolve(true);
          // The page may have been left while it was waiting. Nobody would release the lock then.
          return this.isWanted ? new Promise<void>((end) => (this.end = end)) : undefined;
        })
        .catch((failure: unknown) => (signal.aborted ? resolve(false) : reject(failure)));
    });
  }
}
