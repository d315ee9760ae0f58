/*
 * Puts together all groups that exist at the start: those that come with each box, the additional
 * ones from the table below, and the teams of the festival. The table is parsed line by line into
 * the same `StoredGroup` records that `addGroup` creates later. The data module imports this one
 * and is imported by it, so `GUESTS` and `MEMBERS` are read only inside functions here; a read at
 * the top level could run before they are set.
 */
import { lines } from '../../../data/many';
import { once } from '../../../data/once';
import { oxelRows } from '../../boxes/first-data/boxes';
import { groupsOf } from '../../boxes/first-data/outline';
import { idOf } from '../../people/first-data/people';
import { GUESTS, MEMBERS, StoredGroup } from '../data';
import { teams } from './festival';

/**
 * Groups in addition to the three that every box has. Each line has the box, id, name, description and members. One of
 * these words may stand before the name: "guests" makes the members guests, "unused" deactivates the group, and
 * "courses" lets its members manage courses.
 */
const rows = `
  1 13 Ufficio tecnico: Disegni e preventivi (marta, federica, ilaria)
  1 14 Squadra montaggio: Chi va dal cliente (fabio, claudio, matteo)
  1 15 unused Fiera 2019: Non più in uso (alessia, beatrice)

  106 16 Classe: Chi fa i compiti (anna, bruno, carla, andrea, giorgio, jacopo, omar, riccardo, sofia)

  110 401 Progetto: Disegni, misure e ripensamenti (anna, marta, federica, ilaria)
  110 402 Cantiere: Chi lavora in casa Rossi (bruno, fabio, claudio, matteo)
  110 403 Chi risponde quando la signora Rossi chiama di domenica: A turno (anna, marta, alessia)
  110 404 guests Architette: Leggono e consigliano (carla, giulia)
  110 405 unused Demolizione: La vecchia cucina non c’è più (matteo, omar)

  105 411 Mensa: Chi mangia qui il venerdì (anna, bruno, noemi, omar, riccardo, sofia, jacopo, paola)
  105 412 Tè: Contro il caffè della macchinetta (daniela, ilaria)
  105 413 Treno delle 7.12: Pendolari, con qualunque ritardo (elena, laura, federica, tommaso)
  105 414 Compleanni: Torte, candeline e colletta (anna, laura, noemi, paola)
  105 415 Calcetto: Il martedì, se siamo in dieci (fabio, claudio, matteo, omar)
  105 416 Gatti: Foto, consigli e cucciolate (ilaria, beatrice, sofia, nicola)
  105 417 Chi apre la mattina, accende le stufe e fa il primo caffè: Prima delle 6.30 (bruno, hamid, giorgio)
  105 418 Neogenitori: Scriviamo di notte (emanuele, federica, andrea)
  105 419 Biciclette: Pompa e toppe nell’armadio verde (anna, bruno, fabio, matteo)
  105 420 Inglese a pranzo: Si parla solo inglese, anche del sale (anna, alessia, noemi, jacopo)
  105 421 Orto dietro il capannone: Innaffiare a turno (hamid, daniela, giorgio, omar)
  105 422 Gita di giugno: Quest’anno si vota: mare o lago (laura, elena, riccardo, beatrice)
  105 423 Coro: Cantiamo anche in verniciatura (anna, marta, alessia, daniela, noemi)
  105 424 Giochi da tavolo del giovedì sera: Chi perde lava i bicchieri (marta, jacopo, sofia, tommaso)
  105 425 guests Amici della falegnameria: Invitati alle feste (carla, giulia)
  105 426 unused Cena di Natale 2024: Il conto è stato pagato (anna, laura, paola)

  202 431 Chi ha le chiavi: Del cancello e della casa (anna, bruno)
  202 432 Chi dorme lì nel fine settimana: Portare le lenzuola (anna, giulia, marta)

  501 551 Edizione di gennaio: Livello 1, aula grande (anna, bruno)
  501 552 Edizione di febbraio: Livello 2, con prova all’aperto (bruno, laura)
  501 553 Edizione di marzo: Livello 1, di sabato (bruno)
  501 554 Edizione di aprile: Livello 3, due giorni (davide, bruno)
  501 555 Edizione di maggio: Livello 2, a Treviglio (laura)
  501 556 Edizione di giugno: Livello 1, in inglese (anna)
  501 557 Edizione di settembre: Livello 2, di sera (bruno, laura)
  501 558 Edizione di ottobre: Livello 1, a Lovere (laura)
  501 559 Edizione di novembre: Livello 3, con i vigili del fuoco (davide)
  501 560 Edizione di dicembre: Per chi scade a fine anno (anna, davide)
  501 561 Aggiornamento, livello 1: Due ore (bruno)
  501 562 Aggiornamento, livello 2: Cinque ore, prova compresa (bruno)
  501 563 Aggiornamento, livello 3: Otto ore, e si suda (davide)
  501 564 Docenti: Chi tiene le lezioni (anna, bruno, davide)
  501 565 Docenti di riserva: Per quando nevica (laura)
  501 566 Campo prove: Chi accende il fuoco, e chi lo spegne (bruno, davide)
  501 567 Estintori e manichette: Ricariche e scadenze (davide)
  501 568 Segreteria: Iscrizioni, aule e attestati (laura, anna)
  501 569 Commissione d’esame: Firma i verbali (anna, davide)
  501 570 Scuole: Insegnanti e personale (laura)
  501 571 Alberghi e ristoranti: Cucine, soprattutto (anna)
  501 572 Ospedali e case di riposo: Con chi non può scappare (davide)
  501 573 Supermercati: Turni di notte compresi (laura)
  501 574 Officine e magazzini: Solventi, bombole e muletti (bruno)
  501 575 Chi ha superato la prova pratica ma deve ancora ripetere il questionario: Ancora una volta (laura)
  501 576 unused Lezioni a distanza: Spegnere un fuoco in video non funziona ()
  501 577 guests Responsabili delle aziende: Vedono chi manca (carla)

  27 521 courses Maestri: Tengono i corsi, e li offrono (bruno, hamid)
  27 522 Apprendisti: Imparano in bottega (emanuele, jacopo, sofia)

  9 531 courses Banco: Pesano, assaggiano e scrivono i cartellini (bruno, beatrice)
  9 532 guests Clienti del sabato: Ritirano alla cascina, borsa da casa (carla, lorenzo)

  401 441 Soprani: Seconda fila, vicino alla finestra (anna, alessia, noemi)
  401 442 Contralti: Prima fila (marta, irene, daniela)
  401 443 Tenori: Cercasi ()
  401 444 guests Sedie e leggii: Si montano alle 19 (bruno)
`;

