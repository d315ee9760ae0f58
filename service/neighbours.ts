/*
 * Registers a GET route for each path pattern in `names` and answers it with a small page in
 * Italian and English. The page says what the local service lacks, repeats the address that was
 * opened and links back to `/app/`. Apart from the two names and the address, it is the same for
 * each route.
 */
import { Hono } from 'hono';
import { html } from 'hono/html';

/** Other products that the client links to. Each path answers with a placeholder page that names the product. */
const names: Record<string, { it: string; en: string }> = {
  '/app/settings/*': { it: "le impostazioni dell'account", en: 'the account settings' },
  '/store/*': { it: 'il negozio', en: 'the store' },
  '/signup/*': { it: 'la registrazione', en: 'the sign-up' },
  '/legal/*': { it: 'le pagine legali', en: 'the legal pages' },
  '/phone-app/*': { it: "la pagina dell'app per il telefono", en: 'the page of the phone app' },
  '/product/*': { it: 'il negozio di alimentari', en: 'the food shop' },
};

export const neighbours = new Hono();

// Runs while the module loads, so `neighbours` has its routes as soon as it is imported. `it` and
// `en` are set into the middle of a sentence, so they need their article and no full stop.
for (const [path, { it, en }] of Object.entries(names)) {
  neighbours.get(path, (c) => {
    // The address comes from the request. The `html` helper escapes inserted values, so markup in
    // them is shown as text.
    const { pathname, search } = new URL(c.req.url);
    return c.html(
      html`<!doctype html>
        <html lang="it">
          <meta charset="utf-8" />
          <meta name="viewport" content="width=device-width" />
          <title>Vontrel</title>
          <style>
            body {
              max-width: 34rem;
              margin: 18vh auto 0;
              padding: 0 1.5rem;
              font:
                1.1rem/1.6 system-ui,
                sans-serif;
              color: #37474f;
            }
            code {
              overflow-wrap: anywhere;
            }
            a {
              color: #455a64;
            }
          </style>
          <h1>Vontrel</h1>
          <p>Questo servizio locale non comprende ${it}. Hai aperto questo indirizzo:</p>
          <p lang="en">This local service doesn't include ${en}. You opened this address:</p>
          <p><code>${pathname}${search}</code></p>
          <p>
            <a href="/app/">Torna a Vontrel / <span lang="en">Back to Vontrel</span></a>
          </p>
          <script>
            // The part behind "#" never reaches the service.
            document.querySelector('code').append(location.hash);
          </script>
        </html>`,
    );
  });
}
