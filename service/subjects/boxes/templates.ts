/*
 * Holds the sets of contexts that a new Oxel can start with, as plain data. Each template names
 * one cluster and lists its contexts in a fixed order. Nothing here creates boxes or translates
 * texts, so a template in a second language is an entry of its own.
 */
import type { Cluster } from '../../../src/contract/tenant';

/** Contexts that a new Oxel can start with. */
export interface Template {
  /**
   * Unique across all clusters, so the id alone identifies a template.
   */
  id: number;
  /**
   * The type comes from the contract, so a change of the short name there has to be followed here.
   */
  cluster: Cluster['shortname'];
  name: string;
  /**
   * Describes the template as a whole. The contexts have their own descriptions in the tuples.
   */
  description: string;
  /** Theme, name and description of each context. */
  contexts: [string, string, string][];
}

/**
 * The tuples are read by position, and swapping two entries still compiles because all three are
 * strings. A theme such as 'people' occurs in several templates, so it doesn't identify a context.
 * Templates 3 and 4 are the same course in Italian and English, with the same themes in the same
 * order, so a change to one usually concerns the other.
 */
export const templates: Template[] = [
  {
    id: 1,
    cluster: 'vontrel',
    name: 'Lavoro per un cliente',
    description: 'Dal primo incontro alla consegna.',
    contexts: [
      ['plan', 'Preventivo', 'Richieste, misure e prezzi.'],
      ['tools', 'Lavori', 'Chi fa che cosa, con le foto.'],
      ['check', 'Consegna', 'Collaudo, fatture e garanzia.'],
    ],
  },
  {
    id: 2,
    cluster: 'vontrel',
    name: 'Associazione',
    description: 'Soci, incontri e cassa.',
    contexts: [
      ['people', 'Soci', 'Iscrizioni e recapiti.'],
      ['calendar', 'Incontri', 'Date, luoghi e verbali.'],
      ['money', 'Cassa', 'Quote, spese e bilancio.'],
    ],
  },
  {
    id: 3,
    cluster: 'kestrano',
    name: 'Corso di formazione',
    description: 'Programma, materiali, iscritti e attestati.',
    contexts: [
      ['calendar', 'Programma', 'Lezioni, date e docenti.'],
      ['book', 'Materiali', 'Dispense, video ed esercizi.'],
      ['people', 'Iscritti', 'Presenze e domande.'],
      ['check', 'Attestati', 'Prove finali e certificati.'],
    ],
  },
  {
    id: 4,
    cluster: 'kestrano',
    name: 'Training course',
    description: 'Programme, materials, participants and certificates.',
    contexts: [
      ['calendar', 'Programme', 'Lessons, dates and teachers.'],
      ['book', 'Materials', 'Handouts, videos and exercises.'],
      ['people', 'Participants', 'Attendance and questions.'],
      ['check', 'Certificates', 'Final tests and certificates.'],
    ],
  },
  {
    id: 5,
    cluster: 'pallido',
    name: 'Cantiere',
    description: 'Permessi, lavori e sicurezza.',
    contexts: [
      ['key', 'Permessi', 'Domande, risposte e scadenze.'],
      ['tools', 'Diario dei lavori', 'Una nota al giorno, con le foto.'],
      ['safety', 'Sicurezza', 'Piani, nomine e controlli.'],
    ],
  },
  {
    id: 6,
    cluster: 'pallido',
    name: 'Ufficio',
    description: 'Clienti, personale e amministrazione.',
    contexts: [
      ['office', 'Clienti', 'Un contesto per ognuno.'],
      ['people', 'Personale', 'Ferie, turni e benvenuti.'],
      ['money', 'Amministrazione', 'Fatture e banche.'],
    ],
  },
];
