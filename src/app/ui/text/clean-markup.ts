import DOMPurify from 'dompurify';

import { webAddress } from '../../core/web-address';

/** What gives a text its form. Nothing here runs, asks for input or shows another page. */
const TAGS =
  'a abbr address b big blockquote br caption center cite code col colgroup dd del div dl dt em ' +
  'figcaption figure font h1 h2 h3 h4 h5 h6 hr i img ins kbd li mark ol p pre q s samp small span strike ' +
  'strong sub sup table tbody td tfoot th thead tr tt u ul var wbr';

/** No classes and ids: those of this page would give them a meaning. */
const ATTRIBUTES =
  'align alt bgcolor border cellpadding cellspacing color colspan dir face height href lang rowspan size ' +
  'span src start style title valign width';

const purifier = DOMPurify(window);

purifier.addHook('afterSanitizeAttributes', (element) => {
  if (element.nodeName === 'IMG') {
    element.setAttribute('loading', 'lazy');
  }
  const address = webAddress(element.getAttribute('href') ?? '');
  if (address) {
    element.setAttribute('href', address);
    element.setAttribute('target', '_blank');
    element.setAttribute('rel', 'noopener noreferrer');
  } else {
    element.removeAttribute('href');
  }
});

/** Markup that somebody wrote, fit to stand in the page. Its links lead to pages of the web or nowhere. */
export function cleanMarkup(markup: string, { links = true } = {}): string {
  return purifier.sanitize(markup, {
    ALLOWED_TAGS: TAGS.split(' '),
    ALLOWED_ATTR: ATTRIBUTES.split(' '),
    ALLOW_ARIA_ATTR: false,
    ALLOW_DATA_ATTR: false,
    FORBID_ATTR: links ? [] : ['href'],
  });
}
