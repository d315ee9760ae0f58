import type { Shop, ShopCoverageRow } from '../../../src/contract/training';
import { listed } from '../../requests/lists';
import { insistOn, refuse } from '../../requests/refusal';
import type { Requests, SignedInAsk } from '../../requests/serve';
import { isIn } from './asked-certificate';
import { PAGED, askedCategories, askedRegistry } from './asked-scope';
import { StoredCategory, StoredRegistry, docTypes } from './data';
import { presentItems } from './listed-items';
import { standingsOf, updatesOf } from './standing';

/**
 * Coverage of the shop that is linked to a box: how many of its people or things have the documents that they need. It
 * is the first shop in the registry of the box.
 */
export const shopRequests: Requests = {
  signedIn: {
    'GET kmxdata/:boxId/shop': (ask): Shop => {
      insistOn(ask.query, 'env');
      return askedShop(ask).shop;
    },

    'GET kmxdata/:boxId/shop-coverage': (ask): { items: ShopCoverageRow[]; total: number } => {
      insistOn(ask.query, 'env', ...PAGED);
      const { box, registry, shop } = askedShop(ask);
      const rows = coverage(registry, shop, askedCategories(ask.user, box));
      const { rows: items, total } = listed(rows, ask.query, {
        columns: {
          actual_coverage: ({ actual_coverage_perc }) => actual_coverage_perc,
          required_coverage: ({ target_percentage }) => target_percentage,
        },
      });
      return { items, total };
    },
  },
};

function askedShop({ user, params, query }: SignedInAsk) {
  const { box, registry } = askedRegistry(user, { ...query, context_id: params.boxId });
  const [
    shop = refuse(`A «${box.name}» non è collegato nessun negozio.`, `No shop is linked to “${box.name}”.`),
  ] = registry.shops;
  return { box, registry, shop };
}

/**
 * Returns a row for each first issue that at least one item of the shop needs. An item is covered only if it has the
 * updates as well.
 */
function coverage(
  registry: StoredRegistry,
  shop: Shop,
  offered: readonly StoredCategory[],
): ShopCoverageRow[] {
  const standingsInShop = presentItems(registry)
    .filter(({ shopId }) => shopId === shop.id)
    .map((item) => standingsOf(item));
  return docTypes.all
    .filter((docType) => docType.type === 'PRIMO CORSO' && isIn(offered, docType))
    .flatMap((docType) => {
      const counting = [docType, ...updatesOf(docType)];
      const needing = standingsInShop.filter((standings) => standings.some((one) => one.docType === docType));
      const covered = needing.filter((standings) =>
        standings.every((one) => !one.isLacking || !counting.includes(one.docType)),
      );
      const { id, title, target_percentage, target_area } = docType;
      const row = {
        id,
        title,
        // Rounded down: rounding up could show 100% or a reached target too early.
        actual_coverage_perc: Math.floor((100 * covered.length) / needing.length),
        actual_coverage_count: covered.length,
        target_percentage,
        target_area,
        updates: counting.map((one) => one.id),
        shop_ref_id: shop.ref_id,
        total_users: standingsInShop.length,
      };
      return needing.length > 0 ? row : [];
    });
}
