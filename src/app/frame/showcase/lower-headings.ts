/** A view's own headings stand below its name for whoever goes from heading to heading: the first ones at this level. */
export function lowerHeadings(place: Element, first: number): void {
  const lower = () => {
    const headings = [...place.querySelectorAll('h1, h2, h3, h4, h5, h6')];
    const levels = headings.map(({ localName }) => Number(localName[1]));
    const highest = Math.min(...levels);
    headings.forEach((heading, at) => (heading.ariaLevel = String(first + levels[at] - highest)));
  };
  // Most of them come with the first answer. It goes with the element.
  new MutationObserver(lower).observe(place, { subtree: true, childList: true });
}
