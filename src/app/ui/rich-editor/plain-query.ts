/*
 * Replaces a match with a single piece of text that takes its marks from `marksBetween`, and
 * counts matches by searching again from the end of the previous one.
 */
import { Fragment, Slice } from '@tiptap/pm/model';
import type { EditorState } from '@tiptap/pm/state';
import { SearchQuery, SearchResult } from 'prosemirror-search';

import { marksBetween } from './link-words';

/** Search that inserts the replacement literally. `SearchQuery` would read "$1" as a placeholder. */
export class PlainQuery extends SearchQuery {
  override getReplacements({ doc, schema }: EditorState, { from, to }: SearchResult) {
    const marks = marksBetween(doc, from, to);
    // ProseMirror allows no empty text nodes, so an empty replacement has to be an empty fragment.
    const replacement = this.replace ? Fragment.from(schema.text(this.replace, marks)) : Fragment.empty;
    return [{ from, to, insert: new Slice(replacement, 0, 0) }];
  }

  countIn(state: EditorState): number {
    let count = 0;
    let from = 0;
    // An invalid query makes `match` `false` at once, which gives a count of 0.
    for (let match = this.valid && this.findNext(state, from); match; match = this.findNext(state, from)) {
      count += 1;
      from = match.to;
    }
    return count;
  }
}
