/**
 * Scrolls a text field to the line of the cursor whenever an attachment takes height from the field. Returns a function
 * that ends this.
 */
export function keepLine(field: HTMLTextAreaElement): () => void {
  let before = 0;
  const sizes = new ResizeObserver(() => {
    const { clientHeight, scrollTop } = field;
    if (clientHeight < before) {
      field.scrollTop = Math.max(scrollTop, endOfLine(field) - clientHeight);
    }
    before = clientHeight;
  });
  sizes.observe(field);
  return () => sizes.disconnect();
}

/** Distance from the start of the text to the end of the line with the cursor: the height of the text up to there. */
function endOfLine(field: HTMLTextAreaElement): number {
  const copy = field.cloneNode() as HTMLTextAreaElement;
  copy.value = field.value.slice(0, field.selectionEnd);
  copy.style.cssText = `position: absolute; width: ${field.offsetWidth}px; height: 0; min-height: 0`;
  field.parentElement!.append(copy);
  const { scrollHeight } = copy;
  copy.remove();
  return scrollHeight;
}
