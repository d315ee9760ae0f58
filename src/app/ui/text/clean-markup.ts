import DOMPurify, { DOMPurify as Purifier } from 'dompurify';

import { contactAddress } from '../../core/web-address';

/** Elements that only format text. None of them can run code, ask for input or embed another page. */
const TAGS =
  'a abbr address b big blockquote br caption center cite code col colgroup dd del div dl dt em ' +
  'figcaption figure font h1 h2 h3 h4 h5 h6 hr i img ins kbd li mark ol p pre q s samp small span strike ' +
  'strong sub sup table tbody td tfoot th thead tr tt u ul var wbr';

const ATTRIBUTES =
  'align alt bgcolor border cellpadding cellspacing class color colspan dir face height href id lang name ' +
  'rowspan size span src start style title type valign width';

const forReaders = createPurifier((link) => link.removeAttribute('href'));
const forWriters = createPurifier(() => undefined);

/** `onOtherLink` handles links to anything but a web page, an e-mail address, a phone number or an anchor of the text. */
function createPurifier(onOtherLink: (link: Element) => void): Purifier {
  const purifier = DOMPurify(window);
  purifier.addHook('afterSanitizeAttributes', (element) => {
    if (element.nodeName === 'IMG') {
      element.setAttribute('loading', 'lazy');
    }
    nameAnchor(element);
    keepLanguage(element);
    const address = element.getAttribute('href') ?? '';
    const outside = contactAddress(address);
    if (outside) {
      element.setAttribute('href', outside);
      element.setAttribute('target', '_blank');
      element.setAttribute('rel', 'noopener noreferrer');
    } else if (!/^#./.test(address)) {
      onOtherLink(element);
    }
  });
  return purifier;
}

/**
 * Removes ids and names, which could clash with those of the page. Only an anchor keeps its id or name, as its name, so
 * that links to it still work.
 */
function nameAnchor(element: Element): void {
  const name = element.getAttribute('name') || element.getAttribute('id');
  element.removeAttribute('id');
  element.removeAttribute('name');
  if (name && element.nodeName === 'A') {
    element.setAttribute('name', name);
  }
}

/** Removes all classes, since styles of the page could apply to them. Only the language of a code block is kept. */
function keepLanguage(element: Element): void {
  const language = /(?:^|\s)(language-[\w+#-]+)/.exec(element.className)?.[1];
  element.removeAttribute('class');
  if (language) {
    element.className = language;
  }
}

interface Allowed {
  readonly links?: boolean;
  readonly addresses?: boolean;
}

/**
 * Sanitises HTML that users have written. Only links to web pages, e-mail addresses, phone numbers and anchors of the
 * text stay. `links: false` removes all links; `addresses` keeps others as well, so that editing a text doesn't lose them.
 *
 * The elements belong to a separate document. Their pictures load when they are moved into the page.
 */
export function cleanBody(markup: string, { links = true, addresses = false }: Allowed = {}): HTMLElement {
  return (addresses ? forWriters : forReaders).sanitize(markup, {
    ALLOWED_TAGS: TAGS.split(' '),
    ALLOWED_ATTR: ATTRIBUTES.split(' '),
    ALLOW_ARIA_ATTR: false,
    ALLOW_DATA_ATTR: false,
    // Keeps anchor names such as "title". By default, DOMPurify removes them, since a picture with that name would
    // replace `document.title`; here `nameAnchor` removes the names of pictures.
    SANITIZE_DOM: false,
    FORBID_ATTR: links ? [] : ['href'],
    RETURN_DOM: true,
  }) as HTMLElement;
}

/** Does the same as `cleanBody`, and returns the HTML. */
export const cleanMarkup = (markup: string, allowed?: Allowed): string =>
  cleanBody(markup, allowed).innerHTML;
