import PhotoSwipe, { ActionFn, SlideData } from 'photoswipe';

/** How many times its own size a picture may be shown. */
const ENLARGED = 2;

/** Two clicks that belong together. */
const DOUBLE_CLICK = 300;

/** What a player has at its foot. */
const CONTROLS = 90;

/**
 * Slides in a part of the page, to be swiped and zoomed. The view around them has the controls, and holds the focus. A
 * picture is zoomed by a double click, or by a single one where that has no other use.
 */
export function carouselIn(
  host: HTMLElement,
  slides: SlideData[],
  index: number,
  onTap?: () => void,
): PhotoSwipe {
  let lastClick = 0;
  const click: ActionFn = (point, { timeStamp }) => {
    const isSecond = timeStamp - lastClick < DOUBLE_CLICK;
    const isZoom = onTap ? isSecond : !isSecond;
    if (isZoom) {
      carousel.currSlide?.toggleZoom(point);
    } else {
      onTap?.();
    }
    lastClick = timeStamp;
  };
  /** On a film it is for the player. */
  const tap: ActionFn = (_, { target }) => {
    if (!(target instanceof HTMLVideoElement)) {
      onTap?.();
    }
  };
  const carousel = new PhotoSwipe({
    appendToEl: host,
    dataSource: slides,
    index,
    getViewportSizeFn: () => ({ x: host.clientWidth, y: host.clientHeight }),
    preload: [1, 1],
    preloaderDelay: 300,
    showHideAnimationType: 'none',
    zoomAnimationDuration: 200,
    bgOpacity: 0,
    wheelToZoom: true,
    tapAction: tap,
    imageClickAction: click,
    bgClickAction: onTap ? click : false,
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
  fitInto(host, carousel);
  leaveToOthers(host, carousel);
  keepNeighboursInert(carousel);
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
  return carousel;
}

/** The library reckons with the whole window. */
function fitInto(host: HTMLElement, carousel: PhotoSwipe): void {
  const resizes = new ResizeObserver(() => {
    // From no size at all, as while it is hidden, it would not find back.
    if (host.clientHeight > 0) {
      carousel.updateSize();
    }
  });
  carousel.on('afterInit', () => {
    carousel.element?.setAttribute('role', 'group');
    resizes.observe(host);
  });
  carousel.on('destroy', () => resizes.disconnect());
  carousel.on('updateScrollOffset', () => {
    const { left, top } = host.getBoundingClientRect();
    carousel.offset = { x: left + scrollX, y: top + scrollY };
  });
}

/** What is pressed in a slide, or typed anywhere else, may mean something else. */
function leaveToOthers(host: HTMLElement, carousel: PhotoSwipe): void {
  carousel.on('pointerDown', (event) => {
    const press = event.originalEvent as PointerEvent;
    const held = (press.target as Element).closest('a, button, video');
    if (held && !maySwipe(held, press)) {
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

/**
 * A finger goes over a film as over a picture, but for the controls at its foot. Whoever watches it on the whole screen
 * stays with it.
 */
const maySwipe = (held: Element, { pointerType, clientY }: PointerEvent): boolean =>
  held instanceof HTMLVideoElement &&
  pointerType !== 'mouse' &&
  !document.fullscreenElement &&
  clientY < held.getBoundingClientRect().bottom - CONTROLS;

/** Their buttons cannot be seen, and Tab would drag them into sight. */
function keepNeighboursInert(carousel: PhotoSwipe): void {
  for (const event of ['afterSetContent', 'slideActivate', 'slideDeactivate'] as const) {
    carousel.on(event, ({ slide }) => {
      if (slide.holderElement) {
        slide.holderElement.inert = !slide.isActive;
      }
    });
  }
}
