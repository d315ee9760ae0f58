import { Observable, Subject, filter, map } from 'rxjs';

/** What may stand behind the key: an event without data is broadcast with its key alone. */
type Data<Value> = undefined extends Value ? [data?: Value] : [data: Value];

/**
 * Tells named events to whoever listens at that moment, in the order in which they began to listen and
 * before `broadcast` returns. Nothing is kept for later listeners.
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
