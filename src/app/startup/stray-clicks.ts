/** How long it takes to see that something has changed, in milliseconds. */
const GLANCE = 400;

const CONTROLS =
  'a, button, input, label, select, summary, textarea, [role=button], [role=option], [role=tab]';

/** Covers the page while a menu is open, but hides nothing. */
const CLEAR_COVER = '.cdk-overlay-transparent-backdrop';

type Point = Pick<MouseEvent, 'x' | 'y'>;
type Sight = Point & { control: Element; looks: string };

/**
 * Within a moment after a click, another one on the same spot counts only for what was already there, in this place and
 * state. Otherwise it would hit what nobody has seen yet: the "Yes" of a question, or the next row of a shorter list.
 *
 * Two quick clicks on one button both count, as on "next page". But buttons that complete something (`type=submit`) work
 * only once: the same button may complete the next step, or repeat what was refused.
 */
export function ignoreStrayClicks(): void {
  let press = { event: new PointerEvent('pointerdown'), seen: [] as Sight[] };
  let last = press;
  let isStray = false;

  const onPress = (event: MouseEvent) => {
    if (event instanceof PointerEvent) {
      press = { event, seen: around(event) };
    }
    const { control, looks } = sightOf(event.target as Element);
    const [now, reach] = [press.event, reachOf(press.event)];
    const isSame = (one: Sight) =>
      one.control === control && one.looks === looks && distance(one, now) <= reach / 2;
    const isQuick = now.timeStamp - last.event.timeStamp < GLANCE && distance(last.event, now) <= reach;
    isStray = isQuick && !last.seen.some(isSame);
    if (isStray) {
      event.stopImmediatePropagation();
    }
    if (isStray && event !== now) {
      // Otherwise the control would take the focus, or a select would open.
      event.preventDefault();
    }
  };
  const onClick = (event: MouseEvent) => {
    // Keys, code and assistive technology click without a press.
    if (event.detail > 0) {
      const { control: pressed } = sightOf(event.target as Element);
      // Not even a third click may answer the question that the first has opened.
      const isOver = (control: Element) =>
        control.matches('[type=submit]') && (isStray || control === pressed);
      last = { ...press, seen: press.seen.filter(({ control }) => !isOver(control)) };
      if (isStray) {
        event.preventDefault();
        event.stopImmediatePropagation();
      }
      isStray = false;
    }
  };
  addEventListener('pointerdown', onPress, { capture: true });
  // Something else may have appeared below a finger since it went down.
  addEventListener('mousedown', onPress, { capture: true });
  addEventListener('click', onClick, { capture: true });
}

/** Returns the control that a click on this element activates, with its name and whether it is open, pressed or ticked. */
function sightOf(element: Element): Pick<Sight, 'control' | 'looks'> {
  const found = element.closest(CONTROLS);
  const control = (found instanceof HTMLLabelElement && found.control) || found || element;
  const { ariaLabel, ariaExpanded, ariaPressed, ariaChecked } = control;
  const isOn = control.matches('details[open] > summary, :checked');
  const isOpen =
    control instanceof HTMLButtonElement && control.popoverTargetElement?.matches(':popover-open');
  const name = found && (ariaLabel ?? control.textContent);
  const looks = [name, ariaExpanded, ariaPressed, ariaChecked, isOn, isOpen].join();
  // In a field, one writes whatever its state.
  return { control, looks: control.matches(':read-write') ? '' : looks };
}

const distance = (one: Point, other: Point): number => Math.hypot(one.x - other.x, one.y - other.y);

/** How far apart two presses on the same spot may be, in pixels. Fingers are less precise than a mouse. */
const reachOf = ({ pointerType }: PointerEvent): number => (pointerType === 'mouse' ? 4 : 24);

/** Lists the controls at a point and around it, also below the transparent backdrop of an open menu. */
function around(press: PointerEvent): Sight[] {
  const steps = [-1, -0.5, 0, 0.5, 1].map((step) => step * reachOf(press));
  const points = steps.flatMap((right) => steps.map((down) => ({ x: press.x + right, y: press.y + down })));
  return points.flatMap(({ x, y }) => {
    const top = document.elementFromPoint(x, y) ?? document.body;
    // Looking through a cover takes longer, which would be felt in a text of many pages.
    const shown = top.matches(CLEAR_COVER) ? document.elementsFromPoint(x, y).slice(0, 2) : [top];
    return shown.map((element) => ({ x, y, ...sightOf(element) }));
  });
}
