/*
 * Sends the shop's product requests as signed-in callers and checks the answers, from creating a
 * product to publishing it. A configurable product comes first, and a simple product then refers
 * to it through configurable_id; offer and create send these two requests with valid defaults that
 * a test overrides field by field. Both return the answer unchecked, so a refusal comes back as an
 * ordinary value and is compared with refused. The callers differ in their rights, which one of
 * the tests changes on the way.
 */
import type { Group } from '../src/contract/groups';
import type { ConfigurableProduct, SimpleProduct } from '../src/contract/store';
import { Caller, test } from './callers';
import { expect } from './fixtures';

const FARM = 9;
const BOXES_OF_THE_WEEK = 901;
const ORCHARD = 31;
/**
 * Group that the test of rights takes away from the context FARM, after which bruno's requests are
 * refused.
 */
const COUNTER = 531;
/**
 * With toEqual this matches an object whose one property is error; the wording of the message is
 * left open.
 */
const refused = { error: expect.any(String) };

/**
 * The given fields are spread last, so they win over the defaults. A refused request also
 * resolves, with an error object in place of the typed product.
 */
const offer = (caller: Caller, given: object = {}): Promise<ConfigurableProduct> => {
  const product = {
    default_language: 'it',
    title: { it: 'Composta di mele', en: 'Apple compote' },
    ingredients: { it: 'Mele, e basta.' },
    category_id: 34,
    provider_id: 61,
    context_id: ORCHARD,
    allow_any_caps: 1,
    cluster: '4',
    ...given,
  };
  return caller.ask('POST', 'store/product/type/configurable', { product, acceptedRule: 'no' });
};

/**
 * Valid input without a configurable_id, which the caller of create has to add. The group_id NEW
 * asks for a new group, which gets its name from group_name.
 */
const jar = {
  title: { it: 'Vasetto grande' },
  description: {},
  weight: 500,
  weight_unit: 'g',
  total_qty: 20,
  dimension: { length: 40, width: 30, height: 20, package_weight: 2 },
  price: 12,
  currency: 'EUR',
  marketing_fee: 120,
  logistics_fee: 500,
  cluster: '4',
  group_id: 'NEW',
  group_name: 'Vasetto grande',
};

const create = (caller: Caller, given: object): Promise<SimpleProduct> =>
  caller.ask('POST', 'store/product/type/simple', { product: { ...jar, ...given } });

test('a product has the texts, categories and fee of the food shop', async ({ signedIn }) => {
  const anna = await signedIn('anna');
  const bread = await offer(anna);
  expect(bread).toMatchObject({
    category_id: 34,
    marketing_fee: 10,
    allow_any_caps: 1,
    status: 'UNPUBLISHED',
    text: { languages: ['it', 'en'], it: { ingredients: 'Mele, e basta.' }, en: { title: 'Apple compote' } },
  });
  // The fee follows the category: 34 gives 10, 33 gives 8 and, further down, 35 gives 12.
  expect(await offer(anna, { category_id: 33 })).toMatchObject({ marketing_fee: 8 });
  // Each case overrides the valid defaults. The last one names English as the default language but
  // has only an Italian title.
  for (const wrong of [
    { category_id: 1 },
    { provider_id: 51 },
    { default_language: 'en', title: { it: 'X' } },
  ]) {
    expect(await offer(anna, wrong), JSON.stringify(wrong)).toEqual(refused);
  }

  const change = (product: object) =>
    anna.ask('PUT', `store/product/type/configurable/id/${bread.id}`, { product });
  const picture = 'https://elsewhere.example/apple.jpg';
  // Although cover_image is sent too, the answer may differ from the created product only in
  // image.
  expect(await change({ cover_image: picture, image: picture })).toEqual({ ...bread, image: picture });
  const title = { it: 'Composta' };
  // Neither image nor provider_id is sent here, so both must survive from the earlier requests.
  expect(await change({ default_language: 'it', title, category_id: 35, allow_any_caps: 0 })).toMatchObject({
    category_id: 35,
    marketing_fee: 12,
    allow_any_caps: 0,
    image: picture,
    provider_id: 61,
  });
});

test('a new item creates a group, and keeps it and its price when changed', async ({ signedIn }) => {
  const anna = await signedIn('anna');
  const list = () => anna.ask('GET', `context/${ORCHARD}/simple-products`);
  expect(await list()).toEqual([]);
  // The product is offered in context 3101, yet its item is expected in the list of ORCHARD, while
  // the group is looked up at place 3101.
  const { id: configurable_id } = await offer(anna, { context_id: 3101 });
  const item = await create(anna, { configurable_id });
  const { id, group_id } = item.entity;
  expect(item.text).toEqual({
    languages: ['it'],
    it: { title: 'Vasetto grande' },
    configurable_title: 'Composta di mele',
  });
  expect(await list()).toEqual({ [id]: item });
  const groups: Group[] = await anna.ask('POST', 'service/serviceAPI', {
    action: 'get-groups',
    'place-id': 3101,
  });
  expect(groups.find((group) => group.id === group_id)).toMatchObject({
    name: 'Vasetto grande',
    category: '1',
  });

  // Overrides the NEW of the jar with the group that already exists, because a change that asks
  // for a new group is refused.
  const change = (product: object): Promise<SimpleProduct> =>
    anna.ask('PUT', `store/product/type/simple/id/${id}`, { product: { ...jar, group_id, ...product } });
  const price = { ...item.price, price: 12.5 };
  // The storage duration is sent at the top level of the product but comes back inside general.
  expect(await change({ price, max_storage_duration: 30 })).toEqual({
    ...item,
    price,
    general: { ...item.general, max_storage_duration: 30 },
  });
  expect(await change({ price, group_id: 'NEW' })).toEqual(refused);
  expect(await anna.ask('PUT', `store/product/type/simple/id/${id}/publish`)).toEqual({ id });
  expect((await list())[id]).toMatchObject({ entity: { group_id, status: 'PUBLISHED' }, price });
});

