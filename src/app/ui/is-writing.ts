/** Whether somebody is typing: what appears by itself must not take the focus from them. */
export const isWriting = (): boolean =>
  document.activeElement?.matches('input, textarea, [contenteditable]') === true;
