const CONTROLS = 'a[href], button, input, select, summary';

/**
 * Gives the focus to clicked buttons and links, as all browsers but Safari do themselves. Dialogs and menus return the
 * focus to the control that had it when they opened.
 */
export function focusClicked(): void {
  const onClick = ({ target }: Event) => {
    const control = (target as Element).closest<HTMLElement>(CONTROLS);
    const { activeElement } = document;
    // Safari focuses an element around the control instead, or none, which makes `body` the active one.
    if (control && control !== activeElement && activeElement?.contains(control)) {
      control.focus({ preventScroll: true });
    }
  };
  addEventListener('click', onClick, { capture: true });
}
