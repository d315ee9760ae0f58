import type { ItemContent } from './data/model';
import { refuse } from './refusal';

type Fields = Record<string, unknown>;

/** What can come with a new message, by the family and the type that the client names. */
const companions = new Map<string, (extradata: Fields) => ItemContent[]>([
  [
    'files weblink',
    ({ link, filename }) => [{ type: 'weblink', link: webAddress(link), filename: trimmed(filename) }],
  ],
]);

export function companionsFrom({ extracontent, extradata }: Fields): ItemContent[] {
  if (!extracontent) {
    return [];
  }
  const told: Fields = Object(extradata);
  const read =
    companions.get(`${extracontent} ${told.type}`) ??
    refuse(
      'Questo allegato non si può ancora inviare. Toglilo, e il messaggio parte.',
      'This attachment cannot be sent yet. Remove it, and the message can go.',
    );
  return read(told);
}

/** Readers will open it: it must lead to a page, and do nothing else. */
function webAddress(link: unknown): string {
  const address = trimmed(link);
  return /^https?:\/\//i.test(address) && URL.canParse(address)
    ? address
    : refuse(
        'Questo link non porta a una pagina web. Scrivi solo l’indirizzo, per esempio https://vontrel.example',
        'This link does not lead to a web page. Enter the address alone, for example https://vontrel.example',
      );
}

const trimmed = (text: unknown): string => String(text ?? '').trim();
