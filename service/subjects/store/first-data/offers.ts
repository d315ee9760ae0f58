/*
 * Turns two compact tables of offers into `StoredOffer` records. The tables hold only what differs
 * between offers, and `offer` fills in the defaults for box, seller and status and works out the
 * languages. `firstOffers` joins both tables and reverses them, so the highest ids come first.
 * `soldAs` reads that finished list, which is how the memberships get the box and title of what
 * was sold.
 */
import type { Language } from '../../../../src/contract/basics';
import { once } from '../../../data/once';
import { poster, site, stored } from '../../../pictures/addresses';
import type { StoredOffer } from '../data';

type Words = readonly [title: string, summary: string];

/**
 * A row in the tables below. Fields that are left out get their defaults in `offer`.
 */
interface OfferRow {
  /**
   * Ids have to rise within the tables, because `firstOffers` reverses the rows instead of sorting
   * them. The memberships refer to 7001 and 7101 by number, so these two ids can't change on their
   * own.
   */
  id: number;
  /**
   * One of the constants below, copied to `category_id` as it is.
   */
  category: number;
  /** The first language is the default one. */
  words: Partial<Record<Language, Words>>;
  /**
   * The result of `poster`, `stored` or `site`. Without it the offer has no picture, as with 7006.
   */
  image?: string;
  /**
   * Id of the box that holds the offer, 27 if left out.
   */
  box?: number;
  /**
   * Leaving it out and setting it to null are different: without a value the seller is 51, while
   * null, as in offer 7024, stands for an offer that has no provider yet.
   */
  seller?: number | null;
  /**
   * Marks an offer as unpublished. A published one leaves the field out, since false isn't allowed
   * by the type.
   */
  isDraft?: true;
}

/**
 * Fixes the order in which an offer's languages are listed, whatever the order in its row. Offer
 * 7009 has English first, so its default is "en", but its list is still "it", "en".
 */
const LANGUAGES: readonly Language[] = ['it', 'en'];

/**
 * Names and numbers are paired by position, so a new category has to be added at the same place on
 * both sides.
 */
const [COURSE, EVENT, CALL, MEMBERSHIP, EXAM] = [1, 2, 13, 14, 15];

