/*
 * Supplies the people that the service starts with, and turns short rows into complete `Person`
 * objects. The 34 handwritten rows come first, then the generated students and volunteers; all of
 * them pass through `person()`, which fills in defaults, makes the picture and moves the public
 * fields into a nested profile. Other seed data can refer to a handwritten person by first name
 * through `idOf` instead of repeating a number. The crowd module takes only a type from here, so
 * the two modules don't depend on each other in a circle at run time.
 */
import type { PublicProfile } from '../../../../src/contract/people';
import { portrait } from '../../../pictures/addresses';
import type { Person } from '../data';
import { students, volunteers } from './crowd';

/** A person of the seed data. `person()` adds default values for missing fields. An empty `look` means no picture. */
export type PersonRow = Omit<Partial<Person>, 'image' | 'profile'> & {
  /**
   * `Partial` makes the account fields optional, and this part makes five of them mandatory again,
   * because `person()` has no default for them. `image` and `profile` are excluded since they are
   * always derived: the first from `look`, the second from the flat fields of `PublicProfile`.
   */
  id: number;
  name: string;
  surname: string;
  look: string;
  job: string;
} & Partial<PublicProfile>;

/**
 * Ids 1 to 34 are taken here and the generated people start at 101, so a new row has to stay
 * between 35 and 100. First names must be unique in this list, because both `ids` and the default
 * email are built from the first name alone. Leaving out `work_place` is not the same as setting
 * it to `''`: Nicola gets the default joinery, while Lorenzo has no work place at all.
 */
const rows: PersonRow[] = [
  {
    id: 1,
    name: 'Anna',
    surname: 'Ferri',
    look: 'bob auburn fair teal',
    demo: 'Italian, owns several Oxels',
    job: 'Titolare',
    bio: 'Progetto mobili su misura e cerco di finire le riunioni prima di pranzo.',
    linkedIn: 'https://social.example/anna-ferri',
    reportApps: [
      { id: 1, title: 'Ferri Arredi, vendite', value: '5b1c0a52-0000-4000-8000-000000000001' },
      { id: 2, title: 'Ferri Arredi, officina', value: '5b1c0a52-0000-4000-8000-000000000002' },
    ],
  },
  {
    id: 2,
    name: 'Bruno',
    surname: 'Marchetti',
    look: 'short brown olive blue',
    demo: 'Italian, a member',
    job: 'Capo officina',
    bio: 'In officina dal 1998. Se una macchina fa un rumore strano, chiamatemi.',
  },
  {
    id: 3,
    name: 'Carla',
    surname: 'Bennett',
    look: 'long blond fair coral',
    demo: 'English, a guest',
    language: 'en',
    work_place: 'Bennett Interiors',
    job: 'Interior designer',
    work_location: 'Bristol',
    bio: 'I design calm rooms for busy people.',
  },
  {
    id: 4,
    name: 'Davide',
    surname: 'Lombardi',
    look: 'beard black olive green',
    isAdmin: true,
    demo: 'administrator of the service',
    work_place: 'Vontrel',
    job: 'Assistenza clienti',
    work_location: 'Milano',
    bio: 'Vi aiuto a mettere ordine: un contesto alla volta.',
  },
  {
    id: 5,
    name: 'Elena',
    surname: 'Conti',
    look: 'bun brown fair violet',
    firstVisit: true,
    demo: 'logs in for the first time',
    job: 'Contabilità',
    bio: '',
  },
  {
    id: 6,
    name: 'Fabio',
    surname: 'Greco',
    look: 'curly black tan yellow',
    asksConsent: true,
    demo: 'is asked for the new consent',
    job: 'Montatore',
    bio: 'Monto cucine di giorno e biciclette di sera.',
  },
  {
    id: 7,
    name: 'Giulia',
    surname: 'Moretti',
    look: 'long black olive teal',
    cluster: 'pallido',
    demo: 'bound to the cluster pallido',
    work_place: 'Studio Moretti',
    job: 'Architetta',
    work_location: 'Verona',
    bio: 'Restauro case vecchie con pazienza nuova.',
  },
  {
    id: 8,
    name: 'Hamid',
    surname: 'Karimi',
    look: 'beard black tan blue',
    job: 'Falegname',
    bio: 'Noce, rovere e buona musica.',
  },
  {
    id: 9,
    name: 'Irene',
    surname: 'Sala',
    look: 'bob blond fair green',
    work_place: 'Orto Frandoli',
    job: 'Agronoma',
    bio: 'Coltivo pomodori e pazienza.',
  },
  {
    id: 10,
    name: 'Lorenzo',
    surname: 'Villa',
    look: 'bald grey fair blue',
    work_place: '',
    job: 'In pensione',
    bio: 'Fotografo, ciclista, nonno.',
  },
  {
    id: 11,
    name: 'Marta',
    surname: 'Rinaldi',
    look: 'curly auburn fair violet',
    job: 'Disegnatrice',
    bio: 'Contralto, e a tempo perso disegno cucine.',
  },
  { id: 12, name: 'Nicola', surname: 'Fontana', look: '', job: 'Magazzino', verified: false },

  { id: 13, name: 'Alessia', surname: 'Bassi', look: 'long brown fair yellow', job: 'Vendite' },
  { id: 14, name: 'Andrea', surname: 'Colombo', look: 'short blond fair green', job: 'Acquisti' },
  { id: 15, name: 'Beatrice', surname: 'Neri', look: 'bun black olive coral', job: 'Vendite' },
  { id: 16, name: 'Claudio', surname: 'Riva', look: '', job: 'Autista' },
  { id: 17, name: 'Daniela', surname: 'Costa', look: 'bob grey fair blue', job: 'Qualità' },
  { id: 18, name: 'Emanuele', surname: 'Serra', look: 'curly brown olive teal', job: 'Falegname' },
  {
    id: 19,
    name: 'Federica',
    surname: 'Galli',
    look: 'long auburn fair green',
    job: 'Progettista',
  },
  { id: 20, name: 'Giorgio', surname: 'Testa', look: 'bald brown tan yellow', job: 'Verniciatore' },
  { id: 21, name: 'Ilaria', surname: 'Monti', look: 'curly black tan coral', job: 'Progettista' },
  {
    id: 22,
    name: 'Jacopo',
    surname: 'Leone',
    look: 'short auburn fair violet',
    job: 'Apprendista',
  },
  { id: 23, name: 'Laura', surname: 'Vitale', look: '', job: 'Personale' },
  { id: 24, name: 'Matteo', surname: 'Barbieri', look: 'beard auburn fair teal', job: 'Montatore' },
  { id: 25, name: 'Noemi', surname: 'Caruso', look: 'bun blond fair blue', job: 'Comunicazione' },
  { id: 26, name: 'Omar', surname: 'Haddad', look: 'short black tan green', job: 'Falegname' },
  {
    id: 27,
    name: 'Paola',
    surname: 'Gatti',
    look: 'bob brown olive violet',
    job: 'Amministrazione',
  },
  { id: 28, name: 'Riccardo', surname: 'Pellegrini', look: 'curly grey fair green', job: 'Taglio' },
  { id: 29, name: 'Sofia', surname: 'De Luca', look: 'long black fair yellow', job: 'Apprendista' },
  { id: 30, name: 'Tommaso', surname: 'Orlandi', look: 'short brown fair coral', job: 'Taglio' },

  // People who don't work at the joinery "Ferri Arredi".
  {
    id: 31,
    name: 'Silvia',
    surname: 'Pedretti',
    look: 'bun auburn fair teal',
    work_place: 'Studio Pedretti',
    job: 'Fotografa',
    bio: 'Fotografo matrimoni e non butto via niente.',
  },
  {
    id: 32,
    name: 'Ivo',
    surname: 'Baronchelli',
    look: 'beard grey tan green',
    work_place: 'Polisportiva Serio',
    job: 'Presidente',
    bio: 'Fischietto in tasca dal 1987.',
  },
  {
    id: 33,
    name: 'Teresa',
    surname: 'Bonomi',
    look: 'curly brown olive yellow',
    work_place: 'Polisportiva Serio',
    job: 'Segreteria',
  },
  {
    id: 34,
    name: 'Ugo',
    surname: 'Maestri',
    look: '',
    demo: 'has just signed up, without any Oxel',
    work_place: '',
    job: '',
    work_location: '',
  },
];

