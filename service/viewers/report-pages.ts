/*
 * Invents the figures of a two-page report and draws them as HTML with inline SVG charts.
 * `reportPages` gets numbers from `chance`, which hashes the id together with a label, and keeps
 * them as rows of a name and a value. The rows go to `columns` or `bars` for drawing, and `chart`
 * puts a caption above the result. The yearly total of the first page is the sum of its monthly
 * figures, so its parts agree with each other.
 */
import { createHash } from 'node:crypto';

import { html } from 'hono/html';

type Row = [name: string, value: number];
type Markup = ReturnType<typeof html>;

const MONTHS = ['gen', 'feb', 'mar', 'apr', 'mag', 'giu', 'lug', 'ago', 'set', 'ott', 'nov', 'dic'];
const SOURCES = ['Ricerca', 'Newsletter', 'Social', 'Showroom', 'Passaparola'];
const DEVICES = ['Telefono', 'Computer', 'Tablet'];
const PRODUCTS = [
  'Tavolo Sebino',
  'Cucina Iseo',
  'Madia Camuna',
  'Letto Franciacorta',
  'Libreria Loggia',
  'Armadio Maddalena',
  'Panca Mompiano',
];
const ROOMS = ['Cucina', 'Soggiorno', 'Camera', 'Bagno', 'Studio'];

/**
 * Visitor statistics of a furniture maker's catalogue. The figures depend on the id only, so a report always shows the
 * same.
 */
export function reportPages(id: string): { title: string; content: Markup }[] {
  // Scales a chance from 0 to 1 to the range from `least` to `most`, both included: 0.5 between
  // 2,400 and 5,200 gives 3,800. The seed contains the name and not the position, so reordering a
  // list keeps its figures.
  const figures = (names: string[], least: number, most: number): Row[] =>
    names.map((name) => [name, least + Math.round(chance(`${id} ${name}`) * (most - least))]);
  const visits = figures(MONTHS, 2_400, 5_200);
  const total = sum(visits);
  // Divides the visits among the names. The first names get the largest shares.
  const divided = (names: string[]): Row[] => {
    // The weight is 1 to 2 for the first name, 0.5 to 1 for the second and 0.33 to 0.67 for the
    // third. Later names can therefore overtake each other, which is why the callers still sort
    // the result.
    const parts = names.map((name, rank): Row => [name, (1 + chance(id + name)) / (rank + 1)]);
    return parts.map(([name, part]) => [name, Math.round((total * part) / sum(parts))]);
  };
  // Adds up to ten percentage points to `least`: 0.55 gives 55% to 65% of the visits.
  const share = (name: string, least: number) => Math.round(total * (least + chance(id + name) / 10));
  return [
    {
      title: 'Visite',
      content: html`<dl>
          ${[
            ['Visite in un anno', count(total)],
            ['Visitatori', count(share('people', 0.55))],
            ['Preventivi chiesti', count(share('offers', 0.02))],
            ['Minuti a visita', count(3 + chance(id) * 4)],
          ].map(
            ([name, value]) =>
              html`<div>
                <dt>${name}</dt>
                <dd>${value}</dd>
              </div>`,
          )}
        </dl>
        ${chart('Visite al mese', columns(visits), 'wide')}
        ${chart('Da dove arrivano', bars(divided(SOURCES).sort(byValue)))}
        ${chart('Con che cosa guardano', bars(divided(DEVICES).sort(byValue)))}`,
    },
    {
      title: 'Prodotti',
      content: html`${chart('I più guardati', bars(figures(PRODUCTS, 900, 7_500).sort(byValue)))}
      ${chart('Preventivi per stanza', columns(figures(ROOMS, 20, 160)))}`,
    },
  ];
}

/**
 * The first two bytes of the hash are a number from 0 to 65,535, so the quotient can be exactly 0
 * or 1.
 */
const chance = (seed: string): number => createHash('sha1').update(seed).digest().readUInt16BE() / 0xffff;
const sum = (rows: Row[]): number => rows.reduce((total, [, value]) => total + value, 0);
/**
 * Both drawings divide by this, so at least one value must be above 0.
 */
const highest = (rows: Row[]): number => Math.max(...rows.map(([, value]) => value));
const byValue = ([, one]: Row, [, other]: Row): number => other - one;
const count = (value: number): string =>
  value.toLocaleString('it-IT', { maximumFractionDigits: 1, useGrouping: 'always' });

const chart = (title: string, drawing: Markup, kind = ''): Markup =>
  html`<figure class="${kind}">
    <figcaption>${title}</figcaption>
    ${drawing}
  </figure>`;

/** Bar widths are percentages and heights are fixed, so that texts keep their size in any window. */
function columns(rows: Row[]): Markup {
  // Each column has a slot of equal width, 20% for five rows. The bar fills the middle 70% of it,
  // and the name is centred below.
  const step = 100 / rows.length;
  return html`<svg height="220" role="img">
    ${rows.map(([name, value], index) => {
      const height = (value / highest(rows)) * 170;
      return html`<rect
          x="${step * (index + 0.15)}%"
          y="${195 - height}"
          width="${step * 0.7}%"
          height="${height}"
          rx="3"
        >
          <title>${name}: ${count(value)}</title>
        </rect>
        <text x="${step * (index + 0.5)}%" y="214" text-anchor="middle">${name}</text>`;
    })}
  </svg>`;
}

/**
 * Each row takes 42 pixels: texts on a baseline at 14, and the bar from 21 to 30. The `rest` bar
 * has to come first, because SVG paints later shapes over earlier ones.
 */
function bars(rows: Row[]): Markup {
  return html`<svg height="${rows.length * 42}" role="img">
    ${rows.map(
      ([name, value], index) =>
        html`<text x="0" y="${index * 42 + 14}">${name}</text>
          <text x="100%" y="${index * 42 + 14}" text-anchor="end">${count(value)}</text>
          <rect class="rest" y="${index * 42 + 21}" width="100%" height="9" rx="3" />
          <rect y="${index * 42 + 21}" width="${(value / highest(rows)) * 100}%" height="9" rx="3" />`,
    )}
  </svg>`;
}
