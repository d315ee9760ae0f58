/** A view's own headings stand below what is written above it, for whoever goes from heading to heading. */
export function lowerHeadings(place: Element, by: number): void {
  const lower = () => {
    for (const heading of place.querySelectorAll('h1, h2, h3, h4')) {
      heading.ariaLevel ??= String(Number(heading.localName[1]) + by);
    }
  };
  // Most of them come with the first answer. It goes with the element.
  new MutationObserver(lower).observe(place, { subtree: true, childList: true });
}
