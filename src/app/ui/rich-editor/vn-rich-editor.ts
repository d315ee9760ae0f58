import { OverlayContainer } from '@angular/cdk/overlay';
import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  ElementRef,
  Injector,
  ViewEncapsulation,
  afterNextRender,
  afterRenderEffect,
  booleanAttribute,
  computed,
  inject,
  input,
  model,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { Editor, Extension } from '@tiptap/core';
import type { EditorState } from '@tiptap/pm/state';
import { search } from 'prosemirror-search';

import { nextFrame } from '../../core/next-frame';
import { TranslatePipe } from '../../startup/translate-pipe';
import { Translations } from '../../startup/translations';
import { DialogOverlays } from '../dialogs/dialog-overlays';
import { beginningOf } from '../text/beginning-of';
import { VnRichText } from '../text/vn-rich-text';
import { ToasterService } from '../toaster-service';
import { countWords } from './count-words';
import { forms } from './forms';
import { KeptSelection } from './kept-selection';
import { LastText } from './last-text';
import { layOutInSteps } from './lay-out';
import { composeInLink, typeInLink } from './link-words';
import { inLines, readMarkup, writeAhead, writeMarkup } from './markup';
import { pasteInto, pasting } from './paste';
import { plainText } from './plain-text';
import { selectAt } from './pointing';
import { printText } from './print';
import { symbols, thisMoment } from './ready-texts';
import { schema } from './schema/schema';
import { Sight } from './sight';
import { toolsFor } from './tools/bar';
import { Panel, Tool, ToolMenu, ToolRequest, canUse } from './tools/tool';
import { VnFind } from './vn-find';
import { VnTextChoice } from './vn-text-choice';
import { VnToolForm } from './vn-tool-form';
import { VnToolMenu } from './vn-tool-menu';
import { VnTools } from './vn-tools';

let editors = 0;

/** A field for formatted text: <vn-rich-editor label="Description" [(markup)]="description" /> */
@Component({
  selector: 'vn-rich-editor',
  imports: [TranslatePipe, VnFind, VnRichText, VnTextChoice, VnToolForm, VnToolMenu, VnTools],
  providers: [{ provide: OverlayContainer, useClass: DialogOverlays }],
  templateUrl: './vn-rich-editor.html',
  styleUrls: ['../text/vn-rich-text.scss', './vn-rich-editor.scss'],
  // The text is not rendered by the template, so scoped styles would not reach it.
  encapsulation: ViewEncapsulation.None,
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '(keydown.escape)': 'leaveTools($event)', '(document:paste)': 'tellUntaken($event)' },
})
export class VnRichEditor {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly injector = inject(Injector);
  private readonly lastText = inject(LastText);
  private readonly toaster = inject(ToasterService);
  private readonly translations = inject(Translations);

  readonly label = input.required<string>();
  readonly required = input(false, { transform: booleanAttribute });
  /** HTML of the text, or `''` if it is blank. */
  readonly markup = model('');

  private readonly page = viewChild.required<ElementRef<HTMLElement>>('page');
  private readonly pointedMenu = viewChild.required<VnToolMenu>('pointedMenu');

  protected readonly editor = new Editor({
    element: null,
    extensions: [
      ...schema,
      KeptSelection,
      Sight,
      Extension.create({ name: 'search', addProseMirrorPlugins: () => [search()] }),
    ],
    onTransaction: ({ editor }) => this.show(editor.state),
    onUpdate: () => this.tell(),
  });
  protected readonly state = signal(this.editor.state);
  /** Last state that is on the screen. The toolbar follows this one: checking all tools would delay each letter. */
  protected readonly drawn = signal(this.editor.state);
  private readonly text = computed(() => this.state().doc);
  protected readonly words = computed(() => countWords(this.text()));
  /**
   * The last HTML that was set from outside, and the text that was read from it. The editor may write other HTML for
   * the same text; as long as the user has changed nothing, `markup` keeps the original HTML.
   */
  private given = { markup: '', text: this.text() };
  private known = '';
  /** `false` while the editor only shows the beginning of a long text. */
  private isComplete = true;

