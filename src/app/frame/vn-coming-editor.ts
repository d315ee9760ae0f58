import {
  ChangeDetectionStrategy,
  Component,
  OnInit,
  ViewContainerRef,
  computed,
  effect,
  inject,
  input,
  inputBinding,
  output,
  outputBinding,
  signal,
  untracked,
  viewChild,
} from '@angular/core';

import { MESSAGES } from '../core/apps';
import type { CreateData } from '../core/create-data';
import { creationWith } from '../core/creations';
import { Loading } from '../core/loading';
import { loadedCode } from '../session/loaded';
import { TranslatePipe } from '../startup/translate-pipe';
import { TextKey, Translations } from '../startup/translations';
import { DialogBoxService } from '../ui/dialogs/dialog-box-service';
import { TakenWords } from '../ui/dialogs/taken-words';
import { MayDismiss, VnDialog } from '../ui/dialogs/vn-dialog';
import { VnControl } from '../ui/forms/vn-control';
import { VnField } from '../ui/forms/vn-field';
import { VnLoading } from '../ui/vn-loading';
import { Editor, loadEditor, loadedEditors } from './editors';
import { FirstWords } from './first-words';

/** Key under which the first words of a text are stored. */
const FORM = 'coming editor';

/**
 * Opens the dialog that creates something. While its code is loading, an empty dialog is displayed, in which the user
 * can already begin to write a message, note, task or event.
 */
@Component({
  selector: 'vn-coming-editor',
  imports: [TranslatePipe, VnControl, VnDialog, VnField, VnLoading],
  template: `
    @if (!editor()) {
      <vn-dialog
        closable
        [heading]="heading() | translate"
        [large]="isMessage()"
        [wide]="!isMessage()"
        [mayDismiss]="mayDismiss"
        (closed)="closed.emit(undefined)"
      >
        @if (isText()) {
          <vn-field [label]="'INSIDE_PAGE.PANEL.WRITE_MESSAGE_PCH2' | translate">
            <textarea autofocus [(vnControl)]="words"></textarea>
          </vn-field>
        }
        <!-- Has the focus if there is no text field: on the close button, Enter would close the dialog. -->
        <vn-loading autofocus [of]="loading" />
      </vn-dialog>
    }
    <ng-container #place />
  `,
  styleUrl: './vn-coming-editor.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '(window:pagehide)': 'keep()' },
})
export class VnComingEditor implements OnInit {
  private readonly dialogBoxService = inject(DialogBoxService);
  private readonly firstWords = inject(FirstWords);
  private readonly takenWords = inject(TakenWords);
  private readonly translations = inject(Translations);
  private readonly opener = document.activeElement;
  private readonly place = viewChild.required('place', { read: ViewContainerRef });

  /** Id from `creations.ts`. */
  readonly appId = input.required<number>();
  readonly data = input.required<CreateData>();
  readonly closed = output<unknown>();

  protected readonly loading = new Loading<Editor>();
  protected readonly editor = computed(() => loadedEditors.get(this.appId()) ?? this.loading.answer());
  protected readonly words = signal('');
  protected readonly isMessage = computed(() => this.appId() === MESSAGES || this.data().tab !== undefined);
  /** Whether the dialog begins with a text, and not with the choice of a file. */
  protected readonly isText = computed(
    () => this.isMessage() && !['image', 'internal'].includes(this.data().tab ?? ''),
  );
  protected readonly heading = computed<TextKey>(() =>
    this.isMessage() ? 'INSIDE_PAGE.INTRO_PLACE.MESSAGE_HEADER' : creationWith(this.appId())!.createTooltip,
  );

  constructor() {
    effect(() => {
      const editor = this.editor();
      const place = this.place();
      untracked(() => (editor ? this.show(editor, place) : this.load()));
    });
  }

  ngOnInit(): void {
    if (this.isText()) {
      this.words.set(this.takenWords.giveBack<{ words: string }>(FORM)?.words ?? '');
    }
  }

  /** Stores the words if the page is reloaded before the editor has taken them, as after a new release. */
  protected keep(): void {
    if (this.words() && !this.editor()) {
      this.takenWords.keep(FORM, { words: this.words() }, true);
    }
  }

  protected readonly mayDismiss: MayDismiss = (_, over) =>
    !this.words() || this.dialogBoxService.mayDiscard(over);

  private load(): void {
    void this.loading.ask(() => loadedCode(loadEditor(this.appId()), this.translations));
  }

  private show(editor: Editor, place: ViewContainerRef): void {
    this.firstWords.hold(this.words());
    place.createComponent(editor, {
      bindings: [inputBinding('data', this.data), outputBinding('closed', (result) => this.end(result))],
    });
  }

  private end(result: unknown): void {
    this.closed.emit(result);
    // The browser only returns the focus to the empty dialog, if that has been displayed.
    if (document.activeElement === document.body && this.opener instanceof HTMLElement) {
      this.opener.focus({ preventScroll: true });
    }
  }
}
