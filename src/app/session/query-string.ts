type Value = string | number | undefined;

/**
 * Builds the query string of a URL and keeps the order of the parameters. Missing values are sent as "undefined", which
 * the service ignores.
 */
export function queryStringGenerator(pairs: Readonly<Record<string, Value | readonly Value[]>>): string {
  return Object.entries(pairs)
    .map(([name, value]) => `${name}=${[value].flat().map(escaped).join(',')}`)
    .join('&');
}

const escaped = (value: Value): string => encodeURIComponent(String(value));