  protected readonly panel = signal<Panel | undefined>(undefined);
  protected readonly form = computed(() => forms[this.panel() as keyof typeof forms]);
  protected readonly isCovered = computed(() => ['preview', 'source'].includes(this.panel() ?? ''));
  /**
   * HTML of the text when the user opened the HTML source. It is not updated while the user edits the source, since
   * that would overwrite the input.
   */
  protected readonly source = computed(() =>
    this.panel() === 'source' ? inLines(untracked(this.markup)) : '',
  );
  protected readonly isMissing = signal(false);
  /** Tools and position of the context menu, in pixels from the top left of the viewport. */
  protected readonly pointed = signal<ToolMenu & { x: number; y: number }>(EMPTY_MENU);
  protected readonly id = `vn-rich-editor-${++editors}`;
  protected readonly can = (tool: Tool): boolean =>
    tool.run === 'restore' ? this.lastText.markup() !== '' : canUse(tool, this.editor);
  protected readonly symbols = symbols;
  protected readonly moments = computed(() => thisMoment(this.translations.lang()));

  constructor() {
    afterNextRender(() => this.mount());
    afterRenderEffect(() => {
      const markup = this.markup();
      untracked(() => this.take(markup));
    });
    for (const type of ['drop', 'focusin', 'pointerdown']) {
      this.host.addEventListener(type, () => this.complete(), { capture: true });
    }
    inject(DestroyRef).onDestroy(() => {
      this.isComplete = true;
      this.remember();
      this.editor.destroy();
    });
  }

  focus(): void {
    this.editor.view.focus();
  }

  protected use(tool: Tool): void {
    const { run } = tool;
    if (!this.can(tool)) {
      return;
    }
    if (typeof run === 'string') {
      this.answer(run);
    } else {
      run(this.editor.chain().focus()).run();
    }
  }

  protected closePanel(): void {
    this.panel.set(undefined);
    // Wait until the text is visible again: a hidden element cannot get the focus.
    afterNextRender(() => this.goOn(), { injector: this.injector });
  }

  /**
   * Closes the open panel on Escape, or moves the focus from the toolbar to the text. If the text already has the
   * focus, Escape closes the surrounding dialog instead.
   */
  protected leaveTools(event: Event): void {
    if (this.panel() || !this.editor.isFocused) {
      event.preventDefault();
      event.stopPropagation();
      this.closePanel();
    }
  }

  protected returnFromMenu(): void {
    if (!this.panel()) {
      this.goOn();
    }
  }

  protected insert(text: string): void {
    this.editor.commands.insertContent({ type: 'text', text });
    this.closePanel();
  }

  protected write(markup: string): void {
    this.editor.commands.setContent(readMarkup(markup, this.editor.schema));
  }

  /**
   * Opens a context menu for links, pictures and tables. Plain text keeps the browser's own menu, which corrects
   * spelling.
   */
  protected pointAt(event: MouseEvent): void {
    selectAt(this.editor.view, event);
    const groups = toolsFor(this.editor);
    if (groups.length > 0 && !event.ctrlKey) {
      event.preventDefault();
      this.pointed.set({ ...EMPTY_MENU, groups, x: event.clientX, y: event.clientY });
      this.pointedMenu().open();
    }
  }

  /**
   * Shows an error if the user pastes only a picture, such as a screenshot, and no other listener has accepted it as a
   * file.
   */
  protected tellUntaken({ clipboardData, defaultPrevented, target }: ClipboardEvent): void {
    const isPicture =
      clipboardData?.files.length && !clipboardData.types.some((type) => type.startsWith('text/'));
    if (isPicture && !defaultPrevented && this.host.contains(target as Node)) {
      this.tellLoss();
    }
  }

  private tellLoss(): void {
    this.toaster.error(this.translations.get('EDITOR.PICTURES_LOST'));
  }

  /** Focuses the text and scrolls to the cursor, which a panel may have moved out of view. */
  private goOn(): void {
    this.focus();
    this.editor.commands.scrollIntoView();
  }

