import {
  ApplicationRef,
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  Injector,
  afterNextRender,
  afterRenderEffect,
  booleanAttribute,
  computed,
  effect,
  inject,
  input,
  linkedSignal,
  model,
  signal,
  untracked,
  viewChild,
  viewChildren,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { MatAutocomplete, MatAutocompleteOrigin } from '@angular/material/autocomplete';
import { MatChipAvatar, MatChipGrid, MatChipRemove, MatChipRow } from '@angular/material/chips';
import { MatOption } from '@angular/material/core';
import { fromEvent } from 'rxjs';

import { Drawing } from '../../core/drawing';
import { TranslatePipe } from '../../startup/translate-pipe';
import { VnControl } from '../forms/vn-control';
import { VnField } from '../forms/vn-field';
import { close } from '../icons';
import { VnAvatar } from '../vn-avatar';
import { VnIcon } from '../vn-icon';
import { Offered } from './offered';
import type { Pickable, Reading, Source } from './pickable';
import { VnOffer } from './vn-offer';

/** As many as fit into what opens below the field. */
const IN_SIGHT = 6;
/** More of what is picked than fits into sight. */
const CHIPS_AT_ONCE = 30;

/**
 * For what is chosen among many: a field that offers what fits while one types, and above it what was picked.
 * <vn-picker label="Shops" [from]="shops()" [shown]="shop" [(picked)]="chosen" />
 */
@Component({
  selector: 'vn-picker',
  imports: [
    MatAutocomplete,
    MatAutocompleteOrigin,
    MatChipAvatar,
    MatChipGrid,
    MatChipRemove,
    MatChipRow,
    MatOption,
    TranslatePipe,
    VnAvatar,
    VnControl,
    VnField,
    VnIcon,
    VnOffer,
  ],
  templateUrl: './vn-picker.html',
  styleUrl: './vn-picker.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnPicker<Thing> {
  private readonly injector = inject(Injector);
  private readonly area = viewChild.required<ElementRef<HTMLTextAreaElement>>('area');
  private readonly control = viewChild.required(VnControl);
  private readonly field = viewChild.required(VnField);
  private readonly panel = viewChild(MatAutocomplete);
  private readonly offer = viewChild.required(VnOffer);
  private readonly grid = viewChild<MatChipGrid, ElementRef<HTMLElement>>(MatChipGrid, { read: ElementRef });
  private readonly chipRows = viewChildren(MatChipRow);

  readonly label = input.required<string>();
  /** Absent as long as it is not known. What is typed then is chosen once it has come. */
  readonly from = input.required<Source<Thing> | undefined>();
  /** What can be chosen is being asked for anew: what is missing may still come. */
  readonly growing = input(false);
  readonly shown = input.required<(thing: Thing) => Pickable>();
  readonly picked = model.required<readonly Thing[]>();
  /** The next one takes the place of the one before. */
  readonly single = input(false, { transform: booleanAttribute });
  readonly required = input(false, { transform: booleanAttribute });
  readonly autofocus = input(false, { transform: booleanAttribute });
  readonly hint = input('');
  /** What is said when nothing was picked, if not what every field says. */
  readonly missing = input<string>();
  /** Where people may write what nobody offers. What it cannot read stays in the field. */
  readonly read = input<(text: string) => Reading<Thing>>();
  /** What is said of that. */
  readonly unfit = input('');
  /** What is in the field. */
  readonly text = model('');

  /** What follows from the last letter is in the page before somebody goes on: the next field may be gone with it. */
  protected readonly application = inject(ApplicationRef);
  protected readonly cross = close;
  protected readonly chips = computed(() =>
    this.picked().map((thing) => ({ thing, ...this.shown()(thing) })),
  );
  /** Hundreds of chips would hold back the form around them: it comes with the first ones. */
  private readonly dueChips = signal(CHIPS_AT_ONCE);
  protected readonly drawnChips = computed(() => this.chips().slice(0, this.dueChips()));
  protected readonly offered = new Offered<Thing>(
    () => this.from(),
    (thing) => this.shown()(thing),
    () => this.picked(),
    () => this.text(),
    () => this.growing(),
  );
  /** A slow device would draw all of them anew with each letter: the others come for whoever goes further down. */
  private readonly due = linkedSignal({ source: () => this.offered.list(), computation: () => IN_SIGHT });
  protected readonly isWhole = computed(() => this.due() >= this.offered.list().length);
  protected readonly drawn = computed(() => this.offered.list().slice(0, this.due()));
  private readonly typed = computed<Reading<Thing>>(() => {
    const text = this.text().trim();
    return this.read()?.(text) ?? { found: [], rest: text };
  });
  /** Enter takes the first that is offered, unless the text is complete by itself, such as an address. */
  protected readonly isFirstMeant = computed(
    () => this.typed().found.length === 0 && this.text().trim() !== '',
  );
  protected readonly fits = (): boolean => !this.typed().rest;
  /** Material would write the choice into the field. */
  protected readonly keepText = (): string => this.text();

  /** For which text Enter was pressed before the service had found anything. */
  private readonly meant = signal('');

  constructor() {
    const drawing = inject(Drawing);
    afterRenderEffect(() => {
      if (this.dueChips() < Infinity) {
        const isWhole = this.chips().length <= this.dueChips();
        void drawing.inTurn(() => this.dueChips.update((due) => (isWhole ? Infinity : due + CHIPS_AT_ONCE)));
      }
    });
    effect(() => {
      const [first] = this.offered.list();
      if (first && this.text() && this.meant() === this.text()) {
        untracked(() => {
          this.offer().closePanel();
          void this.choose(first.thing);
        });
      }
    });
    // Material sees to it only when there are other options.
    afterRenderEffect(() => {
      if (this.isFirstMeant() && !untracked(this.offer).activeOption) {
        untracked(this.panel)?._keyManager.setFirstItemActive();
      }
    });
    // Material follows the window alone, not what scrolls in it, such as a dialog.
    fromEvent(document, 'scroll', { capture: true, passive: true })
      .pipe(takeUntilDestroyed())
      .subscribe(({ target }) => {
        if (target === this.panel()?.panel?.nativeElement) {
          this.offerAll();
        }
        if ((target as Node).contains(this.area().nativeElement)) {
          this.offer().updatePosition();
        }
      });
  }

  /** Whoever leaves the field, or sends the form, means what is written in it too. */
  take(): void {
    const { found, rest } = this.typed();
    if (found.length > 0) {
      this.add(found);
    }
    this.write(rest);
    if (rest) {
      this.field().problem.set('unfit');
    }
  }

  /** What is pasted, or followed by a comma, is meant, unless it leads to something that is offered. */
  protected type(event: Event): void {
    const isPasted = (event as InputEvent).inputType?.startsWith('insertFrom');
    const isWhole = isPasted || /[,;\n]$/.test(this.text());
    if (this.read() && isWhole && (this.typed().found.length > 0 || this.offered.list().length === 0)) {
      this.take();
    }
  }

  /** What somebody presses must not move away from below the pointer. */
  protected leave(): void {
    if (document.querySelector(':active')) {
      document.addEventListener('pointerup', () => setTimeout(() => this.take()), { once: true });
    } else {
      this.take();
    }
  }

  protected offerAll(): void {
    this.due.set(Infinity);
  }

  /** It stays in the field while somebody chooses with the pointer, or scrolls what is offered. */
  protected keepFocus(event: Event): void {
    if (event.target !== this.area().nativeElement) {
      event.preventDefault();
    }
  }

  /** Never for the form: whoever has picked one goes on with the next. */
  protected enter(event: Event): void {
    event.preventDefault();
    const { activeOption } = this.offer();
    const fitting = this.offered.list().map(({ thing }) => thing);
    // Keys may be quicker than what is drawn: the active one may belong to an earlier text.
    const note = this.offered.note();
    const isActive =
      activeOption &&
      (activeOption.value === undefined ? note === 'failed' : fitting.includes(activeOption.value));
    const chosen = isActive ? activeOption.value : this.isFirstMeant() ? fitting[0] : undefined;
    if (chosen || isActive) {
      this.offer().closePanel();
      void this.choose(chosen);
    } else if (note === 'awaited' && this.typed().found.length === 0) {
      this.meant.set(this.text());
    } else {
      this.take();
    }
  }

  protected goBack(): void {
    if (!this.text()) {
      this.chipRows().at(-1)?.focus();
    }
  }

  /** The row that tells a failure has no thing: whoever takes it asks again. */
  protected async choose(thing: Thing | undefined): Promise<void> {
    if (thing) {
      this.add([thing]);
      this.write('');
    } else {
      await this.offered.answer.retry();
      this.offer().openPanel();
    }
  }

  protected remove(thing: Thing): void {
    const isByKey = document.activeElement?.matches(':focus-visible');
    this.picked.update((picked) => picked.filter((other) => other !== thing));
    // The next one gets the focus otherwise.
    if (isByKey && this.picked().length === 0) {
      this.area().nativeElement.focus();
    }
  }

  /** Each once, as it was picked first. The last one comes into sight. */
  private add(things: readonly Thing[]): void {
    this.meant.set('');
    const all = this.single() ? things.slice(-1) : [...this.picked(), ...things];
    const ids = all.map((thing) => this.shown()(thing).id);
    this.picked.set(all.filter((_, place) => ids.indexOf(ids[place]) === place));
    afterNextRender(() => this.scrollDown(), { injector: this.injector });
  }

  private scrollDown(): void {
    const grid = this.grid()?.nativeElement;
    if (grid) {
      grid.scrollTop = grid.scrollHeight;
    }
  }

  /** Through the control, which would not hear that its text is changed back at once. */
  private write(text: string): void {
    this.control().vnControl.set(text);
    // At once, for the next letter.
    this.area().nativeElement.value = text;
  }
}
