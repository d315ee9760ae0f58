/** Whether the user is typing. Elements that appear by themselves must not take the focus then. */
export const isWriting = (): boolean =>
  document.activeElement?.matches('input, textarea, [contenteditable]') === true;