  private show(state: EditorState): void {
    this.state.set(state);
    void nextFrame().then(() => this.drawn.set(this.state()));
  }

  private mount(): void {
    const { editor } = this;
    editor.setOptions({
      editorProps: {
        attributes: {
          class: 'vn-rich-text',
          role: 'textbox',
          'aria-multiline': 'true',
          'aria-labelledby': `${this.id}-label`,
          ...(this.required() && { 'aria-required': 'true' }),
        },
        // Keeps the editor from handling Escape, which would call `preventDefault` and hide the key from the
        // surrounding dialog.
        handleDOMEvents: { keydown: (_, { key }) => key === 'Escape', compositionstart: composeInLink },
        handleTextInput: typeInLink,
        clipboardTextSerializer: ({ content }) => plainText(content.content),
        ...pasting(() => this.tellLoss()),
        // Keeps the cursor clear of the toolbar, which covers the first lines of a scrolled text.
        scrollMargin: { top: 64, right: 8, bottom: 16, left: 8 },
        scrollThreshold: { top: 64, right: 8, bottom: 16, left: 8 },
      },
    });
    editor.mount(this.page().nativeElement);
  }

  /**
   * Loads a value that was set from outside, such as a draft or the saved text. The beginning of a long text is on the
   * screen before the editor reads the rest, which takes a while on a slow device.
   */
  private take(markup: string): void {
    if (markup !== this.known) {
      this.known = markup;
      this.isComplete = false;
      const beginning = beginningOf(markup, FIRST_LENGTH);
      if (beginning === markup || this.host.matches(':focus-within')) {
        this.complete();
      } else {
        this.put(beginning);
        void nextFrame().then(() => this.complete());
      }
    }
  }

  /** Shows all of the text. Otherwise the user could change a text whose rest is missing. */
  private complete(): void {
    if (!this.isComplete) {
      this.isComplete = true;
      this.put(this.known);
      this.given = { markup: this.known, text: this.text() };
      void writeAhead(this.text());
      void layOutInSteps(this.editor.view.dom, this.host);
    }
  }

  /** Replaces the text. Undo does not bring back the previous one. */
  private put(markup: string): void {
    const text = readMarkup(markup, this.editor.schema);
    this.editor.chain().setMeta('addToHistory', false).setContent(text, { emitUpdate: false }).run();
  }

  private tell(): void {
    const written = writeMarkup(this.text());
    this.known = written === writeMarkup(this.given.text) ? this.given.markup : written;
    this.markup.set(this.known);
  }

  private remember(): void {
    if (this.markup()) {
      this.lastText.markup.set(this.markup());
    }
  }

  private answer(request: ToolRequest): void {
    switch (request) {
      case 'copy':
      case 'cut':
        this.focus();
        document.execCommand(request);
        break;
      case 'paste':
      case 'pasteText':
        void this.paste(request === 'pasteText');
        break;
      case 'newText':
        this.remember();
        this.write('');
        break;
      case 'restore': {
        const last = this.lastText.markup();
        this.remember();
        this.write(last);
        break;
      }
      case 'print':
        printText(this.markup(), this.label());
        break;
      default:
        this.panel.set(request);
        afterNextRender(() => this.host.querySelector<HTMLElement>(FIRST_FOCUS)?.focus(), {
          injector: this.injector,
        });
    }
  }

  private async paste(isPlain: boolean): Promise<void> {
    try {
      await pasteInto(this.editor.view, isPlain);
    } catch {
      this.toaster.error(this.translations.get('EDITOR.PASTE_REFUSED'));
    }
  }
}

const EMPTY_MENU = { label: 'EDITOR.MORE', groups: [[]], x: 0, y: 0 } as const;

/** Characters of a long text that the editor shows first. They are more than fit on the screen. */
const FIRST_LENGTH = 10_000;

/** Element that gets the focus when a panel opens. */
const FIRST_FOCUS = '[autofocus], :scope > .panel :is(input, button)';
