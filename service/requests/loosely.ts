/** Fields that say yes or no as "1" and "0". */
const FLAGS = /^(edit|active|done|undone|delperm|checked|allday|isEnabled|is_paid)$/;

/** Without it an operator is none who can be synchronised, which is something else than "no". */
const ALWAYS_TOLD = 'allowed_to_synch';

/** What came with a message, of a kind that its client has never heard of. */
export const UNKNOWN = { type: 'hologram', id: 900_001, title: 'Ologramma', link: '' };

type Form = (value: unknown) => unknown;

const same: Form = (value) => value;
/** No JSON has members without a value. */
const leaveOut: Form = () => undefined;

/** The forms that a value may have instead of its usual one. Each is taken in its turn. */
function formsOf(name: string, value: unknown): Form[] {
  if (value === true || (value === '1' && FLAGS.test(name))) {
    return [() => 1, () => true];
  }
  if (value === false || (value === '0' && FLAGS.test(name))) {
    return [() => 0, () => false, ...(name === ALWAYS_TOLD ? [] : [leaveOut])];
  }
  if (typeof value === 'number') {
    return [String];
  }
  if (value === '') {
    return [leaveOut, () => null];
  }
  if (!Array.isArray(value)) {
    return [same];
  }
  // A message shows only the first few of its things: behind several, this one would hide another.
  const isOfMessage = name === 'attachments' && value.length === 1;
  return value.length === 0 ? [leaveOut, () => null, () => ({})] : [isOfMessage ? withUnknown : same];
}

const withUnknown: Form = (items) => [...(items as unknown[]), UNKNOWN];

/**
 * The same answer in all the other forms that its client has to understand: flags as 1 and true, figures and ids as
 * texts, what is empty as null or not at all, and among what came with messages a kind that nobody knows.
 */
export function loosely(answer: unknown): unknown {
  let turn = 0;
  const told = (value: unknown): unknown => {
    if (Array.isArray(value)) {
      return value.map(told);
    }
    if (typeof value !== 'object' || value === null) {
      return value;
    }
    return Object.fromEntries(
      Object.entries(value).map(([name, member]) => {
        const forms = formsOf(name, member);
        turn += 1;
        return [name, told(forms[turn % forms.length](member))];
      }),
    );
  };
  return Array.isArray(answer) && answer.length === 0 ? {} : told(answer);
}
