const wentWrong = 'Operazione non andata a buon fine';

/**
 * What can go wrong with a request. `told` is the error that the user sees before trying again; `toldBeside` replaces
 * it for servers without user sessions. After a fault with `isMadeAgain`, the client itself repeats requests that do no
 * harm when repeated.
 */
export const faults = [
  { fault: 'refused', effect: { refuse: { error: 'Non ora' } }, told: 'Non ora' },
  { fault: 'forbidden', effect: { status: 403 }, told: wentWrong },
  { fault: 'broken before it was done', effect: { drop: true }, told: wentWrong, isMadeAgain: true },
  { fault: 'broken when it was done', effect: { drop: 'answer' } },
  { fault: 'a fault of the service', effect: { status: 500 }, told: wentWrong, isMadeAgain: true },
  { fault: 'empty', effect: { empty: true }, told: wentWrong, isMadeAgain: true },
  { fault: 'slow', effect: { delay: 300 } },
  {
    fault: 'without a session',
    effect: { status: 401 },
    told: 'La sessione è terminata',
    toldBeside: wentWrong,
  },
];

/**
 * Index of the fault that a record was created for, as its name ends with it. Gives each fault a day, machine or person
 * of its own.
 */
export const placeOf = (before: string) => faults.findIndex(({ fault }) => before.endsWith(` ${fault}`));
