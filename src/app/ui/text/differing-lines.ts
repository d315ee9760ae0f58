/** Texts with fewer lines are shown whole, since they are seen at a glance. */
const LONG = 6;

/**
 * Shortens a long text to the lines that another version of it lacks, so that they are seen without scrolling. "…" stands
 * for lines that both contain. If there are no others, the text stays whole: its lines may only have been moved.
 */
export function differingLines(text: string, other: string): string {
  const lines = text.split('\n');
  const known = new Set(other.split('\n'));
  if (lines.length < LONG || lines.every((line) => known.has(line))) {
    return text;
  }
  return lines
    .map((line) => (known.has(line) ? '…' : line))
    .filter((line, index, shown) => line !== '…' || shown[index - 1] !== '…')
    .join('\n');
}
