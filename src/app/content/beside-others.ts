/**
 * What is to be saved of something that others may have changed since it was read: whoever corrects a title must not
 * bring back the text that somebody else has rewritten meanwhile.
 */
export function besideOthers<Words extends object>(before: Words, after: Words, now: Words): Words {
  const names = Object.keys(after) as (keyof Words)[];
  const untouched = names.filter((name) => after[name] === before[name]);
  return { ...after, ...Object.fromEntries(untouched.map((name) => [name, now[name]])) };
}
