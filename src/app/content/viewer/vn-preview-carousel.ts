import {
  ApplicationRef,
  ChangeDetectionStrategy,
  Component,
  ComponentRef,
  DestroyRef,
  ElementRef,
  EnvironmentInjector,
  Injector,
  Type,
  ViewEncapsulation,
  afterNextRender,
  createComponent,
  effect,
  inject,
  inputBinding,
} from '@angular/core';
import type { AugmentedEvent } from 'photoswipe';

import type { RequestFailure } from '../../session/failure-styles';
import { reload } from '../../session/new-release';
import { TextKey, Translations } from '../../startup/translations';
import { LazyCode } from '../../ui/lazy-code';
import { ItemDownloads, fileOf } from '../items/item-downloads';
import { carouselIn } from './carousel';
import { slideOf } from './slides/slide-of';
import { Viewing } from './viewing';

/**
 * The items as slides. Pictures can be zoomed, and the neighbours of the current one are preloaded. The component of
 * any other slide exists only while that slide is shown.
 */
@Component({
  selector: 'vn-preview-carousel',
  template: '',
  styleUrl: './vn-preview-carousel.scss',
  // The library creates the slides, so scoped styles wouldn't reach them.
  encapsulation: ViewEncapsulation.None,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnPreviewCarousel {
  private readonly application = inject(ApplicationRef);
  private readonly environmentInjector = inject(EnvironmentInjector);
  private readonly downloads = inject(ItemDownloads);
  private readonly elementInjector = inject(Injector);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly lazyCode = inject(LazyCode);
  private readonly translations = inject(Translations);
  private readonly viewing = inject(Viewing);

  private readonly slides = this.viewing.items().map(slideOf);
  private readonly carousel = carouselIn(
    this.host,
    this.slides.map((slide, index) =>
      'picture' in slide ? { src: slide.picture, alt: this.viewing.items()[index].title } : {},
    ),
    this.viewing.index(),
    this.viewing.isAlone() ? undefined : () => this.viewing.isFull.update((isFull) => !isFull),
  );
  private view?: ComponentRef<unknown>;
  /** Why the code of the last opened slide is missing. */
  private failure?: RequestFailure;

  constructor() {
    const { carousel } = this;
    carousel.on('change', () => this.viewing.index.set(carousel.currIndex));
    carousel.on('contentActivate', (event) => this.activate(event));
    carousel.on('contentDeactivate', () => {
      this.view?.destroy();
      this.view = undefined;
    });
    carousel.addFilter('contentErrorElement', (place, { index }) => this.tellFailure(place, index));
    afterNextRender(() => carousel.init());
    effect(() => {
      const index = this.viewing.index();
      if (carousel.isOpen && carousel.currIndex !== index) {
        // Deactivate the current slide, so that its component is destroyed. The library omits this if two steps follow
        // quickly.
        carousel.currSlide?.setIsActive(false);
        carousel.goTo(index);
      }
    });
    inject(DestroyRef).onDestroy(() => {
      this.view?.destroy();
      carousel.destroy();
    });
  }

  private activate(event: AugmentedEvent<'contentActivate'>): void {
    const { content } = event;
    const slide = this.slides[content.index];
    if (content.isError()) {
      // The picture couldn't be preloaded. Create its slide anew, since the library's own retry doesn't remove the
      // error message.
      event.preventDefault();
      queueMicrotask(() => this.carousel.refreshSlideContent(content.index));
    } else if ('load' in slide) {
      void this.build(slide.load(), content.index, content.element as HTMLElement);
    }
  }

  /** Fills the error message of a slide. The browser may not know a picture's format, so there is a download button. */
  private tellFailure(place: HTMLElement, index: number): HTMLElement {
    const item = this.viewing.items()[index];
    const isPicture = 'picture' in this.slides[index];
    if (this.failure?.isReplaced && !isPicture) {
      place.replaceChildren(
        this.failure.error,
        this.button('RELEASE.RELOAD', '', () => reload()),
      );
      return place;
    }
    place.replaceChildren(
      this.translations.get(isPicture ? 'MISC.PICTURE_UNSHOWN' : 'NOTIFICATIONS.ON_ERROR'),
      ...(isPicture && fileOf(item)
        ? [this.button('VERBS.DOWNLOAD', '', () => void this.downloads.download(item))]
        : []),
      this.button('MISC.RETRY', 'quiet', () => this.carousel.refreshSlideContent(index)),
    );
    return place;
  }

  private button(text: TextKey, kind: string, onclick: () => void): HTMLButtonElement {
    const textContent = this.translations.get(text);
    return Object.assign(document.createElement('button'), {
      type: 'button',
      className: `vn-button ${kind}`,
      textContent,
      onclick,
    });
  }

  /** Creates the component of a slide, unless the user has moved on while its code was loading. */
  private async build(loading: Promise<Type<unknown>>, index: number, place: HTMLElement): Promise<void> {
    const view = await this.lazyCode.load(loading).catch((failure: RequestFailure) => {
      this.failure = failure;
      return undefined;
    });
    if (this.carousel.currIndex !== index || this.carousel.isDestroying || this.view) {
      return;
    }
    if (!view) {
      this.carousel.currSlide?.content.onError();
      return;
    }
    this.view = createComponent(view, {
      environmentInjector: this.environmentInjector,
      elementInjector: this.elementInjector,
      bindings: [inputBinding('item', () => this.viewing.items()[index])],
    });
    place.replaceChildren(this.view.location.nativeElement);
    this.application.attachView(this.view.hostView);
  }
}
