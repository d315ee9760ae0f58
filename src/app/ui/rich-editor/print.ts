import { cleanMarkup } from '../text/clean-markup';

/** Prints only the given text, without the page around the editor. */
export function printText(markup: string, title: string): void {
  const frame = document.createElement('iframe');
  // Browsers print nothing from a frame with `display: none`.
  frame.style.cssText = 'position: fixed; width: 0; height: 0; border: 0';
  const styles = [...document.querySelectorAll('style, link[rel=stylesheet]')].map(
    ({ outerHTML }) => outerHTML,
  );
  frame.srcdoc = `<!doctype html><base href="${document.baseURI}">${styles.join('')}
    <body class="vn-rich-text">${cleanMarkup(markup)}</body>`;
  frame.addEventListener('load', () => {
    const page = frame.contentWindow!;
    page.document.title = title;
    page.addEventListener('afterprint', () => frame.remove());
    page.print();
  });
  document.body.append(frame);
}
