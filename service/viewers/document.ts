/*
 * Serves a page that shows the document whose address comes in the query parameter url. The
 * address is reduced to a path of this service, the path is resolved to a stored item, and view
 * turns the item into markup. Wherever one of these steps yields nothing, the following ones are
 * skipped and the page shows a notice in Italian and English instead.
 */
import { Hono } from 'hono';
import { html } from 'hono/html';

import type { StoredDocument } from '../subjects/content/data';
import { pagesOf } from '../subjects/content/documents';
import { openItem } from '../subjects/content/shared-files';

/** Simulated external document viewer, which gets the URL of a document. It opens only documents of this service. */
export const documentViewer = new Hono();

documentViewer.get('/', (c) => {
  const address = c.req.query('url') ?? '';
  // canParse has to come first, because new URL throws on text that isn't an absolute address. A
  // bare path such as "/a.pdf" therefore counts as foreign. The origin covers scheme, host and
  // port, so another port is foreign too.
  const isOurs = URL.canParse(address) && new URL(address).origin === new URL(c.req.url).origin;
  const path = isOurs ? new URL(address).pathname : '';
  const item = path ? openItem(path) : undefined;
  // An item found without a filename isn't a document and leads to the notice. A document that
  // view can't display leads there as well, but its filename still becomes the page title.
  const shown = item && 'filename' in item ? view(item, path) : undefined;
  return c.html(
    html`<!doctype html>
      <html lang="it">
        <meta charset="utf-8" />
        <meta name="viewport" content="width=device-width" />
        <title>${item && 'filename' in item ? item.filename : 'Vontrel'}</title>
        <style>
          html,
          body {
            height: 100%;
            margin: 0;
            background: #dfe3e6;
            color: #263238;
            font:
              1rem/1.6 system-ui,
              sans-serif;
          }
          embed {
            display: block;
            width: 100%;
            height: 100%;
          }
          main {
            display: grid;
            gap: clamp(0.5rem, 2vw, 1.5rem);
            max-width: 50rem;
            margin: auto;
            padding: clamp(0.5rem, 2vw, 1.5rem);
            container-type: inline-size;
          }
          article {
            box-sizing: border-box;
            min-height: 141cqw;
            padding: 10cqw;
            background: #fff;
            box-shadow: 0 1px 4px rgb(0 0 0 / 0.25);
            font-size: max(0.8rem, 2.1cqw);
            overflow-wrap: anywhere;
          }
          h1 {
            margin: 0 0 1em;
            font-size: 1.9em;
            font-weight: 500;
            line-height: 1.25;
          }
          .nothing {
            display: grid;
            place-content: center;
            height: 100%;
            padding: 0 1.5rem;
            text-align: center;
          }
        </style>
        ${
          shown ??
          html`<div class="nothing">
            <p>Questo documento non si può mostrare qui.</p>
            <p lang="en">This document cannot be shown here.</p>
          </div>`
        }
      </html>`,
  );
});

/**
 * The browser itself displays uploaded PDFs. Documents of the seed data are shown as text. Other uploads cannot be
 * shown.
 */
function view(document: StoredDocument, path: string) {
  // An upload is embedded by its path, so the browser fetches the file in a request of its own.
  // Returning undefined for other types makes the caller show the notice.
  if (document.upload) {
    return document.upload.type === 'application/pdf'
      ? html`<embed src="${path}" type="application/pdf" />`
      : undefined;
  }
  // A document without an upload has its text in pages, and each becomes an article. The nested
  // html templates are inserted as markup, whereas plain strings such as the title are escaped.
  const pages = pagesOf(document).map(
    ({ title, text }) =>
      html`<article>
        <h1>${title}</h1>
        ${text.map((paragraph) => html`<p>${paragraph}</p>`)}
      </article>`,
  );
  return html`<main>${pages}</main>`;
}
