/** Milliseconds that screen readers need to notice a new live region. Its text isn't read if it comes earlier. */
export const UNTIL_NOTICED = 100;
/** Milliseconds until the text is removed, so that nobody who reads through the page comes across it again. */
const UNTIL_READ = 5_000;

/** Adds what a text is about, such as "You chose: Anna Rossi". Of several things only their number, to keep it short. */
export function withNames(text: string, names: readonly string[]): string {
  return `${text}: ${names.length > 1 ? names.length : names[0]}`;
}

/** The modal dialog on top, if any. Everything outside of it can be neither clicked nor read by screen readers. */
export function topDialog(): Element | undefined {
  return [...document.querySelectorAll('dialog:modal')].at(-1);
}

/**
 * Lets screen readers say what the user can otherwise only see, such as "Page 2 of 5". They finish their sentence first.
 * Not for what appears as a toast, in an element with `role="status"` or with the focus: that is read anyway.
 */
export function say(text: string): void {
  const region = document.createElement('p');
  region.className = 'vn-unseen';
  region.setAttribute('aria-live', 'polite');
  // At its normal place, below everything else, it would make the window scroll.
  region.style.top = '0';
  const place = topDialog() ?? document.body;
  place.append(region);
  setTimeout(() => {
    if (place === (topDialog() ?? document.body)) {
      region.textContent = text;
      setTimeout(() => region.remove(), UNTIL_READ);
    } else {
      // A dialog has opened or closed meanwhile, and this region can't be heard any more.
      region.remove();
      say(text);
    }
  }, UNTIL_NOTICED);
}
