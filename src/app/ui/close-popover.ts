/** Closes a popover if it is open. On a closed one, `hidePopover` fails in some older browsers. */
export function closePopover(popover?: HTMLElement): void {
  if (popover?.matches(':popover-open')) {
    popover.hidePopover();
  }
}
