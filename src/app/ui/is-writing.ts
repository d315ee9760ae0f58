/** Then the focus stays where it is, whatever has been asked for before and comes now. */
export const isWriting = (): boolean =>
  document.activeElement?.matches('input, textarea, [contenteditable]') === true;