/** Offers of "Accademia del legno". */
const school: OfferRow[] = [
  {
    id: 7001,
    category: MEMBERSHIP,
    words: {
      it: ['Tessera della bottega', 'Un anno di banco libero il sabato, affilatura compresa.'],
      en: ['Workshop membership', 'A year of open benches on Saturdays, sharpening included.'],
    },
    image: poster('key'),
  },
  {
    id: 7002,
    category: MEMBERSHIP,
    words: { it: ['Tessera studenti, sconto 50%', 'Per chi ha meno di 26 anni, o un esame da dare.'] },
    image: poster('card'),
  },
  {
    id: 7003,
    category: COURSE,
    words: {
      it: [
        'Falegnameria per chi comincia: uno sgabello in dieci lezioni',
        'Alla fine ci si siede sopra, con tutte le dita al loro posto.',
      ],
      en: ['Woodworking for beginners', 'In the end you sit on your own stool, with all your fingers.'],
    },
    image: poster('stool'),
  },
  {
    id: 7004,
    category: COURSE,
    words: {
      it: ['Incastri a mano: coda di rondine, tenone e mortasa', 'Senza viti, senza colla, senza scuse.'],
    },
    image: stored('cassetto.jpg'),
    box: 2702,
  },
  {
    id: 7005,
    category: COURSE,
    words: {
      it: [
        'Restauro di mobili antichi: pulitura, consolidamento e finitura a gommalacca',
        'Portate un mobile che volete salvare. Piccolo, se venite in autobus.',
      ],
      en: [
        'Restoring old furniture: cleaning, strengthening and finishing with shellac',
        'Bring a piece that you want to save. A small one, if you come by bus.',
      ],
    },
    image: poster('brush'),
  },
  {
    id: 7006,
    category: EXAM,
    words: { it: ['Prova d’ingresso al secondo anno', 'Una scatola con coperchio, in quattro ore.'] },
    box: 2702,
  },
  {
    id: 7007,
    category: COURSE,
    words: { it: ['Tornitura: ciotole, gambe e trottole', 'Sei posti, tre torni, moltissimi trucioli.'] },
    image: poster('bowl'),
  },
  {
    id: 7008,
    category: EVENT,
    words: {
      it: ['Visita alla segheria di Ponte Nossa', 'Dal tronco alla tavola, con gli stivali.'],
      en: ['A visit to the sawmill in Ponte Nossa', 'From log to plank. Bring boots.'],
    },
    image: poster('tree'),
  },
  {
    id: 7009,
    category: COURSE,
    words: {
      en: ['Build a dovetailed box', 'A weekend in English, with a box to take home.'],
      it: ['Una scatola a coda di rondine', 'Un fine settimana in inglese, e una scatola da portare a casa.'],
    },
    image: poster('saw'),
  },
  {
    id: 7010,
    category: CALL,
    words: {
      it: [
        'Cerchiamo tre apprendisti',
        'Sei mesi in bottega, con rimborso spese e un maestro a testa. Domande entro fine mese.',
      ],
    },
    image: poster('call'),
  },
  {
    id: 7011,
    category: COURSE,
    words: { it: ['Laboratorio R&D: colle, fibre e legni di domani', 'Si prova, si rompe, si prende nota.'] },
    image: poster('flask'),
  },
  {
    id: 7012,
    category: COURSE,
    words: { it: ['Disegno a+b: a mano libera e al computer', 'Prima la matita, poi il mouse.'] },
    image: poster('ruler'),
    box: 2701,
  },
  {
    id: 7013,
    category: EVENT,
    words: { it: ['Il sabato dello scambio', 'Pialle, scalpelli e legni che non avete mai usato.'] },
  },
  {
    id: 7014,
    category: COURSE,
    words: {
      it: [
        'Sicurezza alle macchine utensili: aggiornamento annuale per chi lavora in bottega',
        'Quattro ore. Chi ha già il corso base porta l’attestato.',
      ],
    },
    image: poster('helmet'),
    seller: 52,
  },
  {
    id: 7015,
    category: COURSE,
    words: { it: ['Affilare bene', 'Una sera sola, e i vostri scalpelli non saranno più gli stessi.'] },
  },
  {
    id: 7016,
    category: EXAM,
    words: {
      it: ['Esame di bottega: la sedia', 'Chi ci si siede è la commissione.'],
      en: ['Workshop exam: the chair', 'The examiners will sit on it.'],
    },
    image: stored('sedia.jpg'),
    box: 2702,
  },
  {
    id: 7017,
    category: MEMBERSHIP,
    words: { it: ['Tessera sostenitori', 'Per chi non ha tempo, ma ci vuole bene.'] },
    image: poster('heart'),
    isDraft: true,
  },
  {
    id: 7018,
    category: CALL,
    words: {
      it: [
        'Un mobile per la biblioteca di quartiere',
        'Mandateci uno schizzo: il più bello si costruisce insieme.',
      ],
      en: ['A piece of furniture for the library', 'Send us a sketch. We will build the best one together.'],
    },
    image: site('nembro 4 2'),
  },
  {
    id: 7019,
    category: EXAM,
    words: { it: ['Qualifica di falegname', 'Prova pratica e colloquio. Il programma è da confermare.'] },
    image: poster('exam'),
    isDraft: true,
  },
  {
    id: 7020,
    category: COURSE,
    words: { it: ['Impiallacciatura e intarsio', 'Fogli da sei decimi e pazienza da vendere.'] },
    image: poster('puzzle'),
  },
  {
    id: 7021,
    category: COURSE,
    words: { it: ['Piegare il legno a vapore', 'Il vapore è pronto, la data quasi.'] },
    image: poster('steam'),
    isDraft: true,
  },
  {
    id: 7022,
    category: EVENT,
    words: { it: ['Cena di fine anno', 'Ognuno porta un piatto, e la sedia che ha costruito.'] },
    isDraft: true,
  },
  {
    id: 7023,
    category: COURSE,
    words: { it: ['Una libreria su misura', 'Dal rilievo della parete al primo libro.'] },
    image: stored('libreria.jpg'),
    seller: 52,
  },
  {
    id: 7024,
    category: COURSE,
    words: {
      it: ['Finiture naturali: olio, cera e sapone', 'Tre tavole, tre finiture, una settimana di attesa.'],
      en: ['Natural finishes: oil, wax and soap', 'Three boards, three finishes, one week of waiting.'],
    },
    image: poster('drop'),
    seller: null,
    isDraft: true,
  },
  {
    id: 7025,
    category: EVENT,
    words: {
      it: ['Porte aperte', 'I lavori del primo trimestre, il caffè di Hamid e un banco per provare.'],
      en: ['Open day', 'This term’s work, Hamid’s coffee, and a bench to try.'],
    },
    image: stored('officina.jpg'),
  },
];

