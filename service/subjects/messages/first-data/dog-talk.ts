import { Picker, many, pickAt } from '../../../data/many';
import { idOf } from '../../people/first-data/people';
import { readItems } from './brought-items';
import { EVERYBODY, SeedMessage } from './conversations';

const DAY = 24 * 60;

/** Minimum age of these messages in minutes, so that they appear below the recent conversations. */
const BEGIN = 25 * DAY;

const writers = ['marta', 'bruno', 'sofia', 'anna', 'hamid', 'fabio'].map(idOf);

/*
 * The texts of several lists are combined. The lengths of these lists have no common factor, so that the same texts
 * rarely come together.
 */
const things = [
  'il metro di Hamid',
  'un guanto',
  'la matita di Marta',
  'il panino di Fabio',
  'un calzino',
  'il cappello di Bruno',
  'la spugna nuova',
  'un tappo di sughero',
  'la bolla di consegna',
  'mezza mela',
  'una scarpa antinfortunistica',
];
const places = [
  'sotto il banco grande',
  'dietro la sezionatrice',
  'nel furgone bianco',
  'tra i pannelli di rovere',
  'accanto alla stufa',
  'nella cesta dei trucioli',
  'in ufficio, sulla sedia di Anna',
];
const moments = ['a mezzogiorno', 'alle sei', 'prima di chiudere', 'dopo il caffè', 'appena spiove'];
const strangers = [
  'al corriere',
  'al commercialista',
  'alla sega a nastro',
  'a un cliente in cravatta',
  'al proprio riflesso',
  'al gatto del notaio',
  'a una lastra di marmo',
  'al postino nuovo',
  'a nessuno in particolare',
];
const brief = [
  'Fatto.',
  'Vado io.',
  'Di nuovo!',
  'Otto è con me.',
  'Ciotola piena.',
  'Chi può?',
  'Già uscito.',
];

const daily: ((pick: Picker) => string)[] = [
  (pick) => `Otto ha nascosto ${pick(things)} ${pick(places)}.`,
  (pick) => `Lo porto fuori io ${pick(moments)}.`,
  (pick) => `Se vi manca ${pick(things)}, guardate ${pick(places)}.`,
  (pick) => `Stamattina ha abbaiato ${pick(strangers)}.`,
  (pick) => `Si è addormentato ${pick(places)} e non lo sposta nessuno.`,
  (pick) => `Qualcuno può passare a prenderlo ${pick(moments)}?`,
  (pick) => `Ha scambiato ${pick(things)} con un biscotto. Secondo lui è stato un affare.`,
  () => 'I croccantini bastano fino a venerdì.',
];

const atTheVet: typeof daily = [
  (pick) => `Visita di controllo ${pick(moments)}: tutto bene, ma deve dimagrire.`,
  (pick) => `Radiografia fatta. Dentro c’era ${pick(things)}, adesso non c’è più.`,
  () => 'Vaccino fatto, ha guardato dall’altra parte come faccio io.',
  (pick) => `La pastiglia va data ${pick(moments)}, dentro il formaggio.`,
  (pick) => `In sala d’attesa ha abbaiato ${pick(strangers)}.`,
];

const answers = [
  'Grazie!',
  'Che cane.',
  'Ci penso io.',
  'Lo sapevo.',
  'Povero Otto!',
  'Non è stato lui, ha le prove.',
];

/** Sentences per message: mostly one or two, sometimes a long story. 0 stands for one of the `brief` texts. */
const lengths = [1, 0, 2, 1, 0, 3, 1, 1, 5, 2, 0, 1, 1, 2, 0, 1, 11, 1, 0];
const STORY = 40;

/** Items that come with some of the messages, in turn. `day` is the day of a task or event, relative to today. */
const brought: ((day: number) => string)[] = [
  () => '+ picture sun 351 Otto al sole',
  (day) => `+ event ${day} 17:00-17:30 Bagno di Otto: Servono due persone e tre asciugamani.`,
  () => '+ film Otto e la scopa',
  () => '+ file Libretto sanitario.pdf',
  () => '+ private picture leaf 352 Prima del bagno\n+ private picture lake 353 Dopo il bagno',
  () => '+ link https://cani.example/trucioli Perché i cani amano i trucioli',
  (day) => `+ task fabio ${day} Comprare i croccantini: Quelli grandi, per cani grandi.`,
  () => '+ youtube https://www.youtube.com/watch?v=otto-dorme1 heart 354',
  () => '+ note Otto, istruzioni: Due uscite al giorno, un biscotto per uscita. Niente colla.',
  () =>
    '+ dropbox picture tree 355 Al parco\n+ dropbox picture home 356 A casa\n+ dropbox picture food 357 A tavola',
  () => '+ dropbox Turni delle passeggiate.pdf',
  () => '+ vimeo https://vimeo.com/100000000002 beach 358',
  (day) => `+ done sofia ${day} Lavare la cuccia: Anche sotto.`,
  () => '+ googledrive Spese per Otto.xlsx',
  () => '+ report passeggiate Chilometri al mese',
  () => '+ googledrive picture wood 359 Primo giorno in officina',
  (day) =>
    `+ homework 351 ${day} (anna CHECKED, bruno SUBMITTED) Insegnargli «seduto»: Ognuno racconti come è andata.`,
  () => '+ onedrive Foto segnaletiche.pptx',
  () => '+ onedrive picture people 360 Con tutta la squadra',
];

/** Creates `size` messages about the dog, each older than the one before. */
function talk(boxId: number, size: number, sentences: typeof daily, hoursBetween: number): SeedMessage[] {
  let ago = BEGIN;
  return many(size, (_, index) => {
    ago += hoursBetween * (20 + ((index * 37) % 80));
    const writer = (offset: number) => pickAt(index * 5 + Math.floor(index / 6) + offset)(writers);
    const answering = index % 9 ? 0 : 1 + (index % 4);
    const itemLines = index % 30 ? '' : pickAt(index / 30)(brought)(3 - Math.floor(ago / DAY));
    return {
      boxId,
      authorId: writer(0),
      ago,
      to: EVERYBODY,
      content: text(index, sentences),
      replies: many(answering, (_, reply) => ({
        authorId: writer(reply + 1),
        ago: ago - 3 * reply - 2,
        content: pickAt(index + reply)(answers),
      })),
      items: itemLines ? itemLines.split('\n').flatMap(readItems) : [],
    };
  });
}

function text(index: number, sentences: typeof daily): string {
  const length = index % 97 === 10 ? STORY : pickAt(index)(lengths);
  const parts = many(length, (_, part) => {
    const pick = pickAt(index + part * 3);
    return pick(sentences)(pick) + (part % 6 === 5 ? '\n\n' : ' ');
  });
  return parts.join('').trim() || pickAt(index)(brief);
}

/** Three years of messages in "Otto, cane da officina": 4,960 in the Oxel itself, and 40 in the context below it. */
export const dogTalk = (): SeedMessage[] => [...talk(35, 4960, daily, 6), ...talk(3501, 40, atTheVet, 500)];
