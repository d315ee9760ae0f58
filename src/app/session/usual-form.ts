/** Names of flags that the service writes in several ways. All views expect "1" or "0". */
const FLAGS = /^(edit|(un)?done|delperm)$/;

/**
 * Normalizes a response in place: a flag becomes "1" or "0", and an empty value, which the service may write as null or
 * `{}`, becomes `undefined`. Use `filled` to give missing fields a default.
 */
export function inUsualForm(answer: unknown): unknown {
  if (!answer || typeof answer !== 'object') {
    return answer ?? undefined;
  }
  const record = answer as Record<string, unknown>;
  for (const name of Object.keys(record)) {
    const value = inUsualForm(record[name]);
    record[name] = value !== undefined && FLAGS.test(name) ? String(Number(value)) : value;
  }
  return Array.isArray(answer) || Object.keys(record).length > 0 ? answer : undefined;
}
