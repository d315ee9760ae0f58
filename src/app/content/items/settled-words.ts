import type { ContentItem } from '../../../contract/attachments';
import { endingOf } from '../../core/downloads/saved-name';
import type { ItemWords } from '../content-service';

/**
 * A document keeps the ending that opens it, unless somebody writes another one. Without a title of its own it is
 * listed by its file name, whatever that becomes.
 */
export function settledWords(type: ContentItem['type'], before: ItemWords, after: ItemWords): ItemWords {
  if (after.filename === undefined) {
    return after;
  }
  const name = after.filename.trim();
  const ending = type === 'weblink' || endingOf(name) ? undefined : endingOf(before.filename ?? '');
  const filename = ending ? `${name}.${ending}` : name;
  return { ...after, filename, title: after.title === before.filename ? filename : after.title };
}
