import type { ContentItem } from '../../../contract/attachments';
import { endingOf } from '../../core/downloads/saved-name';
import type { ItemWords } from '../content-service';

/**
 * A document keeps the ending that opens it, unless somebody writes another one. Without a title of its own it goes by
 * its file name.
 */
export function settledWords(type: ContentItem['type'], words: ItemWords, nameBefore = ''): ItemWords {
  if (words.filename === undefined) {
    return words;
  }
  const name = words.filename.trim();
  const ending = type === 'weblink' || endingOf(name) ? undefined : endingOf(nameBefore);
  const filename = ending ? `${name}.${ending}` : name;
  return { ...words, filename, title: words.title.trim() || filename };
}
