/*
 * Describes actions in the web shop as data: giving or taking a group's right to offer courses,
 * and creating, renaming or publishing what is on offer. A deed joins calls to the API as Anna
 * (`prepare`, `list`) with functions that find and use the controls on the page (`open`, `field`,
 * `complete`, `send`, `gone`). Parts that several deeds have in common are spread into them first,
 * so a deed can add fields or replace shared ones.
 */
import type { Page } from '@playwright/test';

import type { ConfigurableProduct, ProductSetting } from '../../src/contract/store';
import type { Caller } from '../callers';
import { dialog, expect } from '../fixtures';
import type { Deed } from './deed';
import { createGroup, saveButton, clickInDialog } from './steps';

/** Id of the box "Accademia del legno". */
export const SCHOOL = 27;
/** Id of the box "Frutteto di Sorisole", which has no products at first. */
const NEW_SHOP = 31;

const setting = `courses/setting/context/${SCHOOL}`;
/**
 * The flag is compared as text, '0' or '1', not as a boolean. The result is reshaped to `id` and
 * `name`, because groups are looked up by `name`.
 */
const groups = async (anna: Caller, isEnabled: ProductSetting['isEnabled']) =>
  (await anna.ask('GET', setting))
    .filter((group: ProductSetting) => group.isEnabled === isEnabled)
    .map(({ groupId, groupName }: ProductSetting) => ({ id: groupId, name: groupName }));

const ofRights = {
  address: `context/${SCHOOL}/courses/setting`,
  // The switch is on the page itself, so opening means waiting for it. `send` below reads
  // `ofGroup` while this object is being built, which works because a function declaration is
  // hoisted; a `const` further down would throw here.
  open: (page: Page, oldName: string) => expect(ofGroup(page, oldName)).toBeVisible(),
  send: ofGroup,
  request: { method: 'PUT', path: setting },
};

function ofGroup(page: Page, name: string) {
  return page.getByRole('switch', { name, exact: true });
}

const offersIn = (box: number) => async (anna: Caller) => {
  const { items }: { items: ConfigurableProduct[] } = await anna.ask(
    'GET',
    `context/${box}/store?per_page=50`,
  );
  // A product without an Italian text gets the name `undefined` instead of stopping the whole list
  // with an error.
  return items.map(({ text }) => ({ name: text.it?.title }));
};

/**
 * Sends the title in Italian alone, the language that `offersIn` reads back as the name.
 */
function offerProduct(anna: Caller, title: string) {
  const values = { default_language: 'it', title: { it: title }, category_id: 33 };
  const product = { ...values, context_id: NEW_SHOP, cluster: '4' };
  return anna.ask('POST', 'store/product/type/configurable', { product, acceptedRule: 'no' });
}

const products = {
  address: `context/${NEW_SHOP}/products`,
  field: (page: Page) => dialog(page).getByLabel('Nome del prodotto'),
  send: saveButton,
  list: offersIn(NEW_SHOP),
};

const publish = (page: Page, name: string) =>
  page.getByRole('button', { name: `Pubblica: ${name}`, exact: true });

export const shopDeeds: Deed[] = [
  {
    name: 'giving a group the right to offer courses',
    ...ofRights,
    prepare: createGroup(SCHOOL),
    gone: (page, name) => page.getByRole('switch', { name, exact: true, checked: false }),
    list: (anna) => groups(anna, '0'),
  },
  {
    name: 'taking the right to offer courses from a group',
    ...ofRights,
    // `createGroup` returns no id, so the new group is looked up by name among those without the
    // right, then given the right through the API. If it isn't in that list, destructuring
    // `undefined` throws and the preparation stops here.
    prepare: async (anna, oldName) => {
      await createGroup(SCHOOL)(anna, oldName);
      const { id: group_id } = (await groups(anna, '0')).find(
        ({ name }: { name: string }) => name === oldName,
      );
      await anna.ask('PUT', setting, { action: 'CREATE', group_id, context_id: SCHOOL });
    },
    gone: (page, name) => page.getByRole('switch', { name, exact: true, checked: true }),
    list: (anna) => groups(anna, '1'),
  },
  {
    name: 'creating a course',
    address: `context/${SCHOOL}/courses`,
    open: async (page) => {
      await page.getByRole('main').getByRole('button', { name: 'Crea un Corso/Evento' }).click();
      await clickInDialog(page, 'SALTA');
    },
    field: (page) => dialog(page).getByLabel('Titolo'),
    complete: async (page) => {
      await dialog(page).getByLabel('Seleziona la categoria').selectOption('Corso');
      await dialog(page).getByLabel('Inserisci il corso in questo contesto').check();
    },
    send: saveButton,
    request: { method: 'POST', path: 'store/product/type/configurable' },
    list: offersIn(SCHOOL),
  },
  {
    name: 'creating a product',
    ...products,
    open: async (page) => {
      await page.getByRole('main').getByRole('button', { name: 'Crea Prodotto' }).click();
      await clickInDialog(page, 'SALTA');
    },
    complete: async (page) => {
      await dialog(page).getByLabel('Seleziona la categoria').selectOption('Formaggi');
    },
    request: { method: 'POST', path: 'store/product/type/configurable' },
  },
  {
    name: 'renaming a product',
    ...products,
    prepare: offerProduct,
    open: async (page, oldName) => {
      await page.getByRole('button', { name: `Modifica prodotto: ${oldName}`, exact: true }).click();
      await clickInDialog(page, 'SALTA');
    },
    request: { method: 'PUT', path: 'store/product/type/configurable/id/*' },
  },
  {
    name: 'publishing a product',
    address: products.address,
    prepare: offerProduct,
    open: (page, oldName) => expect(publish(page, oldName)).toBeVisible(),
    send: publish,
    gone: publish,
    request: { method: 'PUT', path: 'store/product/type/configurable/id/*/publish' },
    // A published product leaves this list, since its status is no longer 'UNPUBLISHED'.
    // `offersIn` drops the status and couldn't tell the two apart.
    list: async (anna) => {
      const { items }: { items: ConfigurableProduct[] } = await anna.ask('GET', `context/${NEW_SHOP}/store`);
      return items
        .filter(({ status }) => status === 'UNPUBLISHED')
        .map(({ text }) => ({ name: text.it?.title }));
    },
  },
];
