/** Longest time between the taps of a double tap, in milliseconds. */
const DOUBLE_TAP_TIME = 400;

/** Largest distance between the clicks of a double click, in pixels. Thumbs are less precise than a mouse. */
const NEARBY = { mouse: 4, touch: 24 };

const CONTROLS = [
  ...['a', 'button', 'input', 'label', 'select', 'summary', 'textarea'],
  ...['[contenteditable=true]', '[role=button]', '[role=option]', '[role=tab]', '[tabindex="0"]'],
].join();

/** Buttons that complete something, such as "Save" or "Next". */
const COMPLETING = '[type=submit], .vn-button:not(.quiet)';

/**
 * Makes the second click of a double click count only for what was there at the first one. Otherwise it would hit what
 * has just appeared in its place: a button below a dialog that has closed, or the "Yes" of a question.
 *
 * Two quick clicks on one button both count, as on "next page". But buttons that complete something work only once: the
 * same button may complete the next step, or repeat what was refused.
 */
export function ignoreStrayClicks(): void {
  /** Controls at and around the first click, as they looked then. */
  let seen = new Map<Element, string>();
  let press = new PointerEvent('pointerdown');
  let isSecondTap = false;
  let isStray = false;

  const onPress = (event: PointerEvent) => {
    // Not every browser counts taps in `detail`, as it does for the clicks of a mouse.
    isSecondTap =
      [press, event].every(({ pointerType }) => pointerType === 'touch') &&
      event.timeStamp - press.timeStamp < DOUBLE_TAP_TIME &&
      Math.hypot(event.clientX - press.clientX, event.clientY - press.clientY) < NEARBY.touch;
    press = event;
  };
  const onMouseDown = (event: MouseEvent) => {
    const control = controlOf(event.target as Element);
    const isSecond = isSecondTap || event.detail > 1;
    if (!isSecond) {
      seen = new Map(around(press).map((element) => [element, looksOf(element)]));
      if (control.matches(COMPLETING)) {
        seen.delete(control);
      } else {
        seen.set(control, looksOf(control));
      }
    }
    isStray = isSecond && seen.get(control) !== looksOf(control);
    if (isStray) {
      // Otherwise the control would take the focus, or a select would open.
      event.preventDefault();
    }
  };
  const onClick = (event: MouseEvent) => {
    // Clicks made by a key or by code have no count.
    if (isStray && event.detail > 0) {
      event.preventDefault();
      event.stopImmediatePropagation();
    }
  };
  addEventListener('pointerdown', onPress, { capture: true });
  addEventListener('mousedown', onMouseDown, { capture: true });
  addEventListener('click', onClick, { capture: true });
}

/** Returns the control that a click on this element activates, or the element itself. */
function controlOf(element: Element): Element {
  const control = element.closest(CONTROLS);
  return (control instanceof HTMLLabelElement && control.control) || control || element;
}

/** Describes what a user sees of a control: its name, and whether it is open, pressed or ticked. */
function looksOf(control: Element): string {
  if (!control.matches(CONTROLS)) {
    return '';
  }
  const { ariaLabel, ariaExpanded, ariaPressed, ariaChecked, textContent } = control;
  const isOpen =
    control.matches('details[open] > summary') ||
    (control instanceof HTMLButtonElement && control.popoverTargetElement?.matches(':popover-open'));
  const isTicked = control instanceof HTMLInputElement && control.checked;
  return [ariaLabel ?? textContent, ariaExpanded, ariaPressed, ariaChecked, isOpen, isTicked].join();
}

/** Finds the controls at a point, and those that a click nearby would hit. */
function around({ clientX, clientY, pointerType }: PointerEvent): Element[] {
  const distance = pointerType === 'touch' ? NEARBY.touch : NEARBY.mouse;
  const steps = [-distance, 0, distance];
  return steps
    .flatMap((right) => steps.map((down) => document.elementFromPoint(clientX + right, clientY + down)))
    .filter((element) => element !== null)
    .map(controlOf);
}
