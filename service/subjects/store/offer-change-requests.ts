/*
 * Turns the untyped body of a request into a stored offer and answers with the record that
 * `offerRecord` builds from it. When an offer is created, its box is looked up and checked first,
 * then the words, category and seller are validated, and only then is anything stored. A change
 * runs through the same helpers, but hands them the stored text so that fields left out of the
 * body survive. Creation can also open a context of its own for the offer, which then takes the
 * place of the asked box as the offer's home.
 */
import type { ConfigurableProduct } from '../../../src/contract/store';
import { newId } from '../../data/kept';
import { cover, icon } from '../../pictures/addresses';
import { refuse } from '../../requests/refusal';
import type { Requests } from '../../requests/serve';
import { boxFor } from '../boxes/asked-box';
import type { StoredBox } from '../boxes/data';
import { addContext } from '../boxes/new-boxes';
import { childrenOf } from '../boxes/tree';
import { belongsTo } from '../groups/membership';
import type { Person } from '../people/data';
import { checkMayOffer, editableOffer, offerFor } from './asked-offer';
import { categoryIn } from './categories';
import { StoredOffer, offers } from './data';
import { givenLanguage, givenText } from './offer-text';
import { publication } from './publication';
import { offerRecord } from './records';
import { sellersIn } from './sellers';

const EVENT = 2;

type Fields = Readonly<Record<string, unknown>>;

/** Creates, changes and publishes offers: courses, events and food. */
export const offerChangeRequests: Requests = {
  signedIn: {
    'POST store/product/type/configurable': ({ user, fields }): ConfigurableProduct => {
      // `Object(undefined)` is an empty object, so a body without a product reads as one with no
      // fields instead of throwing here.
      const product: Fields = Object(fields.product);
      const box = boxFor(user, product.context_id);
      checkMayOffer(user, box);
      const given = { ...givenWords(product), ...categoryIn(box, product.category_id) };
      const provider_id = product.provider_id ? sellerIn(box, product.provider_id) : undefined;
      // `contextFor` creates contexts, so it has to run after the words, category and seller were
      // accepted. Otherwise a refusal would leave an empty context behind. The title exists at
      // this point because `givenText` refuses a text without one in the default language.
      const context =
        fields.acceptedRule === 'yes'
          ? contextFor(user, box, given.category_id, given.text[given.default_language]!.title)
          : box;
      const offer: StoredOffer = {
        id: newId(),
        provider_id,
        context_id: context.id,
        status: 'UNPUBLISHED',
        ...given,
      };
      offers.addFirst(offer);
      return offerRecord(offer);
    },

    'GET store/product/type/configurable/id/:id': ({ user, params }): ConfigurableProduct =>
      offerRecord(offerFor(user, params.id)),

    'PUT store/product/type/configurable/id/:id': ({ user, params, fields }): ConfigurableProduct => {
      const product: Fields = Object(fields.product);
      // The mere presence of the `image` key makes this a change of the picture alone, and other
      // fields in the same body are ignored. A null or empty image becomes undefined, which means
      // no picture.
      if ('image' in product) {
        const image = String(product.image || '') || undefined;
        return offerRecord(offers.change(offerFor(user, params.id), { image }));
      }
      const offer = editableOffer(user, params.id);
      const { provider_id, category_id } = product;
      const box = boxFor(user, offer.context_id);
      // Category and seller enter the change only if they were sent, since an empty object adds no
      // key. The words are built anew each time, so the body must name a valid default language
      // even when only the seller changes.
      return offerRecord(
        offers.change(offer, {
          ...givenWords(product, offer.text),
          ...(category_id ? categoryIn(box, category_id) : {}),
          ...(provider_id ? { provider_id: sellerIn(box, provider_id) } : {}),
        }),
      );
    },

    ...publication('store/product/type/configurable/id', ({ user, params }, status) => {
      offers.change(offerFor(user, params.id), { status });
    }),
  },
};

/**
 * `before` is passed only for a change. `allow_any_caps` becomes 1 for 1, "1" or true, and 0 for
 * any other value, including a missing one.
 */
function givenWords(
  product: Fields,
  before?: StoredOffer['text'],
): Pick<StoredOffer, 'default_language' | 'text' | 'allow_any_caps'> {
  const default_language = givenLanguage(product.default_language);
  return {
    default_language,
    text: givenText(product, default_language, before),
    allow_any_caps: Number(product.allow_any_caps) === 1 ? 1 : 0,
  };
}

/**
 * Returns the id of the seller that was found, not the value from the request, so "12" is stored
 * as the number 12. Text that isn't a number becomes NaN, matches no seller and ends in the
 * refusal.
 */
const sellerIn = (box: StoredBox, id: unknown): number =>
  sellersIn(box).find((seller) => seller.id === Number(id))?.id ??
  refuse(
    `Questo Service Provider non può vendere in «${box.name}». Scegline un altro.`,
    `This Service Provider can't sell in “${box.name}”. Choose another one.`,
  );

/** Creates a context for the offer, inside of one that collects all courses ("Corsi") or events ("Eventi"). */
function contextFor(user: Person, box: StoredBox, category: number, title: string): StoredBox {
  // Category 2 gives "Eventi" with the calendar pictures. Any other category falls through to
  // "Corsi".
  const [name, theme, descr] =
    category === EVENT
      ? ['Eventi', 'calendar', 'Un contesto per ogni evento.']
      : ['Corsi', 'book', 'Un contesto per ogni corso.'];
  const pictures = (variant: number) => ({ image: cover(theme, variant), cell_image: icon(theme) });
  // The name alone isn't enough: a box whose `parentid` is 0 is never taken as the shelf, even if
  // it is called "Corsi".
  const isShelf = (context: StoredBox) => context.parentid > 0 && context.name === name;
  // The box itself is tried before its children, so an offer made inside "Corsi" lands there and
  // doesn't get a second "Corsi" below it. A shelf that the user doesn't belong to is passed over,
  // and a new one is added.
  const shelf =
    [box, ...childrenOf(box.id)].find((context) => isShelf(context) && belongsTo(user, context)) ??
    addContext(box, { name, descr, ...pictures(0) });
  // The number of siblings picks the variant of the cover: with three contexts in the shelf the
  // new one gets variant 4. Variant 0 is used for the shelf itself.
  return addContext(shelf, { name: title, ...pictures(childrenOf(shelf.id).length + 1) });
}
