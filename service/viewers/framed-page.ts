import { html } from 'hono/html';

/** Page layout of the simulated external apps. Its look differs from the client's on purpose. */
export const framedPage = (title: string, content: ReturnType<typeof html>) =>
  html`<!doctype html>
    <html lang="it">
      <meta charset="utf-8" />
      <meta name="viewport" content="width=device-width" />
      <title>${title}</title>
      <style>
        body {
          max-width: 60rem;
          margin: 0 auto;
          padding: 1.5rem;
          font:
            1rem/1.5 system-ui,
            sans-serif;
          color: #263238;
          background: #fff;
          overflow-wrap: break-word;
        }
        h1 {
          margin: 0 0 1rem;
          font-size: 1.5rem;
        }
        h2 {
          margin: 0 0 0.5rem;
          font-size: 0.875rem;
        }
        label {
          display: grid;
          gap: 0.25rem;
          max-width: 24rem;
          margin-bottom: 1rem;
          font-size: 0.875rem;
        }
        input {
          box-sizing: border-box;
          width: 100%;
          min-height: 2.75rem;
          padding: 0 0.75rem;
          border: 1px solid #78909c;
          border-radius: 0.25rem;
          font: inherit;
          font-size: 1rem;
        }
        button {
          min-height: 2.75rem;
          padding: 0 1.25rem;
          border: 0;
          border-radius: 0.25rem;
          font: inherit;
          color: #fff;
          background: #37474f;
          cursor: pointer;
        }
        table {
          width: 100%;
          border-collapse: collapse;
        }
        th,
        td {
          padding: 0.625rem 0.75rem 0.625rem 0;
          border-bottom: 1px solid #cfd8dc;
          text-align: start;
        }
        th {
          font-size: 0.875rem;
        }
        td:first-child,
        dd {
          overflow-wrap: anywhere;
        }
        .date,
        .number,
        .tel {
          white-space: nowrap;
        }
        ul {
          padding: 0;
        }
        li {
          display: flex;
          align-items: center;
          justify-content: space-between;
          gap: 1rem;
          padding: 0.5rem 0;
          border-bottom: 1px solid #cfd8dc;
        }
        dl,
        dd {
          margin: 0;
        }
        .figures {
          display: grid;
          grid-template-columns: repeat(auto-fit, minmax(10rem, 1fr));
          gap: 1rem;
        }
        .figures div {
          padding: 1rem;
          border: 1px solid #cfd8dc;
          border-radius: 0.25rem;
        }
        .figures dd {
          font-size: 2rem;
        }
        footer {
          margin-top: 2rem;
          font-size: 0.8125rem;
          color: #546e7a;
        }
        footer div {
          display: flex;
          gap: 0.5rem;
        }
        footer dt::after {
          content: ':';
        }
      </style>
      ${title && html`<h1>${title}</h1>`} ${content}
    </html>`;
