/*
 * Answers the list requests for media, files, notes and events of a box. Each one goes through the
 * same steps: collect the items of the box, keep those of the right kind that the user may see,
 * arrange them by the request's fields, cut out a page and turn it into records.
 */
import { Family as Kind, families } from '../../src/contract/families';
import { itemsIn, maySee } from '../data/items';
import type { StoredItem } from '../data/model';
import type { Family, SignedInAsk } from '../family';
import { arranged, pageOf } from '../lists';
import { plainText } from '../plain-text';
import { boxFor } from '../reach';
import { listedItem, titleOf } from '../records/listed-items';

/** All that messages have brought to a box, by its kind. Of notes and events, always with those of deeper levels. */
export const contentLists: Family = {
  signedIn: {
    'POST media/update get': (ask) => paged(ask, 'media', ask.fields.in_all_child === 'yes'),
    'POST doc/updateDoc get': (ask) => paged(ask, 'files', ask.fields.in_all_child === 'yes'),
    'POST blog/updateBlog get': (ask) => paged(ask, 'blogging', true),
    'POST planner/planUpdate get': (ask) => listed(ask, 'planner', true, 'datefirst').rows,
  },
};

function paged(ask: SignedInAsk, kind: Kind, andBelow: boolean) {
  const { rows, total } = listed(ask, kind, andBelow);
  // Only page 1 comes with the total; later pages are the bare rows.
  return Number(ask.fields.page_number) === 1 ? { data: rows, total } : rows;
}

/**
 * Left out or undefined, the order is the one in the request. Events pass a fixed one, which
 * overrides whatever was sent.
 */
function listed({ user, fields }: SignedInAsk, kind: Kind, andBelow: boolean, order_by = fields.order_by) {
  const seen = itemsIn(boxFor(user, fields.objid), andBelow).filter(
    (item) => families[item.type] === kind && maySee(user, item),
  );
  const found = arranged(seen.map(searchable), { ...fields, order_by });
  // Records are made for the page alone, while the total counts all that was found.
  return {
    rows: pageOf(found, fields).map(({ item }) => listedItem(item, user)),
    total: found.length,
  };
}

/**
 * Puts the texts of an item into one shape for arranging, whatever its type. The item travels
 * along so that its record can be made afterwards.
 */
function searchable(item: StoredItem) {
  const texts = [
    item.description,
    'descr' in item && item.descr,
    'filename' in item && item.filename,
    item.type === 'blogging' && plainText(item.content),
  ];
  return { id: item.id, name: titleOf(item), descr: texts.filter(Boolean).join(' '), item };
}
