/** Names of flags that the service writes in several ways. All views expect "1" or "0". */
const FLAGS = /^(edit|(un)?done|delperm)$/;

/** Names of fields that contain the id of a record or, in tasks, of a user. In other records `author` is a name. */
const IDS = /^(id|idu|(obj|place|parent)id|\w+(_id|Id)|author|responsible|assigned_to(_group)?)$/;

/** Codes that are declared as text, even if one has only digits. */
const CODES = /^((shop_)?ref|external_membership|intercom|report|transaction|work_piece_set)_id$/;

/**
 * Normalizes a response in place: a flag becomes "1" or "0", an id a number, and an empty value, which the service may
 * write as null or `{}`, becomes `undefined`. Use `filled` to give missing fields a default, and to get the few ids that
 * are declared as text.
 */
export function inUsualForm(answer: unknown): unknown {
  if (!answer || typeof answer !== 'object') {
    return answer ?? undefined;
  }
  const record = answer as Record<string, unknown>;
  for (const name of Object.keys(record)) {
    const value = inUsualForm(record[name]);
    record[name] = value;
    if (value !== undefined && FLAGS.test(name)) {
      record[name] = String(Number(value));
    } else if (typeof value === 'string' && IDS.test(name) && !CODES.test(name)) {
      record[name] = toId(value);
    }
  }
  return Array.isArray(answer) || Object.keys(record).length > 0 ? answer : undefined;
}

/** Returns the id that a text contains. Other texts, such as the key of an app or a code like "007", stay as they are. */
function toId(text: string): number | string {
  const id = Number(text);
  return String(id) === text ? id : text;
}
