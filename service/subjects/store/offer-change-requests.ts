import type { ConfigurableProduct } from '../../../src/contract/store';
import { newId } from '../../data/kept';
import { cover, icon } from '../../pictures/addresses';
import { refuse } from '../../requests/refusal';
import type { Requests } from '../../requests/serve';
import { boxFor } from '../boxes/asked-box';
import type { StoredBox } from '../boxes/data';
import { addContext } from '../boxes/new-boxes';
import { childrenOf } from '../boxes/tree';
import { belongsTo, mayOffer } from '../groups/membership';
import type { Person } from '../people/data';
import { courseCategories } from './categories';
import { StoredOffer, offers } from './data';
import { givenText } from './offer-text';
import { offerRecord } from './records';
import { sellersIn } from './sellers';

const EVENT = 2;

type Fields = Readonly<Record<string, unknown>>;

/** Offering courses, events and the like, and showing them to buyers. */
export const offerChangeRequests: Requests = {
  signedIn: {
    'POST store/product/type/configurable': ({ user, fields }): ConfigurableProduct => {
      const product: Fields = Object(fields.product);
      const box = boxFor(user, product.context_id);
      checkMayOffer(user, box);
      const { default_language, text } = givenText(product);
      const category_id = categoryWith(product.category_id);
      const provider_id = product.provider_id ? sellerIn(box, product.provider_id) : null;
      const context =
        fields.acceptedRule === 'yes'
          ? contextFor(user, box, category_id, text[default_language]!.title)
          : box;
      const offer: StoredOffer = {
        id: newId(),
        provider_id,
        context_id: context.id,
        image: null,
        category_id,
        default_language,
        status: 'UNPUBLISHED',
        allow_any_caps: 0,
        marketing_fee: 0,
        text,
      };
      offers.addFirst(offer);
      return offerRecord(offer);
    },

    'GET store/product/type/configurable/id/:id': ({ user, params }): ConfigurableProduct => {
      const offer = offerWith(params.id);
      boxFor(user, offer.context_id);
      return offerRecord(offer);
    },

    'PUT store/product/type/configurable/id/:id': ({ user, params, fields }): ConfigurableProduct => {
      const offer = editableOffer(user, params.id);
      const product: Fields = Object(fields.product);
      if ('image' in product) {
        return offerRecord(offers.change(offer, { image: String(product.image || '') || null }));
      }
      const { provider_id, category_id } = product;
      return offerRecord(
        offers.change(offer, {
          ...givenText(product),
          ...(category_id ? { category_id: categoryWith(category_id) } : {}),
          ...(provider_id ? { provider_id: sellerIn(boxFor(user, offer.context_id), provider_id) } : {}),
        }),
      );
    },

    'PUT store/product/type/configurable/id/:id/publish': ({ user, params }) => {
      const { id } = offers.change(editableOffer(user, params.id), { status: 'PUBLISHED' });
      return { id };
    },

    'PUT store/product/type/configurable/id/:id/unpublish': ({ user, params }) => {
      const { id } = offers.change(editableOffer(user, params.id), { status: 'UNPUBLISHED' });
      return { id };
    },
  },
};

const offerWith = (id: unknown): StoredOffer =>
  offers.all.find((offer) => offer.id === Number(id)) ??
  refuse('Questa offerta non esiste più.', 'This offer is gone.');

function editableOffer(user: Person, id: unknown): StoredOffer {
  const offer = offerWith(id);
  checkMayOffer(user, boxFor(user, offer.context_id));
  return offer;
}

function checkMayOffer(user: Person, box: StoredBox): void {
  if (!mayOffer(user, box)) {
    refuse(
      'Qui può offrire corsi solo chi se ne occupa. Chiedilo a un amministratore.',
      'Only those who look after the courses can offer any here. Ask an administrator.',
    );
  }
}

const categoryWith = (id: unknown): number =>
  courseCategories.find((category) => category.id === Number(id))?.id ??
  refuse('Scegli una categoria.', 'Choose a category.');

const sellerIn = (box: StoredBox, id: unknown): number =>
  sellersIn(box).find((seller) => seller.id === Number(id))?.id ??
  refuse('Questo Service Provider non vende qui.', 'This Service Provider does not sell here.');

/** Courses stand side by side in one context, events in another. */
function contextFor(user: Person, box: StoredBox, category: number, title: string): StoredBox {
  const [name, theme, descr] =
    category === EVENT
      ? ['Eventi', 'calendar', 'Un contesto per ogni evento.']
      : ['Corsi', 'book', 'Un contesto per ogni corso.'];
  const pictures = (variant: number) => ({ image: cover(theme, variant), cell_image: icon(theme) });
  const isShelf = (context: StoredBox) => context.parentid > 0 && context.name === name;
  const shelf =
    [box, ...childrenOf(box.id)].find((context) => isShelf(context) && belongsTo(user, context)) ??
    addContext(box, { name, descr, ...pictures(0) });
  return addContext(shelf, { name: title, ...pictures(childrenOf(shelf.id).length + 1) });
}
