import { refuse } from '../../requests/refusal';
import { askedApp } from '../boxes/asked-app';
import type { StoredBox } from '../boxes/data';
import type { Person } from '../people/data';
import { Machine, machines } from './machines';

type Fields = Record<string, unknown>;

interface AskedMachine {
  machine: Machine;
  box: StoredBox;
}

/** Finds a machine by its name in the URL. Its app must be turned on in the box of the request. */
export const askedMachine = (user: Person, line: string, fields: Fields): AskedMachine =>
  machineWhere(user, fields, (machine) => machine.line === line);

/**
 * Finds a machine by its name in URLs of parameters. The robots share one name there, so the request also contains
 * their type.
 */
export const askedByType = (user: Person, word: string, fields: Fields): AskedMachine =>
  machineWhere(user, fields, ({ params, type }) => {
    const given = fields['lenta_type'] ?? fields['morvik_type'];
    return params === word && (type === undefined || type === Number(given));
  });

function machineWhere(user: Person, fields: Fields, fits: (machine: Machine) => boolean): AskedMachine {
  const machine = machines.find(fits) ?? refuse('Questa macchina non esiste.', "This machine doesn't exist.");
  return { machine, box: askedApp(user, fields, [machine.fid]).box };
}
