import { withoutToken } from '../../core/beside-others';
import { cleanBody } from './clean-markup';

/** What people see in formatted text, apart from its formatting. */
export interface VisibleParts {
  /** The address of a link follows its text, in brackets, unless it leads to another place in the same text. */
  readonly text: string;
  readonly pictures: readonly { readonly src: string; readonly alt: string }[];
}

/** Elements whose text starts on a new line. */
const LINES =
  'address, blockquote, br, caption, center, dd, div, dt, figcaption, h1, h2, h3, h4, h5, h6, li, p, pre, td, th';

export function visibleParts(markup: string): VisibleParts {
  const body = cleanBody(markup);
  for (const link of body.querySelectorAll('a[href]:not([href^="#"])')) {
    const address = withoutToken(link.getAttribute('href')!);
    if (bare(address) !== bare(link.textContent)) {
      link.append(` (${address})`);
    }
  }
  for (const line of body.querySelectorAll(LINES)) {
    line.before('\n');
    line.after('\n');
  }
  const pictures = [...body.querySelectorAll('img')].map(({ alt, attributes }) => ({
    src: attributes.getNamedItem('src')?.value ?? '',
    alt,
  }));
  return { text: body.textContent.replace(/\s*\n\s*/g, '\n').trim(), pictures };
}

/**
 * Converts formatted text before it is compared (see `Normalize`): two texts that differ only in their formatting or in
 * their line breaks are the same.
 */
export function withoutFormatting(markup: unknown): object {
  const { text, pictures } = visibleParts(String(markup ?? ''));
  return { text: text.replace(/\s+/g, ' '), ...pictures };
}

/** An address as people write it in a text: "legno.example" for "https://legno.example/". */
const bare = (address: string): string => address.trim().replace(/^(https?:\/\/|mailto:|tel:)|\/$/g, '');
