/*
 * Builds the teams of a large festival from a text table and fills them with people from a fixed
 * sequence. The sequence is cut into helpers and guests, and `teams` deals each part out in the
 * order of the rows. Both the ids and the members of a team therefore depend on its position in
 * the table.
 */
import { lines } from '../../../data/many';
import { students, volunteers } from '../../people/first-data/crowd';
import { GUESTS, MEMBERS, StoredGroup } from '../data';

const FESTIVAL = 38;

/**
 * Each line is a team: number of members, name and description. "guests" before the name makes them guests of the Oxel,
 * "unused" deactivates the team.
 */
const rows = `
  32 Accoglienza: Sorrisi, mappe e il bagno in fondo a destra
  14 Biglietteria: Due casse e mai abbastanza monete
  18 Parcheggi: Gilet giallo e molta pazienza
  24 Montaggio: Gazebo, pedane e prese di corrente
  20 Smontaggio: Tre giorni dopo, in metà del tempo
  16 Cucina: Polenta per mille
  12 Bar: Spine, caffè e bicchieri da restituire
  8 Pronto soccorso: Schegge, soprattutto
  10 Sicurezza e antincendio: Un estintore ogni trenta passi
  9 Laboratorio dei bambini: Casette per gli uccelli, chiodi compresi
  7 Gara di taglio: Tronchi, cronometri e applausi
  6 Tornio in piazza: Trucioli per tutti
  5 Restauro dal vivo: Una sedia malconcia al giorno
  6 Musica: Dal liuto alla banda
  4 Luci e suono: Chi sa dov’è il quadro elettrico
  8 Cartelli e frecce: Perché tutti trovino la polenta
  6 Fotografie e filmati: Chiedere prima di inquadrare
  4 Ufficio stampa: Giornali, radio e il bollettino della parrocchia
  5 Traduzioni: Inglese, tedesco e bergamasco
  12 Pulizie: La segatura va nel sacco verde
  9 Navetta dalla stazione: Ogni venti minuti, traffico permettendo
  3 Chi dorme in piazza per fare la guardia ai tronchi, ai torni e alla macchina del caffè: Portare il sacco a pelo
  0 Giuria del concorso: Cercasi persone imparziali
  6 unused Lotteria: Quest’anno non si fa
  4 unused Pista di pattinaggio: Era gennaio, sembrava una buona idea
  22 guests Espositori: Falegnami, liutai e un cestaio
  8 guests Sponsor: Pagano la polenta
`;

/**
 * The name ends at the first colon followed by a space. "6 unused Lotteria: Quest’anno non si fa"
 * gives size 6, mark "unused", name "Lotteria" and the rest as description.
 */
const ROW = /^(\d+) (?:(guests|unused) )?(.+?): (.+)$/;

/**
 * Equals the sizes of the two guest teams together, 22 + 8.
 */
const GUESTS_IN_TEAMS = 30;
const colleagues = [13, 14, 15, 16, 17, 18, 19, 20];

/** People in the order in which they are assigned to the teams. The last ones are guests. */
const everybody = [...colleagues, ...[...students, ...volunteers].map(({ id }) => id)];
export const helpers = everybody.slice(0, -GUESTS_IN_TEAMS);
export const guests = everybody.slice(-GUESTS_IN_TEAMS);

export function teams(): StoredGroup[] {
  // Copies, because `splice` below takes people out of these arrays, and the exported ones have to
  // stay whole. Taking them out also keeps anybody from being assigned twice. If too few are left,
  // a team just gets fewer members.
  const left = { [MEMBERS]: [...helpers], [GUESTS]: [...guests] };
  return lines(rows).map((row, index) => {
    const [, size, mark, name, descr] = ROW.exec(row)!;
    const category = mark === 'guests' ? GUESTS : MEMBERS;
    // Ids run from 3820 for the first row to 3846 for the 27th.
    return {
      id: FESTIVAL * 100 + 20 + index,
      boxId: FESTIVAL,
      name,
      descr,
      category,
      active: mark !== 'unused',
      members: left[category].splice(0, Number(size)),
    };
  });
}
