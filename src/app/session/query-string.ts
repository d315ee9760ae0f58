type Value = string | number | undefined;

/**
 * The part of an address behind the "?", with its pairs in their order. What is not set is written as "undefined", which
 * the service takes for not given.
 */
export function queryStringGenerator(pairs: Readonly<Record<string, Value | readonly Value[]>>): string {
  return Object.entries(pairs)
    .map(([name, value]) => `${name}=${[value].flat().map(escaped).join(',')}`)
    .join('&');
}

const escaped = (value: Value): string => encodeURIComponent(String(value));
