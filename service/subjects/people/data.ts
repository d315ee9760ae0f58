import type { Language } from '../../../src/contract/basics';
import type { ReportApp } from '../../../src/contract/files';
import type { OxelBio, PublicProfile } from '../../../src/contract/people';
import { Rows } from '../../data/rows';
import { refuse } from '../../requests/refusal';
import { firstBios } from './first-data/bios';
import { firstPeople } from './first-data/people';

export interface Person {
  id: number;
  uid: string;
  name: string;
  surname: string;
  email: string;
  password: string;
  image: string;
  language: Language;
  /** Whether the user has opened the link in the verification mail. */
  verified: boolean;
  profile: PublicProfile;
  /** Short name of the only cluster that this account can use. Absent: the account is not bound to a cluster. */
  cluster?: string;
  isAdmin?: boolean;
  firstVisit?: boolean;
  asksConsent?: boolean;
  reportApps?: readonly ReportApp[];
  /** Description of a demo account, printed when the service starts. Absent: no demo account. */
  demo?: string;
}

/** Text in which a person introduces themselves to the others of an Oxel. */
export interface StoredBio extends OxelBio {
  oxelId: number;
  uid: string;
}

/** Unlike other rows, people are changed in place, because a request keeps a reference to its user. */
export const people = new Rows<Person>(firstPeople);

export const bios = new Rows<StoredBio>(() => firstBios);

export const personWithId = (id: number): Person => people.all.find((person) => person.id === id)!;

/** Finds a person by id or uid, or refuses the request. */
export const personFor = (key: unknown): Person =>
  people.all.find(({ id, uid }) => uid === key || id === Number(key)) ??
  refuse('Questa persona non esiste.', "This person doesn't exist.");

export const personWithEmail = (email: unknown): Person | undefined =>
  people.all.find((person) => person.email === String(email).trim().toLowerCase());

export function personWithPassword(email: unknown, password: unknown): Person {
  const person = personWithEmail(email);
  if (!person || person.password !== password) {
    refuse('Indirizzo email o password non corretti.', 'Wrong email address or password.');
  }
  return person;
}
