import DOMPurify, { DOMPurify as Purifier } from 'dompurify';

import { webAddress } from '../../core/web-address';

/** What gives a text its form. Nothing here runs, asks for input or shows another page. */
const TAGS =
  'a abbr address b big blockquote br caption center cite code col colgroup dd del div dl dt em ' +
  'figcaption figure font h1 h2 h3 h4 h5 h6 hr i img ins kbd li mark ol p pre q s samp small span strike ' +
  'strong sub sup table tbody td tfoot th thead tr tt u ul var wbr';

const ATTRIBUTES =
  'align alt bgcolor border cellpadding cellspacing class color colspan dir face height href id lang name ' +
  'rowspan size span src start style title type valign width';

const forReaders = createPurifier((link) => link.removeAttribute('href'));
const forWriters = createPurifier(() => undefined);

/** `onOtherLink` decides what becomes of links that lead neither to a page nor to an anchor of the text. */
function createPurifier(onOtherLink: (link: Element) => void): Purifier {
  const purifier = DOMPurify(window);
  purifier.addHook('afterSanitizeAttributes', (element) => {
    if (element.nodeName === 'IMG') {
      element.setAttribute('loading', 'lazy');
    }
    nameAnchor(element);
    keepLanguage(element);
    const address = element.getAttribute('href') ?? '';
    const page = webAddress(address);
    if (page) {
      element.setAttribute('href', page);
      element.setAttribute('target', '_blank');
      element.setAttribute('rel', 'noopener noreferrer');
    } else if (!/^#./.test(address)) {
      onOtherLink(element);
    }
  });
  return purifier;
}

/** An id would be one of this page. The name of an anchor is known to nobody but the links that lead there. */
function nameAnchor(element: Element): void {
  const name = element.getAttribute('name') || element.getAttribute('id');
  element.removeAttribute('id');
  element.removeAttribute('name');
  if (name && element.nodeName === 'A') {
    element.setAttribute('name', name);
  }
}

/** What code is written in is its only class: those of this page would give others a meaning. */
function keepLanguage(element: Element): void {
  const language = /(?:^|\s)(language-[\w+#-]+)/.exec(element.className)?.[1];
  element.removeAttribute('class');
  if (language) {
    element.className = language;
  }
}

/**
 * Markup that somebody wrote, fit to stand in the page. Its links lead to pages of the web, to its own anchors, or
 * nowhere. Whoever changes a text keeps the other `addresses` as well, such as those of mail.
 */
export function cleanMarkup(markup: string, { links = true, addresses = false } = {}): string {
  return (addresses ? forWriters : forReaders).sanitize(markup, {
    ALLOWED_TAGS: TAGS.split(' '),
    ALLOWED_ATTR: ATTRIBUTES.split(' '),
    ALLOW_ARIA_ATTR: false,
    ALLOW_DATA_ATTR: false,
    // It would refuse names that forms and pages give a meaning, which those of anchors never get.
    SANITIZE_DOM: false,
    FORBID_ATTR: links ? [] : ['href'],
  });
}
