/*
 * Finds and replaces words through the `prosemirror-search` plugin of the editor. The two inputs
 * are signals that form one query; an `effect` hands it to the editor, which highlights the
 * matches, and the buttons run the search commands of the library on that state. The number of
 * matches is computed from the query and the `state` input. When the panel goes away, an empty
 * query removes the highlights.
 */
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
import type { Command, EditorState } from '@tiptap/pm/state';
import { SearchQuery, findNext, findPrev, replaceAll, replaceNext, setSearchState } from 'prosemirror-search';

import { TranslatePipe } from '../../startup/translate-pipe';
import { VnControl } from '../forms/vn-control';
import { VnField } from '../forms/vn-field';
import { close } from '../icons';
import { VnIcon } from '../vn-icon';
import { PlainQuery } from './plain-query';

/** Panel to find and replace words in the text. */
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
  /**
   * Passed in beside the editor so that `found` is counted again when the text changes: a change
   * inside the editor object alone wouldn't notify a signal.
   */
  readonly state = input.required<EditorState>();
  readonly closed = output();

  protected readonly words = signal('');
  protected readonly others = signal('');
  /**
   * With `literal`, a typed "\n" is searched as a backslash and an "n", not as a line break.
   */
  private readonly query = computed(
    () => new PlainQuery({ search: this.words(), replace: this.others(), literal: true }),
  );
  protected readonly found = computed(() => this.query().countIn(this.state()));

  protected readonly next = findNext;
  protected readonly previous = findPrev;
  /**
   * Replaces the match that is selected and moves to the next one. If none is selected yet, the
   * first use only selects a match.
   */
  protected readonly replace = replaceNext;
  protected readonly all = replaceAll;
  protected readonly icons = { close, down: mdiChevronDown, up: mdiChevronUp };

  constructor() {
    // `show` also reads the `editor` input, so the effect runs again for another editor and not
    // just for another query.
    effect(() => this.show(this.query()));
    // The search state belongs to the editor, which can outlive this panel, so the highlights
    // would otherwise stay.
    inject(DestroyRef).onDestroy(() => this.show(new SearchQuery({ search: '' })));
  }

  /**
   * Runs a search command on the current state. Its result is ignored: without a match, or with an
   * empty search, nothing is changed.
   */
  protected run(command: Command): void {
    // Pass the latest input to the editor: the user may press Enter before Angular has run the `effect` that does so.
    this.show(this.query());
    const { view } = this.editor();
    // Read `view.state` after `show`, which has replaced it; an earlier copy would still hold the
    // old query, and its transactions would no longer fit the view.
    command(view.state, view.dispatch);
    // Scroll to the match here: the editor only does so while it has the focus, which is in this panel.
    view.dom.querySelector('.ProseMirror-active-search-match')?.scrollIntoView({ block: 'center' });
  }

  private show(query: SearchQuery): void {
    const { isDestroyed, view } = this.editor();
    // The editor may be destroyed before the panel's cleanup runs, and its view can't take a
    // transaction then.
    if (!isDestroyed) {
      view.dispatch(setSearchState(view.state.tr, query));
    }
  }
}