/**
 * Builds 323 new objects on each call, so changes made to a person, such as a new picture, don't
 * reach the rows. The copy is shallow, though: a `reportApps` array is the same one in the row and
 * in each person made from it.
 */
export const firstPeople = (): Person[] => [...rows, ...students, ...volunteers].map(person);

/**
 * The names are put in lower case here and not in `idOf`, so callers have to pass them that way:
 * 'anna' finds 1, 'Anna' finds nothing. For a name without an entry the result is `undefined` at
 * run time, in spite of the declared type.
 */
const ids = new Map(rows.map(({ id, name }) => [name.toLowerCase(), id]));

/**
 * Id of a person in `rows` by first name in lower case. The names of students and volunteers are not unique, so they
 * can't be found this way.
 */
export const idOf = (name: string): number => ids.get(name)!;

/**
 * The parameters named here are those that must not end up at the top level of the person: `look`
 * becomes `image`, and the others go into the profile, `job` under the name `work_position`. What
 * is left in `row` belongs to the account.
 */
function person({ look, bio = '', work_place, job, work_location, ...row }: PersonRow): Person {
  // The three links are split off in a second step because `row` is still needed for the uid and
  // the email. Without this they would appear both in the profile and next to it.
  const { facebook, twitter, linkedIn, ...account } = row;
  // The defaults stand first and `...account` last, so that a row's own values win: students keep
  // their own email, Carla her language 'en', and Nicola stays unverified. Spaces become hyphens
  // in the uid, as in 'sofia-de-luca'. An empty `look` is passed on as an empty `image` without
  // calling `portrait`. The `??` in the profile replaces only missing values, so an explicit `''`
  // survives.
  return {
    uid: `${row.name}-${row.surname}`.toLowerCase().replaceAll(' ', '-'),
    email: `${row.name.toLowerCase()}@vontrel.example`,
    password: 'demo',
    language: 'it',
    verified: true,
    image: look && portrait(look),
    profile: {
      bio,
      work_place: work_place ?? 'Ferri Arredi',
      work_position: job,
      work_location: work_location ?? 'Bergamo',
      facebook,
      twitter,
      linkedIn,
    },
    ...account,
  };
}
