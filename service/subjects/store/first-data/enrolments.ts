/*
 * Builds the first enrolments in courses, from a handwritten table and from a generator that adds
 * a long tail of older ones. Both produce an `Order`, and `enrolment` turns it into the stored
 * form, taking the box and the course title from the offer. Ages are counted in days before today,
 * so the data doesn't grow old.
 */
import type { CourseSubscription } from '../../../../src/contract/store';
import { dayAt } from '../../../data/days';
import { entries, lines, many, pickAt } from '../../../data/many';
import { names, surnames } from '../../people/first-data/crowd';
import type { Registration } from '../registrations';
import { soldAs } from './offers';

type Enrolment = Registration<CourseSubscription>;

/**
 * Enrolments in courses, a line for each: `order-number days-ago offer-id session | customer | attendees`. The
 * attendees may be missing.
 */
const handWritten = `
  5110 15 7004 Corso del sabato | Emanuele Serra | Emanuele Serra, Omar Haddad, Riccardo Pellegrini, Tommaso Orlandi, Matteo Barbieri
  5108 19 7102 Bergamo (via Tasso) | Elena Conti | Elena Conti
  5107 21 7012 Corso della sera | Sofia De Luca | Sofia De Luca
  5106 24 7012 Corso della sera | Jacopo Leone | Jacopo Leone
  5105 26 7103 Online | Bruno Marchetti | Bruno Marchetti
  5104 27 7103 Online | Anna Ferri | Anna Ferri, Laura Vitale
  4987 38 7003 Gruppo del martedì | Bruno Marchetti |
  4971 41 7003 Gruppo del martedì | Marta Rinaldi | Marta Rinaldi, Lorenzo Villa
  4969 41 7011 Prima settimana | Ferri Arredi | Anna Ferri, Hamid Karimi, Federica Galli
  4950 47 7014 Mattina | Falegnameria Longhi | Greta Longhi, Pietro Longhi, Amir Nava, Luca Gotti, Serena Rota, Diego Salvi, Elisa Zanchi, Marco Milesi
  4948 48 7009 Weekend in English | Carla Bennett | Carla Bennett
  4902 63 7008 Partenza alle 8 | Scuola Il Girasole | Irene Sala, Ilaria Monti
  4830 92 7005 Corso intensivo | Giulia Moretti | Giulia Moretti
  4771 140 7016 Seconda sessione | Sofia De Luca | Sofia De Luca
  4618 233 7007 Fine settimana | Lorenzo Villa | Lorenzo Villa, Marta Rinaldi
  4417 371 7003 Gruppo del giovedì | Jacopo Leone | Jacopo Leone
  4402 380 7003 Gruppo del giovedì | Sofia De Luca | Sofia De Luca
  4105 702 7025 Pomeriggio | Silvia Pedretti |
`;

const firms = entries(`
  Ferramenta Bonetti, Cartiera del Serio, Officine Gritti, Tessitura Nava, Trasporti Algeri, Vivai Longhi,
  Edilizia Orobica`);

const sessions = entries('Bergamo (via Tasso), Treviglio (sabato), Online, Seriate (sera)');

/** Number of generated enrolments. With three of the handwritten ones, "Formazione Kestrano" has 2,000. */
const GENERATED = 1997;

/**
 * Generated enrolments, all older than 30 days: newer ones would have to match the orders that the dashboards count.
 */
const manyMore = () =>
  many(GENERATED, (pick, index) => {
    const person = (turn: number) => `${pickAt(turn)(names).name} ${pickAt(turn)(surnames)}`;
    // Teams have 2 to 10 people. Index 5 gives 7 of them, from turn 15 to turn 21.
    const team = Array.from({ length: 2 + (index % 9) }, (_, turn) => person(index * 3 + turn));
    // One enrolment in eight is bought by a firm for its team. Another one in eight (index 2, 10,
    // 18) has no attendees, and the rest have the customer as the sole attendee.
    const isTeam = index % 8 === 5;
    // Order numbers run from 4000 down to 2004, below the lowest handwritten one, 4105, so no code
    // occurs twice. Ages grow by a day every two orders, from 31 to 1029 days. Offers 7102 and
    // 7103 are listed three times each to be picked more often.
    return enrolment({
      order: 4000 - index,
      daysAgo: 31 + Math.floor(index / 2),
      offerId: pick([7102, 7103, 7104, 7102, 7105, 7106, 7103, 7107, 7102, 7103]),
      session: pick(sessions),
      customer: isTeam ? pick(firms) : person(index),
      attendees: isTeam ? team : index % 8 === 2 ? [] : [person(index)],
    });
  });

/**
 * Order numbers fall through the whole list, but the ages start again: the last handwritten
 * enrolment is 702 days old, the first generated one 31.
 */
export const firstEnrolments = (): Enrolment[] => [...lines(handWritten).map(fromLine), ...manyMore()];

function fromLine(line: string): Enrolment {
  // A line that ends in "|" still has a third part, which is empty and becomes an empty list of
  // attendees.
  const [start, customer, attendees] = line.split('|').map((part) => part.trim());
  // The session is all that follows the third number, so it may contain spaces and brackets: "5108
  // 19 7102 Bergamo (via Tasso)" ends in "Bergamo (via Tasso)". A line in another form matches
  // nothing, and the destructuring throws.
  const [, order, daysAgo, offerId, session] = /^(\d+) (\d+) (\d+) (.+)$/.exec(start)!;
  return enrolment({
    order: Number(order),
    daysAgo: Number(daysAgo),
    offerId: Number(offerId),
    session,
    customer,
    attendees: attendees ? entries(attendees) : [],
  });
}

/**
 * What the table and the generator have in common, before the offer is looked up.
 */
interface Order {
  order: number;
  daysAgo: number;
  offerId: number;
  session: string;
  customer: string;
  attendees: readonly string[];
}

function enrolment({ order, daysAgo, offerId, session, customer, attendees }: Order): Enrolment {
  const { boxId, title } = soldAs(offerId);
  // Attendees are numbered from 1 within their order: the five of order 5110 get the codes
  // A-5110-1 to A-5110-5.
  const orderCode = `A-${order}`;
  return {
    boxId,
    entry: {
      orderCreatedOn: dayAt(`-${daysAgo}`, '10:30'),
      customerName: customer,
      attendees: attendees.map((attendeeName, index) => ({
        attendeeName,
        readable_code: `${orderCode}-${index + 1}`,
      })),
      courseTitle: title,
      sessionTitle: session,
      orderCode,
    },
  };
}
