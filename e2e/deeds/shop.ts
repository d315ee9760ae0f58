import type { Page } from '@playwright/test';

import type { ProductSetting } from '../../src/contract/store';
import type { Caller } from '../callers';
import type { Deed } from '../faults.spec';
import { expect } from '../fixtures';
import { createGroup } from './steps';

/** "Accademia del legno". */
const SCHOOL = 27;

const setting = `courses/setting/context/${SCHOOL}`;
const groups = async (anna: Caller, isEnabled: ProductSetting['isEnabled']) =>
  (await anna.ask('GET', setting))
    .filter((group: ProductSetting) => group.isEnabled === isEnabled)
    .map(({ groupId, groupName }: ProductSetting) => ({ id: groupId, name: groupName }));

const ofRights = {
  address: `context/${SCHOOL}/courses/setting`,
  open: (page: Page, before: string) => expect(ofGroup(page, before)).toBeVisible(),
  send: ofGroup,
  request: { method: 'PUT', path: setting },
};

function ofGroup(page: Page, name: string) {
  return page.getByRole('switch', { name, exact: true });
}

export const shopDeeds: Deed[] = [
  {
    name: 'the right to offer courses',
    ...ofRights,
    prepare: createGroup(SCHOOL),
    gone: (page, name) => page.getByRole('switch', { name, exact: true, checked: false }),
    list: (anna) => groups(anna, '0'),
  },
  {
    name: 'the right to offer courses, taken back',
    ...ofRights,
    prepare: async (anna, before) => {
      await createGroup(SCHOOL)(anna, before);
      const { id: group_id } = (await groups(anna, '0')).find(
        ({ name }: { name: string }) => name === before,
      );
      await anna.ask('PUT', setting, { action: 'CREATE', group_id, context_id: SCHOOL });
    },
    gone: (page, name) => page.getByRole('switch', { name, exact: true, checked: true }),
    list: (anna) => groups(anna, '1'),
  },
];
