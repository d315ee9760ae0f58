import { instantOf } from '../clock';

/** Names of fields that hold the flags "1" and "0", or 1 and 0. */
const FLAGS = new Set([
  ...['edit', 'active', 'done', 'undone', 'delperm', 'checked', 'allday', 'isEnabled', 'is_paid'],
  ...['seen_permission', 'is_admin_author', 'extraInfoExist', 'allChecked', 'targetin', 'message_seen'],
  ...['deleted_user', 'required_by_law', 'remaining_duration_synch'],
]);

/** This field is never left out: for the client, a missing value means something else than `false`. */
const NEVER_LEFT_OUT = 'allowed_to_synch';

/** Attachment of a kind that the client doesn't know and has to tolerate. */
export const UNKNOWN = { type: 'hologram', id: 900_001, title: 'Ologramma', link: '' };

type Form = (value: unknown) => unknown;

const same: Form = (value) => value;
/** JSON leaves out members whose value is `undefined`. */
const leaveOut: Form = () => undefined;

/** Returns the alternative forms of a value. `loosely` uses them in turn. */
function formsOf(name: string, value: unknown): Form[] {
  const flag = FLAGS.has(name) ? Number(value) : undefined;
  if (value === true || flag === 1) {
    return [() => 1, () => true, () => 'YES', () => 'true'];
  }
  if (value === false || flag === 0) {
    return [() => 0, () => false, () => '0', ...(name === NEVER_LEFT_OUT ? [] : [leaveOut])];
  }
  if (typeof value === 'number') {
    return [String];
  }
  if (value === '') {
    return [leaveOut, () => null, () => (TIMES.test(name) ? '0000-00-00 00:00:00' : false)];
  }
  if (value === null) {
    return [same, () => []];
  }
  if (typeof value === 'string' && CLOCK.test(value) && !AS_SENT.test(name)) {
    return [() => instantOf(value), () => String(instantOf(value))];
  }
  if (typeof value === 'string' && String(Number(value)) === value) {
    return [Number];
  }
  if (!Array.isArray(value)) {
    return [same];
  }
  // Only where there is a single attachment: a message shows just the first few, and the unknown one could take the
  // place of another.
  const isOnlyAttachment = name === 'attachments' && value.length === 1;
  if (value.length === 0) {
    return [leaveOut, () => null, () => ({})];
  }
  return isOnlyAttachment ? [withUnknown] : [same, byId];
}

/** Objects list their numeric keys in ascending order, so only a list in that order stays as it is. */
const byId: Form = (rows) => {
  const ids = (rows as unknown[]).map((row) => Number(Object(row).id ?? Object(row).objid));
  return ids.every((id, index) => id > (ids[index - 1] ?? 0))
    ? Object.fromEntries((rows as unknown[]).map((row, index) => [ids[index], row]))
    : rows;
};

const CLOCK = /^\d{4}-\d\d-\d\d \d\d:\d\d:\d\d$/;
/** Names of times that the client shows or sends back as it gets them. */
const AS_SENT = /^(timestamp|iso_time|start_time_raw|DATA_INIZIO|DATA_FINE)$/;
/** Names of fields that hold a time or a day, if there is one. */
const TIMES = /^(start|end|date|day)$|(_?date|_time|Date|Time|_on)$/;

const withUnknown: Form = (items) => [...(items as unknown[]), UNKNOWN];

/** Number of answers so far. Each begins with another form, so the same value can differ from answer to answer. */
let answers = 0;

/**
 * Rewrites an answer in the other forms that the client has to understand: flags as 1, `true` and "YES", numbers and ids as
 * text and the other way round, times as milliseconds, lists as records keyed by ids, empty values as `null`, `false` or
 * missing, and a message's attachment of an unknown kind.
 */
export function loosely(answer: unknown): unknown {
  answers += 1;
  let turn = answers;
  const rewritten = (value: unknown): unknown => {
    if (Array.isArray(value)) {
      return value.map(rewritten);
    }
    if (typeof value !== 'object' || value === null) {
      return value;
    }
    return Object.fromEntries(
      Object.entries(value).map(([name, member]) => {
        const forms = formsOf(name, member);
        turn += 1;
        return [name, rewritten(forms[turn % forms.length](member))];
      }),
    );
  };
  if (!Array.isArray(answer)) {
    return rewritten(answer);
  }
  return answer.length === 0 ? {} : rewritten(turn % 2 ? byId(answer) : answer);
}