/**
 * This `groupsOf` takes a row of the box outline, unlike the function of the same name in
 * membership.ts, which takes the id of a box. The work is wrapped in a function because
 * `furtherGroups` and `ROW` are constants defined further down and can't be used until the module
 * has been evaluated.
 */
export const firstGroups = once(() => [...oxelRows().flatMap(groupsOf), ...furtherGroups(), ...teams()]);

/**
 * The name is matched lazily and ends at the first colon followed by a space, so later colons
 * belong to the description: "Gita di giugno: Quest’anno si vota: mare o lago" has the name "Gita
 * di giugno". The parentheses at the end are required even for a group without members.
 */
const ROW = /^(\d+) (\d+) (?:(guests|unused|courses) )?(.+?): (.+) \((.*)\)$/;

/**
 * The ids are written out in the table and must differ from those of all other groups, because a
 * lookup by id takes the first match. `newGroups` numbers the groups of box 1 from 10 to 12, for
 * instance, and the rows for that box go on from 13.
 */
const furtherGroups = (): StoredGroup[] =>
  lines(rows).map((row) => {
    // A line that doesn't fit the pattern makes `exec` return null, and the destructuring then
    // throws. One malformed line thus stops the whole list from being built, rather than being
    // skipped.
    const [, boxId, id, mark, name, descr, members] = ROW.exec(row)!;
    // A line has at most one mark, so a group can't be both inactive and for guests. "unused" and
    // "courses" leave the category at members: the right to manage courses comes from
    // `looksAfterCourses` alone, not from the role. For "()", splitting the empty text gives one
    // empty name, which `filter(Boolean)` drops before `idOf` would look it up.
    return {
      id: Number(id),
      boxId: Number(boxId),
      name,
      descr,
      category: mark === 'guests' ? GUESTS : MEMBERS,
      active: mark !== 'unused',
      looksAfterCourses: mark === 'courses',
      members: members.split(', ').filter(Boolean).map(idOf),
    };
  });
