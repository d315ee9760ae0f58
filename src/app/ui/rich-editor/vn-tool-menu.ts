/*
 * Renders a button with a menu of tools, whose groups are separated by lines. Choosing an entry
 * changes nothing here: the tool leaves through `used`, and the parent runs it. The entries are
 * created lazily, when the menu opens, and ask `can` and `isOn` about the editor. A menu without
 * an icon shows the label of the active tool on its button. Besides a click, a parent can call
 * `open`, as the editor does for its context menu.
 */
import {
  ChangeDetectionStrategy,
  Component,
  Injector,
  afterNextRender,
  computed,
  inject,
  input,
  output,
  viewChild,
} from '@angular/core';
import { MatMenu, MatMenuContent, MatMenuItem, MatMenuTrigger } from '@angular/material/menu';
import { mdiMenuDown } from '@mdi/js';
import type { Editor } from '@tiptap/core';
import type { EditorState } from '@tiptap/pm/state';

import { TranslatePipe } from '../../startup/translate-pipe';
import { VnIcon } from '../vn-icon';
import { Tool, ToolMenu } from './tools/tool';

/** Toolbar button that opens a menu of tools. */
@Component({
  selector: 'vn-tool-menu',
  imports: [MatMenu, MatMenuContent, MatMenuItem, MatMenuTrigger, TranslatePipe, VnIcon],
  template: `
    <button
      type="button"
      tabindex="-1"
      [attr.aria-label]="(menu().label | translate) + (menu().icon ? '' : ': ' + (present() | translate))"
      [title]="menu().label | translate"
      [matMenuTriggerFor]="panel"
      [matMenuTriggerRestoreFocus]="false"
      (menuClosed)="closed.emit()"
    >
      @if (menu().icon; as icon) {
        <vn-icon [path]="icon" />
      } @else {
        <span>{{ present() | translate }}</span>
      }
      <vn-icon class="more" [path]="arrow" />
    </button>
    <mat-menu #panel [aria-label]="menu().label | translate">
      <ng-template matMenuContent>
        @for (group of menu().groups; track $index) {
          @if ($index > 0) {
            <hr />
          }
          @for (tool of group; track tool.label) {
            <button
              mat-menu-item
              [role]="tool.isOn ? 'menuitemcheckbox' : 'menuitem'"
              [attr.aria-checked]="tool.isOn?.(editor())"
              [disabled]="!can()(tool)"
              (click)="used.emit(tool)"
            >
              <vn-icon matMenuItemIcon [path]="tool.icon" />
              {{ tool.label | translate }}
            </button>
          }
        }
      </ng-template>
    </mat-menu>
  `,
  styles: `
    hr {
      margin: 0.5rem 0.75rem;
      border: 0;
      border-top: 1px solid var(--mat-sys-outline-variant);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnToolMenu {
  /**
   * `open` is called from event handlers, outside of an injection context, so `afterNextRender`
   * has to be given the injector.
   */
  private readonly injector = inject(Injector);
  private readonly trigger = viewChild.required(MatMenuTrigger);

  readonly editor = input.required<Editor>();
  /** State of `editor`. `Editor` is not a signal, so only this input tells the menu to render after a change. */
  readonly state = input.required<EditorState>();
  readonly menu = input.required<ToolMenu>();
  /**
   * Comes from the parent because the editor alone can't answer for each tool: restoring depends
   * on the last text, which is kept elsewhere.
   */
  readonly can = input.required<(tool: Tool) => boolean>();
  readonly used = output<Tool>();
  /**
   * Emits whenever the menu closes, with or without a choice. The trigger doesn't restore the
   * focus itself, so the parent has to move it.
   */
  readonly closed = output();

  /**
   * Label of the first tool that is on, or of the menu if none is. If the second and third tool
   * are both on, the second one wins; a tool without `isOn` is passed over.
   */
  protected readonly present = computed(() => {
    // Read only to depend on it. Without this line, the label would stay the same when the cursor
    // moves to text of another kind.
    this.state();
    const tools = this.menu().groups.flat();
    return (tools.find(({ isOn }) => isOn?.(this.editor())) ?? this.menu()).label;
  });
  protected readonly arrow = mdiMenuDown;

  /** Opens the menu after the next render, when its new inputs have arrived. */
  open(): void {
    afterNextRender(() => this.trigger().openMenu(), { injector: this.injector });
  }
}
