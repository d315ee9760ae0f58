import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  computed,
  effect,
  inject,
  input,
  output,
  signal,
} from '@angular/core';
import { mdiChevronDown, mdiChevronUp } from '@mdi/js';
import type { Editor } from '@tiptap/core';
import { Fragment, Slice } from '@tiptap/pm/model';
import type { Command, EditorState } from '@tiptap/pm/state';
import {
  SearchQuery,
  SearchResult,
  findNext,
  findPrev,
  replaceAll,
  replaceNext,
  setSearchState,
} from 'prosemirror-search';

import { TranslatePipe } from '../../startup/translate-pipe';
import { VnControl } from '../forms/vn-control';
import { VnField } from '../forms/vn-field';
import { close } from '../icons';
import { VnIcon } from '../vn-icon';

/** Takes the new words as they are: "$1" is a price. */
class PlainQuery extends SearchQuery {
  override getReplacements({ doc, schema }: EditorState, { from, to }: SearchResult) {
    const marks = doc.resolve(from).marksAcross(doc.resolve(to));
    const words = this.replace ? Fragment.from(schema.text(this.replace, marks)) : Fragment.empty;
    return [{ from, to, insert: new Slice(words, 0, 0) }];
  }
}

/** Finds words in the text, and puts others in their place. */
@Component({
  selector: 'vn-find',
  imports: [TranslatePipe, VnControl, VnField, VnIcon],
  template: `
    <vn-field [label]="'EDITOR.FIND_WORDS' | translate">
      <input autocomplete="off" [(vnControl)]="words" (keydown.enter)="$event.preventDefault(); run(next)" />
    </vn-field>
    <vn-field [label]="'EDITOR.REPLACE_WITH' | translate">
      <input
        autocomplete="off"
        [(vnControl)]="others"
        (keydown.enter)="$event.preventDefault(); run(replace)"
      />
    </vn-field>
    <div class="buttons">
      <output>{{ words() && ('EDITOR.FOUND' | translate) + ' ' + found() }}</output>
      <button
        type="button"
        class="vn-icon-button"
        [attr.aria-label]="'EDITOR.FIND_PREVIOUS' | translate"
        (click)="run(previous)"
      >
        <vn-icon [path]="icons.up" />
      </button>
      <button
        type="button"
        class="vn-icon-button"
        [attr.aria-label]="'EDITOR.FIND_NEXT' | translate"
        (click)="run(next)"
      >
        <vn-icon [path]="icons.down" />
      </button>
      <button type="button" class="vn-button quiet" (click)="run(replace)">
        {{ 'EDITOR.REPLACE' | translate }}
      </button>
      <button type="button" class="vn-button quiet" (click)="run(all)">
        {{ 'EDITOR.REPLACE_ALL' | translate }}
      </button>
      <button
        type="button"
        class="vn-icon-button"
        [attr.aria-label]="'VERBS.CLOSE' | translate"
        (click)="closed.emit()"
      >
        <vn-icon [path]="icons.close" />
      </button>
    </div>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnFind {
  readonly editor = input.required<Editor>();
  readonly state = input.required<EditorState>();
  readonly closed = output();

  protected readonly words = signal('');
  protected readonly others = signal('');
  private readonly query = computed(
    () => new PlainQuery({ search: this.words(), replace: this.others(), literal: true }),
  );
  protected readonly found = computed(() => countOf(this.query(), this.state()));

  protected readonly next = findNext;
  protected readonly previous = findPrev;
  protected readonly replace = replaceNext;
  protected readonly all = replaceAll;
  protected readonly icons = { close, down: mdiChevronDown, up: mdiChevronUp };

  constructor() {
    effect(() => this.show(this.query()));
    inject(DestroyRef).onDestroy(() => this.show(new SearchQuery({ search: '' })));
  }

  protected run(command: Command): void {
    const { view } = this.editor();
    command(view.state, view.dispatch);
    // The text has no focus, without which the editor scrolls to nothing.
    view.dom.querySelector('.ProseMirror-active-search-match')?.scrollIntoView({ block: 'center' });
  }

  private show(query: SearchQuery): void {
    const { isDestroyed, view } = this.editor();
    if (!isDestroyed) {
      view.dispatch(setSearchState(view.state.tr, query));
    }
  }
}

function countOf(query: SearchQuery, state: EditorState): number {
  let count = 0;
  let from = 0;
  for (let match = query.valid && query.findNext(state, from); match; match = query.findNext(state, from)) {
    count += 1;
    from = match.to;
  }
  return count;
}
