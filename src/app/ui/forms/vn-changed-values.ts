/*
 * Shows each change as a section with the saved value and, if the change carries one, the user's
 * own value below it. For each version, the template asks for its parts: markup is split from its
 * pictures, a picture becomes an image, and the rest becomes text according to the type of the
 * value. Codes of select options are turned into readable text by looking at the labels of the
 * surrounding dialog or form, so the result depends on where the component is placed.
 */
import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  afterNextRender,
  inject,
  input,
} from '@angular/core';

import { formatDay, formatDayTime, readTime } from '../../core/dates';
import type { ChangedValue } from '../../session/failure-styles';
import { TranslatePipe } from '../../startup/translate-pipe';
import { Translations } from '../../startup/translations';
import { CapitalPipe } from '../text/capital-pipe';
import { withPicturesApart } from '../text/markup-versions';
import { VnRichText } from '../text/vn-rich-text';

/**
 * Anchored at both ends, so that a text which merely contains a date stays as it is.
 */
const DAY = /^\d{4}-\d\d-\d\d$/;
/**
 * Needs the closing Z: "2024-05-01T10:30:00Z" is formatted, while the same time with "+02:00" is
 * shown unchanged.
 */
const INSTANT = /^\d{4}-\d\d-\d\dT\d\d:\d\d.*Z$/;

/**
 * Values that somebody else has changed meanwhile, as the page displays them. In a form, the user's own values follow,
 * so that both can be compared before one of them is saved.
 */
@Component({
  selector: 'vn-changed-values',
  imports: [CapitalPipe, TranslatePipe, VnRichText],
  template: `
    @for (change of changes(); track $index) {
      <section>
        <h3>{{ change.label | capital }}</h3>
        @for (version of versionsOf(change); track $index) {
          @if ('own' in change) {
            <h4>{{ ($first ? 'MISC.SAVED_ELSEWHERE' : 'MISC.OWN_VERSION') | translate }}</h4>
          }
          @let parts = partsOf(change, version);
          <!-- Above the text, since the end of a long one is only visible after scrolling. -->
          <div>
            @for (picture of parts.pictures; track $index) {
              <img [alt]="picture.alt || ('EDITOR.PICTURE' | translate)" [src]="picture.src" />
            }
          </div>
          @if (parts.markup) {
            <vn-rich-text [markup]="parts.markup" />
          } @else if (parts.text || parts.pictures.length === 0) {
            <p>{{ parts.text || ('MISC.EMPTY' | translate) }}</p>
          }
        }
      </section>
    }
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      gap: 0.5rem;

      // The page itself may show what has changed.
      &:empty {
        display: none;
      }
    }

    section {
      // Stay above the buttons, which stick to the bottom of a long form.
      scroll-margin-bottom: 6rem;
      padding: 0.75rem 1rem;
      border-radius: var(--mat-sys-corner-medium);
      background: var(--mat-sys-surface-container);
    }

    h3 {
      margin: 0;
      font: var(--mat-sys-title-small);
    }

    h4 {
      margin: 0.5rem 0 0;
      font: var(--mat-sys-label-medium);
      color: var(--mat-sys-on-surface-variant);
    }

    div,
    p,
    vn-rich-text {
      max-height: min(12rem, 20vh);
      overflow: auto;
    }

    p {
      margin: 0;
      font: var(--mat-sys-body-medium);
      white-space: pre-wrap;
      overflow-wrap: break-word;
    }

    img {
      max-width: 100%;
      height: 4rem;
      margin-inline-end: 0.5rem;
      object-fit: contain;
      border-radius: var(--mat-sys-corner-small);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnChangedValues {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly translations = inject(Translations);

  readonly changes = input.required<readonly ChangedValue[]>();

  /**
   * Scrolls once, after the first render. Changes that arrive later don't move the page again.
   */
  constructor() {
    // In a long form, the values may be below the visible area.
    afterNextRender(() => this.host.firstElementChild?.scrollIntoView({ block: 'nearest' }));
  }

  /**
   * The saved version must come first, because the template picks the headings by position. The
   * key alone decides: an own value that is null still counts as a version and gets its heading.
   */
  protected readonly versionsOf = (change: ChangedValue): unknown[] =>
    'own' in change ? [change.now, change.own] : [change.now];

  protected partsOf(change: ChangedValue, version: unknown) {
    // Gives the template all three parts to read, whichever of them the version fills.
    const text = { text: '', markup: '', pictures: [] };
    if (change.isMarkup) {
      return { ...text, ...withPicturesApart(String(version ?? '')) };
    }
    // A picture without a value takes the text branch, since an image with an empty source would
    // show nothing useful.
    return change.isPicture && version
      ? { ...text, pictures: [{ src: String(version), alt: '' }] }
      : { ...text, text: this.textOf(change, version) };
  }

  private textOf({ label }: ChangedValue, value: unknown): string {
    // Must precede the object check, since arrays are objects too. Members are converted one by
    // one: [{ name: 'A' }, { name: 'B' }] becomes "A, B".
    if (Array.isArray(value)) {
      return value.map((member) => this.textOf({ label, now: member }, member)).join(', ');
    }
    if (typeof value === 'object' && value !== null) {
      const { name, title, first_name, last_name } = value as Record<string, string | undefined>;
      // Only null or undefined moves on to the next candidate, so an empty name is kept. Without
      // name and title, the last name comes first, and a missing half leaves no stray space.
      return name ?? title ?? [last_name, first_name].filter(Boolean).join(' ');
    }
    if (typeof value === 'boolean') {
      return this.translations.get(value ? 'PHRASE.LABEL_8030' : 'PHRASE.LABEL_8031');
    }
    // Null and undefined become an empty text, while 0 stays "0".
    const text = String(value ?? '');
    if (DAY.test(text) || INSTANT.test(text)) {
      return (DAY.test(text) ? formatDay : formatDayTime)(readTime(text), this.translations.lang());
    }
    // The value itself is the fallback if no option matches, as for plain text fields.
    return this.optionOf(label, text) ?? text;
  }

  /** Returns the text of an option, if the dialog or the page has a list of options with this label. */
  private optionOf(label: string, value: string): string | undefined {
    // The dialog wins even if a form inside it is closer. With neither around, the list of labels
    // is empty and no option is found.
    const form = this.host.closest('dialog') ?? this.host.closest('form');
    const labels = [...(form?.querySelectorAll('label') ?? [])];
    // The first label with equal text decides, even if it belongs to something other than a
    // select. "Country *" and "country" count as equal.
    const control = labels.find(({ textContent }) => plain(textContent) === plain(label))?.control;
    return control instanceof HTMLSelectElement
      ? [...control.options].find((option) => option.value === value)?.text
      : undefined;
  }
}

/** A label without its capitals, and without the asterisk of a required field. */
const plain = (label: string): string => label.replace('*', '').trim().toLowerCase();
