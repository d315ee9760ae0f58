/*
 * Checks how `Switches` orders requests, recovers from failures and decides between its own state
 * and that of a list. Requests stay open until a test ends them through `answer`, so clicks can be
 * placed exactly before, during or after one. Each test starts with a new `Switches`, whose
 * logical clock is at 0, and works with the single switch '7', which the list reports as off.
 */
import { TestBed } from '@angular/core/testing';

import { FailedChanges } from '../../core/failed-changes';
import { Translations } from '../../startup/translations';
import { ToasterService } from '../../ui/toaster-service';
import { Switches } from './switches';

describe('Switches', () => {
  const reload = vi.fn();
  const failed = vi.fn();
  /** The requests that were sent, each with a function that ends it. */
  let sent: { isOn: boolean; answer: (failure?: object) => void }[];
  let switches: Switches;
  /**
   * Whether the switch is displayed as on, although the list contains it as off. `askedAt` is the logical time when the
   * list was requested.
   */
  const isOn = (askedAt?: number) => switches.isOn('7', false, askedAt);
  // By default, `wasOn` is the state displayed just before the click, as it would be for a user.
  const turn = (isOn: boolean, wasOn = switches.isOn('7', false)) =>
    switches.turn(
      {
        id: '7',
        name: 'Ada, Taglio',
        wasOn,
        // Stays pending until the test calls `answer`: with a failure it rejects, without one it
        // resolves.
        send: (isOn) =>
          new Promise<void>((resolve, reject) =>
            sent.push({ isOn, answer: (failure) => (failure ? reject(failure) : resolve()) }),
          ),
      },
      isOn,
    );
  // Polling is needed because `turn` waits for the next frame before it sends anything.
  const until = (count: number) => vi.waitFor(() => expect(sent).toHaveLength(count));

  beforeEach(() => {
    vi.resetAllMocks();
    sent = [];
    TestBed.configureTestingModule({
      providers: [
        { provide: ToasterService, useValue: { failed, success: () => undefined, toasts: () => [] } },
        { provide: Translations, useValue: { get: (key: string) => key } },
      ],
    });
    // `Switches` calls `inject` in its field initializers, so it has to be created in an injection
    // context.
    switches = TestBed.runInInjectionContext(() => new Switches());
    TestBed.inject(FailedChanges).heard.subscribe(reload);
  });

  it('send one request at a time and end in the state that was chosen last', async () => {
    const done = turn(true);
    expect(isOn()).toBe(true);
    await until(1);
    // The first request is still running, so these three calls only record the wanted state and
    // return. The last one wins, and a single further request carries it.
    void turn(false);
    void turn(true);
    void turn(false);
    expect([isOn(), sent.length]).toEqual([false, 1]);
    sent[0].answer();
    await until(2);
    sent[1].answer();
    await done;
    expect([isOn(), sent.map(({ isOn }) => isOn)]).toEqual([false, [true, false]]);
  });

  it('return to the previous state after a refusal and show the reason', async () => {
    const done = turn(true);
    await until(1);
    sent[0].answer({ error: 'Locked' });
    await done;
    expect(isOn()).toBe(false);
    expect(failed).toHaveBeenCalledExactlyOnceWith('Ada, Taglio', 'Locked');
    await vi.waitFor(() => expect(reload).toHaveBeenCalledOnce());
  });

  // After a refusal the stored state is still known to be off, which is what the user wants again,
  // so the loop ends. After a lost response the server may have either state, so off has to be
  // sent explicitly.
  it.each([
    ['refused: nothing more is sent', { error: 'Locked' }, [true]],
    ['lost: the previous state is sent', { error: 'No answer', unanswered: true }, [true, false]],
  ])('switched back during a request that is %s', async (_, failure, expected) => {
    const done = turn(true);
    await until(1);
    void turn(false);
    sent[0].answer(failure);
    await until(expected.length);
    // Optional, because the refused case has no second request.
    sent[1]?.answer();
    await done;
    expect([isOn(), sent.map(({ isOn }) => isOn)]).toEqual([false, expected]);
    // The state that failed is no longer wanted, so the user needs no message about it.
    expect(failed).not.toHaveBeenCalled();
  });

  it('override a list that was requested before the change ended, but not a later one', async () => {
    const before = switches.now();
    const done = turn(true);
    const meanwhile = switches.now();
    await until(1);
    sent[0].answer();
    await done;
    const after = switches.now();
    // The clock gives 1, 2 and 3. The change ends at 2, so it overrides the lists requested at 1
    // and 2, while the one from 3 is believed and shows off.
    expect([before, meanwhile, after].map((askedAt) => isOn(askedAt))).toEqual([true, true, false]);
  });
});
