/**
 * Shifts the levels of all headings in `place`, so that the highest ones have the level `first`. For screen readers, a
 * view's headings are then below its name in the showcase.
 */
export function lowerHeadings(place: Element, first: number): void {
  const lower = () => {
    const headings = [...place.querySelectorAll('h1, h2, h3, h4, h5, h6')];
    const levels = headings.map(({ localName }) => Number(localName[1]));
    const highest = Math.min(...levels);
    headings.forEach((heading, at) => (heading.ariaLevel = String(first + levels[at] - highest)));
  };
  // Most headings are rendered after the first response. The observer is garbage collected with the element.
  new MutationObserver(lower).observe(place, { subtree: true, childList: true });
}
