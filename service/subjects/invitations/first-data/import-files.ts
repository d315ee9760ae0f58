/*
 * Provides sample import files for box 1, one for each state that an import can be in. The first
 * has not been sent, as it has no `outcomes`, and mixes ordinary rows with an empty address, an
 * address without an at sign and a group name that is neither in `newGroups` nor in the table of
 * further groups. The second has no rows at all. The third has been sent: its `outcomes` match its
 * `rows` by position, so both need the same length and order, and the last one carries a refusal.
 * Several groups in one row are separated by semicolons.
 */
import { Refusal } from '../../../requests/refusal';
import type { ImportFile } from '../data';

/**
 * Shared by the rows without a text of their own.
 */
const message = 'Da oggi ci scriviamo qui. Ti aspettiamo!';

/** Files are named by the id of the box, the date and a number for that day. */
export const importFiles: ImportFile[] = [
  {
    name: '1_2026011201',
    boxId: 1,
    rows: [
      {
        username: 'Silvia Bertoli',
        email: 'silvia.bertoli@posta.example',
        groups_name: 'Membri; Ufficio tecnico',
        message,
        lang: 'it',
      },
      {
        username: 'Irene Sala',
        email: 'irene@vontrel.example',
        groups_name: 'Ospiti',
        message: 'Per i tavoli del mercato.',
        lang: 'it',
      },
      {
        username: 'Tom Whitfield',
        email: 'tom.whitfield@mail.example',
        groups_name: 'Squadra montaggio',
        message: 'Welcome to the team!',
        lang: 'en',
      },
      { username: 'Renato Cornali', email: '', groups_name: 'Membri', message, lang: 'it' },
      {
        username: 'Ivana Pezzotta',
        email: 'ivana.pezzotta(at)posta.example',
        groups_name: 'Membri',
        message,
        lang: 'it',
      },
      {
        username: 'Ezio Burini',
        email: 'ezio.burini@posta.example',
        groups_name: 'Falegnami esterni',
        message,
        lang: 'it',
      },
      {
        username: 'Bruno Marchetti',
        email: 'bruno@vontrel.example',
        groups_name: 'Membri',
        message,
        lang: 'it',
      },
    ],
  },
  { name: '1_2026011202', boxId: 1, rows: [] },
  {
    name: '1_2025092201',
    boxId: 1,
    rows: [
      {
        username: 'Sofia De Luca',
        email: 'sofia@vontrel.example',
        groups_name: 'Membri',
        message,
        lang: 'it',
      },
      {
        username: 'Tommaso Orlandi',
        email: 'tommaso@vontrel.example',
        groups_name: 'Membri',
        message,
        lang: 'it',
      },
      { username: 'Aldo Carrara', email: 'aldo.carrara', groups_name: 'Membri', message, lang: 'it' },
    ],
    outcomes: [
      { username: 'Sofia De Luca', email: 'sofia@vontrel.example' },
      { username: 'Tommaso Orlandi', email: 'tommaso@vontrel.example' },
      {
        username: 'Aldo Carrara',
        email: 'aldo.carrara',
        refusal: new Refusal(
          { it: 'Scrivi un indirizzo e-mail valido.', en: 'Enter a valid e-mail address.' },
          {},
        ),
      },
    ],
  },
];
