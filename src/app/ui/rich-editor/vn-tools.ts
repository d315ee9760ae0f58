/*
 * Draws the entries of `bar`: one with `groups` becomes a menu, any other a plain button. Both
 * report a chosen tool through `used`, so the parent has a single place to run it. `VnToolbar` on
 * the host manages the tab stop, which is why the buttons start with a tabindex of -1. The default
 * action of `mousedown` is prevented, so that a click doesn't take the focus from the text.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import type { Editor } from '@tiptap/core';
import type { EditorState } from '@tiptap/pm/state';

import { TranslatePipe } from '../../startup/translate-pipe';
import { VnIcon } from '../vn-icon';
import { bar } from './tools/bar';
import { Tool } from './tools/tool';
import { VnToolMenu } from './vn-tool-menu';
import { VnToolbar } from './vn-toolbar';

/** Toolbar with all tools of the editor. */
@Component({
  selector: 'vn-tools',
  imports: [TranslatePipe, VnIcon, VnToolMenu],
  hostDirectives: [VnToolbar],
  template: `
    @for (tool of bar; track tool.label) {
      @if ('groups' in tool) {
        <vn-tool-menu
          [editor]="editor()"
          [state]="state()"
          [menu]="tool"
          [can]="can()"
          (used)="used.emit($event)"
          (closed)="closed.emit()"
        />
      } @else {
        <button
          type="button"
          tabindex="-1"
          [title]="tool.label | translate"
          [attr.aria-label]="tool.label | translate"
          [attr.aria-pressed]="tool.isOn?.(editor())"
          [attr.aria-disabled]="!can()(tool) || null"
          (click)="used.emit(tool)"
        >
          <vn-icon [path]="tool.icon" />
        </button>
      }
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'tools', '(mousedown)': '$event.preventDefault()' },
})
export class VnTools {
  readonly editor = input.required<Editor>();
  /** State of `editor`. `Editor` is not a signal, so only this input tells the toolbar to render after a change. */
  readonly state = input.required<EditorState>();
  /**
   * A plain button that this refuses gets `aria-disabled` instead of `disabled`, so the arrow keys
   * still reach it. It also still emits `used`, so the parent must check the tool again.
   */
  readonly can = input.required<(tool: Tool) => boolean>();
  readonly used = output<Tool>();
  /** Emits when a menu closes. */
  readonly closed = output();

  protected readonly bar = bar;
}
