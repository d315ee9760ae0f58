const CONTROLS = 'a[href], button, input, select, summary';

/**
 * Gives clicked buttons and links the focus in Safari, which leaves it on the element around them. All other browsers do
 * so themselves. Dialogs and menus return the focus to the button that had it when they were opened.
 */
export function focusClicked(): void {
  const onClick = ({ target }: Event) => {
    const control = (target as Element).closest<HTMLElement>(CONTROLS);
    const { activeElement } = document;
    if (control && control !== activeElement && activeElement?.contains(control)) {
      control.focus({ preventScroll: true });
    }
  };
  addEventListener('click', onClick, { capture: true });
}
