import type { ContentItem } from '../../../contract/attachments';
import { endingOf } from '../../core/downloads/saved-name';

/**
 * Completes the new name of a document before it is saved: it keeps its extension unless the user enters another one.
 */
export function settledName(
  name: string,
  { type, filename = '' }: Pick<ContentItem, 'type'> & Partial<Pick<ContentItem, 'filename'>>,
): string {
  const typed = name.trim();
  const isWhole = !typed || type === 'weblink' || endingOf(typed);
  const ending = isWhole ? undefined : endingOf(filename);
  return ending ? `${typed}.${ending}` : typed;
}
