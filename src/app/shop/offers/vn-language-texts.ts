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
 * In which languages something is offered, and what is written in each of them. The fields for that stand inside, under
 * `*vnTextsIn`. What is written in a language stays when that is not ticked any more: `textsToSend` leaves it out.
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

  /** In the order of their tabs. */
  readonly ticked = model.required<readonly Language[]>();
  /** It is always ticked, and its texts are what lists show. */
  readonly main = model.required<Language>();
  /** Something else has settled both: there is nothing to choose. */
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
    // Such an event tells nobody further up, unless on its way down.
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
      // Else something is still missing in the one before, and would be written into this one by mistake.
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

  /** What is missing may stand on another tab. It has to be in sight before the form can lead there. */
  private uncover(control: Element): void {
    const hidden = control.closest('[hidden]');
    const language = this.tabs().find(({ id }) => hidden?.id === `vn-panel-${id}`);
    if (language) {
      this.shown.set(language.id);
      this.application.tick();
    }
  }
}