/** Offers of "Formazione Kestrano", which have thousands of enrolments. */
const training: OfferRow[] = [
  {
    id: 7101,
    category: MEMBERSHIP,
    words: {
      it: ['Tessera Formazione', 'Tutti gli aggiornamenti dell’anno, per una persona o per una squadra.'],
    },
    image: poster('card'),
    box: 5,
  },
  {
    id: 7102,
    category: COURSE,
    words: { it: ['Antincendio, rischio medio', 'Otto ore, con la prova di spegnimento.'] },
    image: poster('helmet'),
    box: 501,
  },
  {
    id: 7103,
    category: COURSE,
    words: { it: ['Primo soccorso, aggiornamento', 'Quattro ore, ogni tre anni.'] },
    image: poster('heart'),
    box: 502,
  },
  {
    id: 7104,
    category: COURSE,
    words: { it: ['R&D: dall’idea al prototipo', 'Due giorni per capire se funziona.'] },
    image: poster('flask'),
    box: 5,
  },
  {
    id: 7105,
    category: COURSE,
    words: { it: ['Lavori in quota, sconto 50%', 'Imbracatura fornita, coraggio da portare.'] },
    image: site('rossi 3 1'),
    box: 5,
  },
  {
    id: 7106,
    category: COURSE,
    words: { it: ['Preposti, formula a+b', 'La teoria online, i casi veri in aula.'] },
    box: 5,
  },
  {
    id: 7107,
    category: EVENT,
    words: { it: ['Giornata della sicurezza', 'Prove, racconti e un’evacuazione a sorpresa.'] },
    image: poster('call'),
    box: 5,
  },
];

/**
 * Seller 53 is set after the spread, so it would also replace a seller given in a `training` row.
 * Both tables are joined before they are reversed: the list starts with 7107, goes down to 7101,
 * and continues from 7025 to 7001.
 */
export const firstOffers = once(() =>
  [...school, ...training.map((row) => ({ ...row, seller: 53 }))].map(offer).toReversed(),
);

/**
 * Parameter defaults replace only undefined. A null seller therefore gets past the default of 51,
 * and `seller ?? undefined` then turns it into a missing `provider_id`.
 */
function offer({ id, category, words, image, box = 27, seller = 51, isDraft }: OfferRow): StoredOffer {
  // Object keys such as "it" and "en" keep the order in which they were written, so the first one
  // in the row is the default language. Sorting the keys of `words` in a row would change what its
  // offer falls back to.
  const [default_language] = Object.keys(words) as Language[];
  // Builds pairs for `Object.fromEntries`, which turns them into one key per language beside
  // `languages` in `text`. Offer 7002 ends up with the keys `languages` and `it` only.
  const texts = Object.entries(words).map(([language, [title, summary]]) => [language, { title, summary }]);
  // The values for caps and marketing fee are the same for all offers made here, unlike those of
  // food products, whose fee depends on the category.
  return {
    id,
    provider_id: seller ?? undefined,
    context_id: box,
    image,
    category_id: category,
    default_language,
    status: isDraft ? 'UNPUBLISHED' : 'PUBLISHED',
    allow_any_caps: 0,
    marketing_fee: 12,
    text: { languages: LANGUAGES.filter((language) => words[language]), ...Object.fromEntries(texts) },
  };
}

/** Returns the title of an offer in its default language, and the id of its box. */
export function soldAs(offerId: number): { boxId: number; title: string } {
  // The id has to be one from the tables above. For any other id `find` returns undefined, and the
  // destructuring throws.
  const { context_id, default_language, text } = firstOffers().find(({ id }) => id === offerId)!;
  // The default language comes from the keys of `words`, so a text for it exists. For 7001 the
  // result is box 27 with "Tessera della bottega", for 7101 box 5 with "Tessera Formazione".
  return { boxId: context_id, title: text[default_language]!.title };
}
