/** Builds a URL path: path`cluster/${name}`. Values are escaped, so that each remains a single path segment. */
export function path(parts: TemplateStringsArray, ...values: (string | number)[]): string {
  return parts.reduce((address, part, index) => address + escaped(values[index - 1]) + part);
}

/** Like `path`, for a pattern such as "organizations/:orgId". */
export function filledPath(pattern: string, values: Record<string, string | number>): string {
  return pattern.replace(/:(\w+)/g, (_, name: string) => escaped(values[name]));
}

function escaped(value: string | number): string {
  const text = String(value);
  // Browsers resolve "." and ".." as relative paths, even if they are encoded once.
  return /^\.{1,2}$/.test(text) ? text.replaceAll('.', '%252E') : encodeURIComponent(text);
}
