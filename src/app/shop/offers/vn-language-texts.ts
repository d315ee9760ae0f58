import { NgTemplateOutlet } from '@angular/common';
import {
  ApplicationRef,
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  booleanAttribute,
  computed,
  contentChild,
  inject,
  input,
  linkedSignal,
  model,
} from '@angular/core';

import type { Language } from '../../../contract/basics';
import { TranslatePipe } from '../../startup/translate-pipe';
import { Translations } from '../../startup/translations';
import { VnControl } from '../../ui/forms/vn-control';
import { VnField } from '../../ui/forms/vn-field';
import { VnTick } from '../../ui/forms/vn-tick';
import { VnTabs } from '../../ui/vn-tabs';
import { contentLanguages } from './language-texts';
import { VnTextsIn } from './vn-texts-in';

/**
 * Fields for the languages of a course or product, and for its texts in each of them. The text fields are projected
 * with `*vnTextsIn`. Texts of a deselected language stay in the form, but `textsToSend` leaves them out.
 */
@Component({
  selector: 'vn-language-texts',
  imports: [NgTemplateOutlet, TranslatePipe, VnControl, VnField, VnTabs, VnTick],
  templateUrl: './vn-language-texts.html',
  styleUrl: './vn-language-texts.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnLanguageTexts {
  private readonly application = inject(ApplicationRef);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly translations = inject(Translations);

  /** Selected languages, in the order of their tabs. */
  readonly ticked = model.required<readonly Language[]>();
  /** Default language. It can't be deselected, and lists show its texts. */
  readonly main = model.required<Language>();
  /** Hides the choice of languages, for an item that uses the languages of its product. */
  readonly isFixed = input(false, { transform: booleanAttribute });

  protected readonly texts = contentChild.required(VnTextsIn);
  protected readonly all = contentLanguages;
  protected readonly tabs = computed(() =>
    this.ticked()
      .flatMap((ticked) => contentLanguages.filter(({ id }) => id === ticked))
      .map(({ id, title }) => ({ id, name: this.translations.get(title) })),
  );
  protected readonly shown = linkedSignal(() => this.main());
  protected readonly tab = computed(
    () => this.tabs().find(({ id }) => id === this.shown()) ?? this.tabs()[0],
  );

  constructor() {
    // `invalid` events don't bubble: listen in the capture phase.
    this.host.addEventListener('invalid', (event) => this.uncover(event.target as Element), true);
  }

  protected tick(language: Language, isTicked: boolean): void {
    this.ticked.update((ticked) => [
      ...ticked.filter((other) => other !== language),
      ...(isTicked ? [language] : []),
    ]);
    if (!isTicked) {
      this.shown.set(this.main());
    } else if (!this.host.querySelector('.texts:not([hidden]) :invalid')) {
      // Open the new tab only if the current one is complete. Otherwise the user might type its missing texts into the
      // new language.
      this.shown.set(language);
    }
  }

  protected choose(language: string): void {
    const main = language as Language;
    if (!this.ticked().includes(main)) {
      this.tick(main, true);
    }
    this.main.set(main);
  }

  /** Opens the tab of an invalid field. The form can only focus fields that are visible. */
  private uncover(control: Element): void {
    const hidden = control.closest('[hidden]');
    const language = this.tabs().find(({ id }) => hidden?.id === `vn-panel-${id}`);
    if (language) {
      this.shown.set(language.id);
      this.application.tick();
    }
  }
}
