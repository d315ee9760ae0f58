import type { ContentItem } from '../../../contract/attachments';
import { endingOf } from '../../core/downloads/saved-name';
import type { ItemWords } from '../content-service';

/**
 * Completes the texts of a document before they are saved. The file name keeps its extension unless the user enters
 * another one, and an empty title becomes the file name.
 */
export function settledWords(type: ContentItem['type'], words: ItemWords, nameBefore = ''): ItemWords {
  if (words.filename === undefined) {
    return words;
  }
  const name = words.filename.trim();
  const isWhole = !name || type === 'weblink' || endingOf(name);
  const ending = isWhole ? undefined : endingOf(nameBefore);
  const filename = ending ? `${name}.${ending}` : name;
  return { ...words, filename, title: words.title.trim() || filename };
}
