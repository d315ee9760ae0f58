const wentWrong = 'Operazione non andata a buon fine';

/**
 * `told` is what the user hears before trying again, `toldBeside` where it was no server that knows of sessions. A change
 * that got no answer is made again by itself.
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

/** Which of them it is, for all that each has of its own. */
export const placeOf = (before: string) => faults.findIndex(({ fault }) => before.endsWith(` ${fault}`));
