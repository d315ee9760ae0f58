/**
 * Scrolls a text field that has become lower to the line of the cursor. `focus` would do that too, but in Safari only a
 * frame later.
 */
export function showLine(field: HTMLTextAreaElement): void {
  // The cursor is at the end of a copy that contains only the text before it.
  const copy = field.cloneNode() as HTMLTextAreaElement;
  copy.value = field.value.slice(0, field.selectionEnd);
  copy.style.cssText = `position: absolute; width: ${field.offsetWidth}px; height: 0; min-height: 0`;
  field.parentElement!.append(copy);
  const end = copy.scrollHeight;
  copy.remove();
  field.scrollTop = Math.max(field.scrollTop, end - field.clientHeight);
}
