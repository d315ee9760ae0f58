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
import { fromEvent, merge } from 'rxjs';

import { drawInSteps } from '../../core/draw-in-steps';
import { TranslatePipe } from '../../startup/translate-pipe';
import { TextKey, Translations } from '../../startup/translations';
import { VnControl } from '../forms/vn-control';
import { VnField } from '../forms/vn-field';
import { close } from '../icons';
import { say, withNames } from '../say';
import { AboutPipe } from '../text/about-pipe';
import { VnAvatar } from '../vn-avatar';
import { VnIcon } from '../vn-icon';
import { Offered } from './offered';
import type { Pickable, Reading, Source } from './pickable';
import { VnOffer } from './vn-offer';

/** Number of suggestions that are visible without scrolling. */
const IN_SIGHT = 6;
/** Number of chips that are rendered in one go, which is more than are visible without scrolling. */
const CHIPS_AT_ONCE = 30;

const capturing = { capture: true, passive: true };

/**
 * Field to select from many items. It suggests matches while the user types, and shows the selected items above.
 * <vn-picker label="Shops" [from]="shops()" [shown]="shop" [(picked)]="chosen" />
 */
@Component({
  selector: 'vn-picker',
  imports: [
    AboutPipe,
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
export class VnPicker<Item> {
  private readonly injector = inject(Injector);
  private readonly translations = inject(Translations);
  private readonly area = viewChild.required<ElementRef<HTMLTextAreaElement>>('area');
  private readonly control = viewChild.required(VnControl);
  private readonly field = viewChild.required(VnField);
  private readonly panel = viewChild(MatAutocomplete);
  private readonly offer = viewChild.required(VnOffer);
  private readonly grid = viewChild<MatChipGrid, ElementRef<HTMLElement>>(MatChipGrid, { read: ElementRef });
  private readonly chipRows = viewChildren(MatChipRow);

  readonly label = input.required<string>();
  /**
   * Items to choose from. `undefined` while they are loading: if the user presses Enter meanwhile, the first match is
   * selected after loading.
   */
  readonly from = input.required<Source<Item> | undefined>();
  /** Whether the items are being reloaded. More matches may still appear, so "no results" is not shown yet. */
  readonly growing = input(false);
  readonly shown = input.required<(item: Item) => Pickable>();
  readonly picked = model.required<readonly Item[]>();
  /** Whether a new selection replaces the previous one. */
  readonly single = input(false, { transform: booleanAttribute });
  readonly required = input(false, { transform: booleanAttribute });
  readonly autofocus = input(false, { transform: booleanAttribute });
  readonly hint = input('');
  /** Error text if nothing was selected. Default: the usual text for required fields. */
  readonly missing = input<string>();
  /**
   * Parses free text into items that are not suggested, such as email addresses. Text that can't be parsed stays in the
   * field.
   */
  readonly read = input<(text: string) => Reading<Item>>();
  /** Error text if the field contains text that matches no item. Default: a request to choose from the list. */
  readonly unfit = input('');
  readonly text = model('');

  /**
   * `tick()` renders at once. This is needed before Tab moves the focus, since the next field may disappear because of
   * the last typed letter.
   */
  protected readonly application = inject(ApplicationRef);
  protected readonly cross = close;
  protected readonly chips = computed(() => this.picked().map((item) => ({ item, ...this.show(item) })));
  /** Number of chips to render. It grows step by step: rendering hundreds of chips at once would delay the form. */
  private readonly dueChips = signal(CHIPS_AT_ONCE);
  protected readonly drawnChips = computed(() => this.chips().slice(0, this.dueChips()));
  protected readonly offered = new Offered<Item>(
    () => this.from(),
    (item) => this.show(item),
    () => this.picked(),
    () => this.text(),
    () => this.growing(),
  );
  /**
   * Number of suggestions to render. After each letter, only the first ones are rendered, which is fast on slow
   * devices. The others follow when the user scrolls or uses the arrow keys.
   */
  private readonly due = linkedSignal({ source: () => this.offered.list(), computation: () => IN_SIGHT });
  protected readonly isWhole = computed(() => this.due() >= this.offered.list().length);
  protected readonly drawn = computed(() => this.offered.list().slice(0, this.due()));
  private readonly typed = computed<Reading<Item>>(() => {
    const text = this.text().trim();
    return this.read()?.(text) ?? { found: [], rest: text };
  });
  /**
   * Whether Enter selects the first suggestion. It doesn't if the text is complete by itself, such as an email address.
   */
  protected readonly isFirstMeant = computed(
    () => this.typed().found.length === 0 && this.text().trim() !== '',
  );
  protected readonly fits = (): boolean => !this.typed().rest;
  /** Keeps the typed text. By default, the library would replace it by the selected item. */
  protected readonly keepText = (): string => this.text();

  /** Text for which the user has pressed Enter before there were any results. */
  private readonly meant = signal('');
  /** Whether a mouse button or finger is down. In Firefox, `:active` matches only after the focus has moved. */
  private isPressing = false;

  constructor() {
    drawInSteps(
      this.dueChips,
      () => Infinity,
      // Once all chips are rendered, new ones appear at once.
      (due) => this.dueChips.set(this.chips().length <= due ? Infinity : due + CHIPS_AT_ONCE),
    );
    effect(() => {
      const [first] = this.offered.list();
      if (first && this.text() && this.meant() === this.text()) {
        untracked(() => {
          this.offer().closePanel();
          void this.choose(first.item);
        });
      }
    });
    // Activate the first suggestion again whenever the list changes. The library does this too late for a quick Enter,
    // and not at all if the options stay the same.
    afterRenderEffect(() => {
      this.offered.list();
      if (this.isFirstMeant()) {
        untracked(() => this.panel()?._keyManager.setFirstItemActive());
      }
    });
    merge(
      ...['pointerdown', 'pointerup', 'pointercancel'].map((type) => fromEvent(document, type, capturing)),
    )
      .pipe(takeUntilDestroyed())
      .subscribe(({ type }) => (this.isPressing = type === 'pointerdown'));
    // Keep the suggestions at the field when a scroll container such as a dialog scrolls. The library does this only
    // for the window.
    fromEvent(document, 'scroll', capturing)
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

  /** Turns the text into items as far as possible. Called when the user leaves the field or submits the form. */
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

  /**
   * Turns text into items immediately if it was pasted or ends with a separator. If nothing in it can be parsed, an
   * error is shown, but not while there are suggestions: the user may still be searching.
   */
  protected type(event: Event): void {
    const isPasted = (event as InputEvent).inputType?.startsWith('insertFrom');
    const isWhole = isPasted || /[,;\n]$/.test(this.text());
    if (this.read() && isWhole && (this.typed().found.length > 0 || this.offered.list().length === 0)) {
      this.take();
    }
  }

  /**
   * Turns the text into items, but only after the pointer was released: new chips would move the element that the user
   * is pressing.
   */
  protected leave(): void {
    if (this.isPressing) {
      document.addEventListener('pointerup', () => setTimeout(() => this.take()), { once: true });
    } else {
      this.take();
    }
  }

  protected offerAll(): void {
    this.due.set(Infinity);
  }

  /** Keeps the focus in the text field while the user clicks or scrolls in the suggestions. */
  protected keepFocus(event: Event): void {
    if (event.target !== this.area().nativeElement) {
      event.preventDefault();
    }
  }

  /** Selects an item. Enter never submits the form, since the user may want to select more items. */
  protected enter(event: Event): void {
    event.preventDefault();
    const { activeOption } = this.offer();
    const fitting = this.offered.list().map(({ item }) => item);
    // Enter may be pressed before the latest text is rendered. The active option then belongs to an earlier text, and
    // counts only if the user has moved to it.
    const note = this.offered.note();
    const isActive =
      activeOption &&
      (activeOption.value === undefined ? note === 'failed' : fitting.includes(activeOption.value));
    const isMoved = isActive && activeOption !== this.panel()?.options.first;
    const chosen = this.isFirstMeant() && !isMoved ? fitting[0] : isActive ? activeOption.value : undefined;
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

  /** Selects an item. The option that shows an error has no `item`, and selecting it repeats the request. */
  protected async choose(item: Item | undefined): Promise<void> {
    if (item) {
      this.add([item]);
      this.write('');
    } else {
      await this.offered.answer.retry();
      this.offer().openPanel();
    }
  }

  protected remove(item: Item): void {
    const isByKey = document.activeElement?.matches(':focus-visible');
    this.picked.update((picked) => picked.filter((other) => other !== item));
    this.report('MISC.YOU_REMOVED', [item]);
    // Move the focus to the text field after removing the last chip. If chips remain, the library focuses the next one.
    if (isByKey && this.picked().length === 0) {
      this.area().nativeElement.focus();
    }
  }

  private show(item: Item): Pickable {
    const shown = this.shown()(item);
    // The service may leave out the name of an item.
    return { ...shown, name: shown.name ?? '' };
  }

  /** Adds items, but each only once, and scrolls to the last one. */
  private add(items: readonly Item[]): void {
    this.meant.set('');
    this.report('MISC.YOU_CHOSE', items);
    const all = this.single() ? items.slice(-1) : [...this.picked(), ...items];
    const ids = all.map((item) => this.shown()(item).id);
    this.picked.set(all.filter((_, place) => ids.indexOf(ids[place]) === place));
    afterNextRender(() => this.scrollDown(), { injector: this.injector });
  }

  /** Tells screen readers which items were selected or removed. */
  private report(deed: TextKey, items: readonly Item[]): void {
    const names = items.map((item) => this.show(item).name);
    say(withNames(this.translations.get(deed), names));
  }

  private scrollDown(): void {
    const grid = this.grid()?.nativeElement;
    if (grid) {
      grid.scrollTop = grid.scrollHeight;
    }
  }

  /**
   * Sets the text through `VnControl`, which also updates `text`. Setting only `text` has no effect if it had the same
   * value at the last render: newly typed letters would stay in the field.
   */
  private write(text: string): void {
    this.control().vnControl.set(text);
    // Update the element right away: the next letter may be typed before the next render.
    this.area().nativeElement.value = text;
  }
}
