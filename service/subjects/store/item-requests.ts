/*
 * Answers the requests that list, create, change and publish items. Those for a single item first
 * look up its product for the signed-in user, then read the form, and only then touch the shared
 * `items` store. This order keeps a refused request from leaving anything half done. Each new item
 * gets a group of its own, which stays the same from then on.
 */
import type { SimpleProduct } from '../../../src/contract/store';
import { newId } from '../../data/kept';
import { required } from '../../requests/fields';
import { refuse } from '../../requests/refusal';
import type { Requests } from '../../requests/serve';
import { boxFor } from '../boxes/asked-box';
import { idsFrom } from '../boxes/tree';
import { addGroup } from '../groups/data';
import { editableOffer, offerFor, offerWith } from './asked-offer';
import { StoredItem, StoredOffer, items } from './data';
import { givenItem, givenPrice } from './item-fields';
import { publication } from './publication';
import { itemRecord } from './records';

type Fields = Readonly<Record<string, unknown>>;

/** Items: the sizes in which a product is sold. */
export const itemRequests: Requests = {
  signedIn: {
    'GET context/:id/simple-products': ({ user, params }): Record<string, SimpleProduct> | [] => {
      const boxIds = idsFrom(boxFor(user, params.id));
      const found = items.all
        .map((item) => ({ item, product: offerWith(item.entity.configurable_id) }))
        .filter(({ product }) => boxIds.has(product.context_id))
        .map(({ item, product }) => [item.entity.id, itemRecord(item, product)]);
      // An empty result is sent as an empty array instead of an empty object, so callers have to
      // expect both shapes.
      return found.length > 0 ? Object.fromEntries(found) : [];
    },

    'POST store/product/type/simple': ({ user, fields }): SimpleProduct => {
      const given: Fields = Object(fields.product);
      const product = editableOffer(user, given.configurable_id);
      const { price, currency } = given;
      const item: StoredItem = {
        ...givenItem(given, product),
        price: givenPrice({ price, currency, vat_included: 1 }),
        // `newGroup` has to run after all checks: it stores a group, which must not stay behind if the item is refused.
        entity: {
          id: newId(),
          configurable_id: product.id,
          group_id: newGroup(given, product),
          status: 'UNPUBLISHED',
          hide_total_seats: '0',
        },
      };
      // Added in front, because items are listed newest first.
      items.addFirst(item);
      return itemRecord(item, product);
    },

    'PUT store/product/type/simple/id/:id': ({ user, params, fields }): SimpleProduct => {
      const item = itemWith(params.id);
      const product = editableOffer(user, item.entity.configurable_id);
      const given: Fields = Object(fields.product);
      // The id may arrive as text, hence `Number`. A missing one becomes NaN, which equals
      // nothing, so the request is refused.
      if (Number(given.group_id) !== item.entity.group_id) {
        refuse('Il gruppo di un articolo non si può cambiare.', "The group of an item can't be changed.");
      }
      // Keeps the stored value if the form has none, and stores text even if a number was sent.
      const hide_total_seats = String(given.hide_total_seats ?? item.entity.hide_total_seats);
      // The arguments are evaluated before `change` runs, so a refusal by `givenItem` or
      // `givenPrice` leaves the item as it was.
      return itemRecord(
        items.change(item, {
          entity: { ...item.entity, hide_total_seats },
          ...givenItem(given, product),
          price: givenPrice(Object(given.price)),
        }),
        product,
      );
    },

    ...publication('store/product/type/simple/id', ({ user, params }, status) => {
      const item = itemWith(params.id);
      // The result isn't used. The call comes before the change, so that the status stays the same
      // if the user is refused.
      offerFor(user, item.entity.configurable_id);
      items.change(item, { entity: { ...item.entity, status } });
    }),
  },
};

/**
 * Ids from the path are text, while stored ones are numbers, hence the conversion.
 */
const itemWith = (id: unknown): StoredItem =>
  items.all.find(({ entity }) => entity.id === Number(id)) ??
  refuse('Questo articolo non esiste più.', 'This item no longer exists.');

/** Creates the group that buyers of the item will join. */
function newGroup({ group_id, group_name }: Fields, { context_id }: StoredOffer): number {
  // A new item can't join an existing group: the form has to say "NEW".
  if (group_id !== 'NEW') {
    refuse('Per un nuovo articolo serve un nuovo gruppo.', 'A new item needs a new group.');
  }
  // The name is checked before `addGroup`, so a missing one leaves no group behind.
  const name = required(group_name, 'Inserisci un nome per il gruppo.', 'Enter a name for the group.');
  return addGroup({ boxId: context_id, name, descr: '' }).id;
}
