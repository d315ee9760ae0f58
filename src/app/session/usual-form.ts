/** Fields that say yes or no as "1" and "0", wherever they stand. */
const FLAGS = /^(edit|(un)?done|delperm)$/;

/**
 * Turns an answer into what all views read: the service may also write a flag as 1 or true, and nothing as null or `{}`.
 * What it leaves out altogether takes somebody who knows what should be there: `filled`.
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
