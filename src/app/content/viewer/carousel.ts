import PhotoSwipe, { ActionFn, SlideData } from 'photoswipe';

/** How far a small picture is enlarged to fill its slide, as a factor of its natural size. */
const MAX_ENLARGEMENT = 2;

/** Longest time between the clicks of a double click, in milliseconds. */
const DOUBLE_CLICK_TIME = 300;

/** Height of the controls at the bottom of a video player, in pixels. */
const CONTROLS_HEIGHT = 90;

/**
 * Creates a carousel inside of `host`, with slides to be swiped and zoomed. Buttons, keys and focus are left to the
 * surrounding view.
 *
 * With `onTap`, a click calls `onTap` and a double click zooms the picture. Without it, a single click zooms.
 */
export function carouselIn(
  host: HTMLElement,
  slides: SlideData[],
  index: number,
  onTap?: () => void,
): PhotoSwipe {
  let lastClick = 0;
  const click: ActionFn = (point, { timeStamp }) => {
    const isSecond = timeStamp - lastClick < DOUBLE_CLICK_TIME;
    const isZoom = onTap ? isSecond : !isSecond;
    if (isZoom) {
      carousel.currSlide?.toggleZoom(point);
    } else {
      onTap?.();
    }
    lastClick = timeStamp;
  };
  /** A tap on a video is left to the player. */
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
  ignoreOtherEvents(host, carousel);
  keepNeighboursInert(carousel);
  carousel.on('loadComplete', ({ content, slide, isError }) => {
    if (!isError && content.element instanceof HTMLImageElement) {
      // Enlarge small pictures, but not so far that they blur.
      const { naturalWidth, naturalHeight } = content.element;
      const size = { width: MAX_ENLARGEMENT * naturalWidth, height: MAX_ENLARGEMENT * naturalHeight };
      Object.assign(content, size);
      Object.assign(slide, size);
      slide.resize();
    }
  });
  return carousel;
}

/** Fits the carousel into `host`. By default the library takes the size of the window. */
function fitInto(host: HTMLElement, carousel: PhotoSwipe): void {
  const resizes = new ResizeObserver(() => {
    // Ignore the size 0 of a hidden host, from which the library couldn't recover.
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

/**
 * Keeps the library from handling presses on links, buttons and players in a slide, and keys that aren't meant for the
 * carousel.
 */
function ignoreOtherEvents(host: HTMLElement, carousel: PhotoSwipe): void {
  carousel.on('pointerDown', (event) => {
    const press = event.originalEvent as PointerEvent;
    const pressed = (press.target as Element).closest('a, button, video');
    if (pressed && !maySwipe(pressed, press)) {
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
 * Whether a drag that starts on a link, a button or a video swipes the carousel. Only a drag on a video with a finger
 * or pen does, except on the player's controls and in full screen.
 */
const maySwipe = (pressed: Element, { pointerType, clientY }: PointerEvent): boolean =>
  pressed instanceof HTMLVideoElement &&
  pointerType !== 'mouse' &&
  !document.fullscreenElement &&
  clientY < pressed.getBoundingClientRect().bottom - CONTROLS_HEIGHT;

/**
 * Makes the neighbours of the current slide inert. Otherwise Tab would reach their hidden buttons and scroll them into
 * view.
 */
function keepNeighboursInert(carousel: PhotoSwipe): void {
  for (const event of ['afterSetContent', 'slideActivate', 'slideDeactivate'] as const) {
    carousel.on(event, ({ slide }) => {
      if (slide.holderElement) {
        slide.holderElement.inert = !slide.isActive;
      }
    });
  }
}
