import type { Page } from '@playwright/test';

import type { ConfigurableProduct, SimpleProduct, SimpleProductForm } from '../../src/contract/store';
import type { Caller } from '../callers';
import { dialog, expect } from '../fixtures';
import type { Deed } from './deed';
import { saveButton } from './steps';

/** Id of the box "Orto Frandoli", a farm shop. */
const FARM = 9;

/** Adds an item to a product, by default to the first product of the shop. */
export async function createItem(anna: Caller, title: string, id?: number): Promise<void> {
  const { items }: { items: ConfigurableProduct[] } = await anna.ask('GET', `context/${FARM}/store`);
  const product: SimpleProductForm['product'] = {
    title: { it: title },
    description: {},
    weight: 1,
    weight_unit: 'kg',
    total_qty: 20,
    dimension: { length: 40, width: 30, height: 20, package_weight: 2 },
    price: 12,
    currency: 'EUR',
    marketing_fee: 120,
    logistics_fee: 500,
    configurable_id: id ?? items[0].id,
    cluster: '4',
    group_id: 'NEW',
    group_name: title,
  };
  await anna.ask('POST', 'store/product/type/simple', { product });
}

/** The form has a hidden title field for each other language. `getByRole` finds only the visible one. */
const title = (page: Page) => dialog(page).getByRole('textbox', { name: 'Nome' });

const ofItems = {
  address: `context/${FARM}/products/items`,
  field: title,
  send: saveButton,
  shown: (page: Page) => page.getByRole('row'),
  list: async (anna: Caller) => {
    const items: SimpleProduct[] = Object.values(await anna.ask('GET', `context/${FARM}/simple-products`));
    return items.map(({ text }) => ({ name: text.it?.title }));
  },
};

export const itemDeeds: Deed[] = [
  {
    name: 'creating an item of a product',
    ...ofItems,
    open: async (page) => {
      await beginItem(page);
      await chooseProduct(page, 'Caprino');
      await dialog(page).getByRole('button', { name: 'Prossimo' }).click();
    },
    complete: fillIn,
    request: { method: 'POST', path: 'store/product/type/simple' },
  },
  {
    name: 'renaming an item of a product',
    ...ofItems,
    prepare: (anna, oldName) => createItem(anna, oldName),
    open: (page, oldName) =>
      page.getByRole('button', { name: new RegExp(`^Modifica: .*, ${oldName}$`) }).click(),
    request: { method: 'PUT', path: 'store/product/type/simple/id/*' },
  },
];

export const beginItem = (page: Page) =>
  page.getByRole('main').getByRole('button', { name: 'Crea Articolo' }).click();

export async function chooseProduct(page: Page, name: string): Promise<void> {
  const field = dialog(page).getByRole('combobox', { name: 'Seleziona un prodotto' });
  await expect(field).toBeVisible();
  // The product is already chosen if the form was restored after an error.
  if (!(await dialog(page).getByRole('row', { name }).isVisible())) {
    await field.fill(name);
    await page.getByRole('option', { name }).click();
  }
}

/** Fills in all required fields of a new item except its name. */
export async function fillIn(page: Page): Promise<void> {
  const fields = {
    'Peso/Volume netto': '1,5',
    Quantità: '20',
    Lunghezza: '40',
    Larghezza: '30',
    Altezza: '20',
    'Peso (kg)': '2',
    Prezzo: '12,50',
  };
  for (const [name, text] of Object.entries(fields)) {
    await dialog(page).getByLabel(name).fill(text);
  }
}
