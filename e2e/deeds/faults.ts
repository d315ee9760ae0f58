const wentWrong = 'Operazione non andata a buon fine';

/**
 * What can go wrong with a request. `message` is the error that the user sees before trying again; `morvikMessage` is
 * that of the "Morvik" server, which knows no user sessions. After a fault with `isRetried`, the client itself repeats
 * idempotent requests, and the user sees no error.
 */
export const faults = [
  { fault: 'refused', effect: { refuse: { error: 'Non ora' } }, message: 'Non ora' },
  { fault: 'forbidden', effect: { status: 403 }, message: wentWrong },
  { fault: 'broken before it was done', effect: { drop: true }, message: wentWrong, isRetried: true },
  { fault: 'broken when it was done', effect: { drop: 'answer' } },
  { fault: 'a fault of the service', effect: { status: 500 }, message: wentWrong, isRetried: true },
  { fault: 'empty', effect: { empty: true }, message: wentWrong, isRetried: true },
  { fault: 'slow', effect: { delay: 300 } },
  {
    fault: 'without a session',
    effect: { status: 401 },
    message: 'La sessione è terminata',
    morvikMessage: wentWrong,
  },
];

/**
 * Finds the fault that a record is meant for by the end of the record's name. Tests use its index to give each fault a
 * day, machine or person of its own.
 */
export const faultIndex = (oldName: string) => faults.findIndex(({ fault }) => oldName.endsWith(` ${fault}`));
