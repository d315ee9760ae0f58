type Value = string | number | undefined;

/**
 * The part of an address behind the "?", with its pairs in their order. What is not set is written as "undefined": the
 * service takes that for not given, but some of its answers miss a pair that isn't there.
 */
export function queryStringGenerator(pairs: Readonly<Record<string, Value | readonly Value[]>>): string {
  return Object.entries(pairs)
    .map(([name, value]) => `${name}=${[value].flat().map(escaped).join(',')}`)
    .join('&');
}

const escaped = (value: Value): string => encodeURIComponent(String(value));
