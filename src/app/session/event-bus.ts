import { Observable, Subject, filter, map } from 'rxjs';

/** The data argument of `broadcast`, which is optional for events without data. */
type Data<Value> = undefined extends Value ? [data?: Value] : [data: Value];

/**
 * Sends named events to the current listeners: synchronously, and in the order in which they subscribed. Later
 * subscribers don't receive past events.
 */
export class EventBus<Events> {
  private readonly sent = new Subject<{ key: keyof Events; data: unknown }>();

  broadcast<Key extends keyof Events>(key: Key, ...[data]: Data<Events[Key]>): void {
    this.sent.next({ key, data });
  }

  on<Key extends keyof Events>(key: Key): Observable<Events[Key]> {
    return this.sent.pipe(
      filter((event) => event.key === key),
      map((event) => event.data as Events[Key]),
    );
  }
}