test('refuses items with missing or invalid fields', async ({ signedIn }) => {
  const anna = await signedIn('anna');
  const { id: configurable_id } = await offer(anna);
  // Each case spoils one field of a valid item. The price 0.09 and the quantity -1 lie just below
  // the accepted limits, which the end of this test tries with 0.1 and 0.
  for (const wrong of [
    { title: { en: 'Large jar' } },
    { price: 0.09 },
    { price: '' },
    { currency: 'CHF' },
    { weight: '' },
    { weight_unit: 'lb' },
    { total_qty: -1 },
    { dimension: { ...jar.dimension, height: null } },
    { marketing_fee: 123.5 },
    { logistics_fee: undefined },
    { group_name: ' ' },
    { configurable_id: 0 },
  ]) {
    // The message tells which case failed. For the undefined fee it reads {}, since JSON.stringify
    // drops such a property.
    expect(await create(anna, { configurable_id, ...wrong }), JSON.stringify(wrong)).toEqual(refused);
  }
  // A refused request must leave nothing behind. Each of them could have created a group too, so
  // the groups are counted as well.
  expect(await anna.ask('GET', `context/${ORCHARD}/simple-products`)).toEqual([]);
  const { groups } = await anna.ask('GET', `context/${ORCHARD}/groups`);
  expect(groups).toHaveLength(3);
  expect(await create(anna, { configurable_id, price: 0.1, total_qty: 0 })).not.toHaveProperty('error');
});

test('only people who manage the shop can create and change products, but everybody can publish them', async ({
  signedIn,
}) => {
  const [anna, bruno, carla] = [await signedIn('anna'), await signedIn('bruno'), await signedIn('carla')];
  const product = await offer(bruno, { context_id: BOXES_OF_THE_WEEK });
  const item = await create(bruno, { configurable_id: product.id });
  const { group_id, id } = item.entity;
  const jam = { default_language: 'it', title: { it: 'Composta di mele' } };
  // Two creations and two changes, sent at once. The answers keep the order of the array, so they
  // can be compared with four refusals.
  const tries = (caller: Caller) =>
    Promise.all([
      offer(caller, { context_id: FARM }),
      create(caller, { configurable_id: product.id }),
      caller.ask('PUT', `store/product/type/configurable/id/${product.id}`, { product: jam }),
      caller.ask('PUT', `store/product/type/simple/id/${id}`, {
        product: { ...jar, group_id, price: item.price },
      }),
    ]);
  expect(await tries(carla)).toEqual(Array(4).fill(refused));
  // Bruno could create the product and its item above; without this group the same kind of
  // requests must fail for him.
  await anna.ask('PUT', `courses/setting/context/${FARM}`, { action: 'REMOVE', group_id: COUNTER });
  expect(await tries(bruno)).toEqual(Array(4).fill(refused));
  const picture = { product: { image: '' } };
  // The product has no picture yet, so emptying it changes nothing and the answer equals the
  // product as created.
  expect(await carla.ask('PUT', `store/product/type/configurable/id/${product.id}`, picture)).toEqual(
    product,
  );
  // Unpublishing comes last so that the product has its first status again when the search below
  // compares it with the created one.
  for (const path of [`configurable/id/${product.id}`, `simple/id/${id}`]) {
    expect(await carla.ask('PUT', `store/product/type/${path}/publish`)).not.toHaveProperty('error');
    expect(await carla.ask('PUT', `store/product/type/${path}/unpublish`)).not.toHaveProperty('error');
  }

  const { items } = await carla.ask('GET', `context/${BOXES_OF_THE_WEEK}/store?cluster=4&search=composta`);
  expect(items).toEqual([product]);
  // An administrator succeeds with the same requests, so only the missing right was the reason.
  expect(await tries(anna)).not.toContainEqual(refused);
});

test('the seed data has shops of every size, with a few incomplete products', async ({ signedIn }) => {
  const anna = await signedIn('anna');
  // Compares the products of a box with its simple products. A product counts as without items if
  // no simple product names it as its configurable_id.
  const shop = async (box: number) => {
    const { items, total } = await anna.ask('GET', `context/${box}/store`);
    // The store must return its products unpaged, or the counts below would cover only a part of
    // them.
    expect(items).toHaveLength(total);
    const sizes: SimpleProduct[] = Object.values(await anna.ask('GET', `context/${box}/simple-products`));
    const sold = new Set(sizes.map(({ entity }) => entity.configurable_id));
    return {
      total,
      withoutPicture: items.filter(({ image }: ConfigurableProduct) => !image).length,
      withoutItems: items.filter(({ id }: ConfigurableProduct) => !sold.has(id)).length,
    };
  };
  expect(await shop(FARM)).toEqual({ total: 40, withoutPicture: 1, withoutItems: 1 });
  expect(await shop(30)).toMatchObject({ total: 500 });
  expect(await shop(ORCHARD)).toMatchObject({ total: 0 });
});
