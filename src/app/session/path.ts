/**
 * Puts values into an address: path`cluster/${name}`. Each value stays one segment, whatever it holds.
 */
export function path(words: TemplateStringsArray, ...values: (string | number)[]): string {
  return words.reduce((address, word, index) => address + escaped(values[index - 1]) + word);
}

/** The same for a pattern like "organizations/:orgId". */
export function filledPath(pattern: string, values: Record<string, string | number>): string {
  return pattern.replace(/:(\w+)/g, (_, name: string) => escaped(values[name]));
}

function escaped(value: string | number): string {
  const text = String(value);
  // The browser would read a lone "." or "..", encoded once or not, as a way up to another address.
  return /^\.{1,2}$/.test(text) ? text.replaceAll('.', '%252E') : encodeURIComponent(text);
}
