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
import PhotoSwipe, { Point } from 'photoswipe';

import { Translations } from '../../startup/translations';
import { slideOf } from './slides/slide-of';
import { Viewing } from './viewing';

/** How many times its own size a picture may be shown. */
const ENLARGED = 2;

/** Two clicks that belong together. */
const DOUBLE_CLICK = 300;

/**
 * What came with a message as slides, to be swiped or changed from outside. Pictures can be zoomed, and those beside
 * the shown one are loaded ahead. Everything else is there only while it is looked at.
 */
@Component({
  selector: 'vn-preview-carousel',
  template: '',
  styleUrl: './vn-preview-carousel.scss',
  // The slides are made by the library.
  encapsulation: ViewEncapsulation.None,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnPreviewCarousel {
  private readonly application = inject(ApplicationRef);
  private readonly environmentInjector = inject(EnvironmentInjector);
  private readonly elementInjector = inject(Injector);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly translations = inject(Translations);
  private readonly viewing = inject(Viewing);

  private readonly slides = this.viewing.items().map(slideOf);
  private readonly carousel = new PhotoSwipe({
    appendToEl: this.host,
    dataSource: this.slides.map((slide, index) =>
      'picture' in slide ? { src: slide.picture, alt: this.viewing.items()[index].title } : {},
    ),
    index: this.viewing.index(),
    getViewportSizeFn: () => ({ x: this.host.clientWidth, y: this.host.clientHeight }),
    preload: [1, 1],
    preloaderDelay: 300,
    showHideAnimationType: 'none',
    zoomAnimationDuration: 200,
    bgOpacity: 0,
    wheelToZoom: true,
    tapAction: () => this.toggleFull(),
    imageClickAction: (point, event) => this.click(point, event),
    bgClickAction: (point, event) => this.click(point, event),
    // The viewer around it has the controls, and holds the focus.
    arrowPrev: false,
    arrowNext: false,
    close: false,
    counter: false,
    zoom: false,
    escKey: false,
    arrowKeys: false,
    trapFocus: false,
    returnFocus: false,
    pinchToClose: false,
    closeOnVerticalDrag: false,
  });
  private view?: ComponentRef<unknown>;
  private lastClick = 0;

  constructor() {
    const { carousel } = this;
    const resizes = new ResizeObserver(() => {
      // From no size at all, as while it is hidden, it would not find back.
      if (this.host.clientHeight > 0) {
        carousel.updateSize();
      }
    });
    afterNextRender(() => {
      this.listen();
      carousel.init();
      carousel.element?.setAttribute('role', 'group');
      resizes.observe(this.host);
    });
    effect(() => {
      const index = this.viewing.index();
      if (carousel.isOpen && carousel.currIndex !== index) {
        // The library takes it away without a word when two taps come at once.
        carousel.currSlide?.setIsActive(false);
        carousel.goTo(index);
      }
    });
    inject(DestroyRef).onDestroy(() => {
      resizes.disconnect();
      this.view?.destroy();
      carousel.destroy();
    });
  }

  private listen(): void {
    const { carousel, host } = this;
    carousel.on('change', () => this.viewing.index.set(carousel.currIndex));
    // It reckons with a place in the corner of the window.
    carousel.on('updateScrollOffset', () => {
      const { left, top } = host.getBoundingClientRect();
      carousel.offset = { x: left + scrollX, y: top + scrollY };
    });
    carousel.on('loadComplete', ({ content, slide, isError }) => {
      if (!isError && content.element instanceof HTMLImageElement) {
        // A small picture is enlarged, but not to a blur.
        const { naturalWidth, naturalHeight } = content.element;
        const size = { width: ENLARGED * naturalWidth, height: ENLARGED * naturalHeight };
        Object.assign(content, size);
        Object.assign(slide, size);
        slide.resize();
      }
    });
    carousel.addFilter('contentErrorElement', (place, { index }) => {
      const retry = Object.assign(document.createElement('button'), {
        type: 'button',
        className: 'vn-button',
        textContent: this.translations.get('MISC.RETRY'),
        onclick: () => carousel.refreshSlideContent(index),
      });
      const isPicture = 'picture' in this.slides[index];
      place.replaceChildren(
        this.translations.get(isPicture ? 'MISC.PICTURE_MISSING' : 'NOTIFICATIONS.ON_ERROR'),
        retry,
      );
      return place;
    });
    carousel.on('contentActivate', (event) => {
      const { content } = event;
      if (content.isError()) {
        // That was while it was loaded ahead. The library would ask again, and leave the failure on the screen.
        event.preventDefault();
        queueMicrotask(() => carousel.refreshSlideContent(content.index));
        return;
      }
      const slide = this.slides[content.index];
      if ('load' in slide) {
        void this.build(slide.load(), content.index, content.element as HTMLElement);
      }
    });
    carousel.on('contentDeactivate', () => {
      this.view?.destroy();
      this.view = undefined;
    });
    carousel.on('pointerDown', (event) => {
      // What is pressed there means something else.
      if ((event.originalEvent.target as Element).closest('a, button, video')) {
        event.preventDefault();
      }
    });
    carousel.on('keydown', (event) => {
      const { key, target } = event.originalEvent;
      const isPlayer = target instanceof HTMLVideoElement;
      if (key === 'Tab' || isPlayer || !host.contains(target as Node)) {
        event.preventDefault();
      }
    });
  }

  /** Its view comes a moment later, when the user may have gone on. */
  private async build(loading: Promise<Type<unknown>>, index: number, place: HTMLElement): Promise<void> {
    const view = await loading.catch(() => undefined);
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

  /** A single click has changed the size already, and the second one zooms. */
  private click(point: Point, { timeStamp }: Event): void {
    if (timeStamp - this.lastClick < DOUBLE_CLICK) {
      this.carousel.currSlide?.toggleZoom(point);
    } else {
      this.toggleFull();
    }
    this.lastClick = timeStamp;
  }

  private toggleFull(): void {
    this.viewing.isFull.update((isFull) => !isFull);
  }
}
