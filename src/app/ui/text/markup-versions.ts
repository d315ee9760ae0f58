import { withoutToken } from '../../core/merge-changes';
import { cleanBody } from './clean-markup';

/**
 * Converts formatted text before it is compared (see `Normalize`). Line breaks between its paragraphs and the temporary
 * parts of its URLs make no difference.
 */
export function plainMarkup(markup: unknown): string {
  const body = cleanBody(String(markup ?? ''));
  for (const { attributes } of body.querySelectorAll('img, a')) {
    for (const attribute of attributes) {
      attribute.value = withoutToken(attribute.value);
    }
  }
  return body.innerHTML.replace(/>\s+</g, '><').trim();
}

/** Formatted text and its pictures. */
export interface MarkupVersion {
  /** HTML without pictures. Empty if no text is left. */
  readonly markup: string;
  readonly pictures: readonly { readonly src: string; readonly alt: string }[];
}

/** Separates pictures from the text around them. */
export function withPicturesApart(markup: string): MarkupVersion {
  const body = cleanBody(markup);
  const pictures = [...body.querySelectorAll('img')].map((picture) => {
    picture.remove();
    return { src: picture.getAttribute('src') ?? '', alt: picture.alt };
  });
  return { markup: body.textContent.trim() && body.innerHTML, pictures };
}
