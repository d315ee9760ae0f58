/*
 * Lists, adds, changes and deletes the parameters that a machine has in one box. Requests find the
 * machine with `askedByType`; those that change something go through `changeableMachine`, which
 * also checks rights. Whether the machine has a `type` then decides what may change: with one,
 * parameters are free pairs of key and value, and without one, only the values of existing
 * parameters change.
 */
import type { MachineParam } from '../../../src/contract/machines';
import { newId } from '../../data/kept';
import { required } from '../../requests/fields';
import { listed } from '../../requests/lists';
import { refuse } from '../../requests/refusal';
import type { Requests } from '../../requests/serve';
import { editableBoxFor } from '../boxes/asked-box';
import { mayWrite } from '../groups/membership';
import type { Person } from '../people/data';
import { askedByType } from './asked-machine';
import { StoredParam, machineParams } from './data';

type Fields = Record<string, unknown>;

/** Lists and changes the parameters of machines. */
export const machineParamRequests: Requests = {
  signedIn: {
    'GET morvik/:line/list/params': ({ user, params, query }) =>
      listed(paramsOf(askedByType(user, params.line, query)), query).rows,

    'POST morvik/:line/param': ({ user, params, fields }) => {
      // `Object` makes missing data an empty object, so that the checks below can refuse it. Here
      // `data` also tells which machine is meant, while the other requests use the query for that.
      const data: Fields = Object(fields['data']);
      const { machine, box } = changeableMachine(user, params.line, data);
      // Needed besides `changeableMachine`, which lets members who can write pass for these
      // machines.
      if (machine.type === undefined) {
        refuse(
          'Non si possono aggiungere parametri a questa macchina.',
          "Parameters can't be added to this machine.",
        );
      }
      // Just the key and value are taken over; other fields in `data` are dropped.
      const param = { id: newId(), ...givenSetting(data) };
      machineParams.add({ boxId: box.id, fid: machine.fid, param });
    },

    'PUT morvik/:line/param/:id': ({ user, params, query, fields }) => {
      const { machine, stored } = storedParam(user, params, query);
      const data: Fields = Object(fields['data']);
      const { id, key, label } = stored.param;
      // Without a `type`, fields such as `unit` come back from the client and are kept. `id`,
      // `label` and `key` must follow the spread, so that the stored ones win over those sent.
      // With a `type`, the parameter is built anew and its key can change too.
      const param =
        machine.type === undefined
          ? { ...data, id, label, key, value: givenValue(data) }
          : { id, ...givenSetting(data) };
      return machineParams.change(stored, { param }).param;
    },

    'DELETE morvik/:line/param/:id': ({ user, params, query }) => {
      const { machine, stored } = storedParam(user, params, query);
      if (machine.type === undefined) {
        refuse(
          'I parametri di questa macchina non si possono eliminare.',
          "The parameters of this machine can't be deleted.",
        );
      }
      // Compares the row itself, which works because `stored` was found in `machineParams.all`.
      machineParams.remove((row) => row === stored);
    },
  },
};

type Asked = ReturnType<typeof askedByType>;

/**
 * Matches box and app together. A box where the machine doesn't stand has no first parameters, but
 * can get its own.
 */
const storedOf = ({ machine, box }: Asked): StoredParam[] =>
  machineParams.all.filter(({ boxId, fid }) => boxId === box.id && fid === machine.fid);

const paramsOf = (asked: Asked): MachineParam[] => storedOf(asked).map(({ param }) => param);

/**
 * Machines without a `type` have a fixed set of parameters, whose values all members of the box can change. Only
 * administrators can change the parameters of other machines.
 */
function changeableMachine(user: Person, line: string, fields: Fields): Asked {
  const asked = askedByType(user, line, fields);
  // `editableBoxFor` is called for its check alone; the box that it returns isn't used.
  if (asked.machine.type !== undefined) {
    editableBoxFor(user, asked.box.id);
  } else if (!mayWrite(user, asked.box)) {
    refuse(
      'Puoi vedere i parametri di questa macchina, ma non modificarli.',
      'You can view the parameters of this machine, but not change them.',
    );
  }
  return asked;
}

/**
 * Rights are checked before the search. An id that belongs to another machine or box is refused as
 * if it were gone.
 */
function storedParam(user: Person, { line, id }: Record<string, string>, query: Fields) {
  const asked = changeableMachine(user, line, query);
  const stored =
    storedOf(asked).find(({ param }) => param.id === Number(id)) ??
    refuse('Questo parametro non esiste più.', 'This parameter no longer exists.');
  return { ...asked, stored };
}

const givenValue = ({ value }: Fields): string => required(value, 'Inserisci un valore.', 'Enter a value.');

/**
 * Applies to the key and the value separately: 150 characters pass, 151 are refused.
 */
const LONGEST = 150;

function givenSetting(data: Fields): Pick<MachineParam, 'key' | 'value'> {
  const setting = {
    key: required(data['key'], 'Inserisci la chiave del parametro.', 'Enter the key of the parameter.'),
    value: givenValue(data),
  };
  return Object.values(setting).every(({ length }) => length <= LONGEST)
    ? setting
    : refuse(
        `Chiave e valore possono avere al massimo ${LONGEST} caratteri.`,
        `The key and the value can have at most ${LONGEST} characters.`,
      );
}
