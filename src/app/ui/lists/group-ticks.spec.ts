/*
 * Checks how ticks that are shown at once are reconciled with what the server reports. The setting
 * is a fake whose changes succeed by default, while each test controls which groups are reported
 * as enabled, and when.
 */
import { TestBed } from '@angular/core/testing';

import { GroupSetting, GroupTicks } from './group-ticks';

const [teachers, guests] = [
  { id: 1, name: 'Teachers' },
  { id: 2, name: 'Guests' },
];

const ticksOf = ({
  enabled,
  ...setting
}: { enabled: () => Promise<(typeof guests)[]> } & Partial<GroupSetting<typeof guests>>) =>
  TestBed.runInInjectionContext(
    () =>
      new GroupTicks({
        groups: async () => [[teachers, guests], await enabled()],
        enable: async () => undefined,
        disable: async () => undefined,
        ...setting,
      }),
  );

it('keeps a tick when the response to an earlier request arrives', async () => {
  const answers: ((groups: (typeof guests)[]) => void)[] = [];
  const ticks = ticksOf({ enabled: () => new Promise((answer) => answers.push(answer)) });
  ticks.load();
  await ticks.toggle(guests);
  await ticks.toggle(guests);
  await ticks.toggle(teachers);
  // This response predates the three toggles. They are applied to it: `guests` was ticked and
  // unticked, so it is dropped, and `teachers` is added.
  answers[0]([guests]);
  await vi.waitFor(() => expect(ticks.loading.answer()).toBe(true));
  expect(ticks.enabled()).toEqual([teachers]);

  // All changes are saved before this request is sent, so its response replaces the ticks on the page.
  ticks.load();
  answers[1]([guests]);
  await vi.waitFor(() => expect(ticks.enabled()).toEqual([guests]));
});

it('reloads the groups after a tick has failed', async () => {
  let enabled = [teachers];
  const ticks = ticksOf({
    enabled: async () => enabled,
    enable: async (group) => {
      enabled = [...enabled, group];
      throw { error: 'The answer got lost', unanswered: true };
    },
  });
  ticks.load();
  await vi.waitFor(() => expect(ticks.enabled()).toEqual([teachers]));
  await ticks.toggle(guests);
  // The order matters: the unsaved tick would put `guests` first, so this order shows that the
  // groups were loaded again.
  await vi.waitFor(() => expect(ticks.enabled()).toEqual([teachers, guests]));
});
