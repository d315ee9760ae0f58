/*
 * Builds the HTML of the page where a developer picks the signed-on user. The route in
 * `sign-on.ts` passes in the person found from the cookie, and each `choice` button submits its
 * own `uid` in a POST to the same address, so the form needs no script or hidden field. The `demo`
 * text of a person both selects who is listed and serves as the hint under the name. The mark
 * depends on `person === known`, so `known` has to be the very object from `people.all`, not a
 * copy.
 */
import { html } from 'hono/html';

import { Person, people } from './subjects/people/data';

/** Lists the demo accounts and marks the one that is signed on in this browser. The developer can switch to another. */
export const signOnPage = (known: Person | undefined) =>
  html`<!doctype html>
    <html lang="en">
      <meta charset="utf-8" />
      <meta name="viewport" content="width=device-width" />
      <title>Single sign-on</title>
      <link rel="icon" href="/app/icon.svg" type="image/svg+xml" />
      <style>
        body {
          max-width: 30rem;
          margin: clamp(1.5rem, 10vh, 6rem) auto;
          padding: 0 1.5rem;
          font:
            1rem/1.5 system-ui,
            sans-serif;
          color: #263238;
          background: #eceff1;
        }
        h1 {
          margin: 0;
          font-size: 1.75rem;
          line-height: 1.25;
        }
        p,
        small {
          color: #546e7a;
        }
        form {
          overflow: hidden;
          border-radius: 1rem;
          background: #fff;
        }
        button {
          display: grid;
          grid-template-columns: 1fr auto;
          align-items: center;
          width: 100%;
          padding: 0.75rem 1.25rem;
          border: 0;
          border-bottom: 1px solid #eceff1;
          font: inherit;
          color: inherit;
          background: none;
          text-align: start;
          cursor: pointer;
        }
        button:hover,
        button:focus-visible {
          background: #f3f5f7;
        }
        button:focus-visible {
          outline: 3px solid #0072c6;
          outline-offset: -3px;
        }
        small {
          grid-column: 1;
        }
        [aria-pressed='true']::after {
          content: '✓' / '';
          grid-area: 1 / 2 / span 2;
          font-size: 1.5rem;
          color: #2f5d75;
        }
        a {
          color: #2f5d75;
        }
      </style>
      <h1>Single sign-on</h1>
      <p>
        Choose who is logged in on this browser. <a href="/company/">Vontrel in a company</a> then opens
        without asking for a password.
      </p>
      <form method="post">
        ${people.all
          .filter(({ demo }) => demo)
          .map((person) =>
            choice(person.uid, `${person.name} ${person.surname}`, person.demo!, person === known),
          )}
        ${choice('', 'Nobody', 'has to log in', !known)}
      </form>
    </html>`;

/**
 * One click both chooses and submits, since a form sends the name and value of only the button
 * that was pressed. `String` is needed because the `html` helper leaves out booleans, and
 * `aria-pressed` has to read "true" or "false". The stylesheet draws the tick from that attribute.
 */
const choice = (uid: string, name: string, hint: string, isKnown: boolean) =>
  html`<button name="uid" value="${uid}" aria-pressed="${String(isKnown)}">
    ${name}<small>${hint}</small>
  </button>`;
