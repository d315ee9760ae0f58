/*
 * Checks how `GroupTicks` merges answers with ticks made meanwhile: ticks win over a request
 * started before them, but yield to one started after them.
 */
import { TestBed } from '@angular/core/testing';

import { GroupTicks } from './group-ticks';

const [teachers, guests] = [
  { id: 1, name: 'Teachers' },
  { id: 2, name: 'Guests' },
];

it('an answer that was asked for before a tick takes nothing of it back', async () => {
  const answers: ((groups: (typeof guests)[]) => void)[] = [];
  const ticks = TestBed.runInInjectionContext(
    () =>
      new GroupTicks({
        all: async () => [teachers, guests],
        // Keeps each request pending until the test resolves it: `answers[0]` belongs to the first
        // load, `answers[1]` to the second.
        enabled: () => new Promise<(typeof guests)[]>((answer) => answers.push(answer)),
        enable: async () => undefined,
        disable: async () => undefined,
      }),
  );
  ticks.load();
  await ticks.toggle(guests);
  await ticks.toggle(guests);
  await ticks.toggle(teachers);
  // Guests was toggled twice and Teachers once, so this outdated answer must leave just Teachers
  // enabled.
  answers[0]([guests]);
  await vi.waitFor(() => expect(ticks.loading.answer()).toBe(true));
  expect(ticks.enabled()).toEqual([teachers]);

  // What is asked for later knows best.
  ticks.load();
  answers[1]([guests]);
  await vi.waitFor(() => expect(ticks.enabled()).toEqual([guests]));
});
