/*
 * Shows the parts on a canvas and lets the user turn, zoom and select them by pointer, wheel or
 * keyboard. Input for the camera changes only `goal`; `move` then brings `camera` closer to it
 * frame by frame, and `draw` paints from `camera`. Each drawing leaves its outlines in `faces`,
 * where `letGo` looks up what was clicked, and reports the camera through `onCamera`. The owner
 * calls `end` to stop the observer and the animation.
 */
import type { Part } from './desk';
import { Camera, boxesOf, paint, paintOutline } from './painting';

const HOME: Camera = { yaw: 0.6, pitch: 0.32, zoom: 1 };
const STEP = Math.PI / 12;

/** A 3D model that the user can turn and zoom. Movements are animated, unless the user prefers reduced motion. */
export class ModelView {
  readonly element = document.createElement('canvas');
  private readonly canvas = this.element.getContext('2d')!;
  /**
   * A canvas of its own, because `paintOutline` erases the inside of the shapes, which would
   * delete the model on the main one.
   */
  private readonly overlay = document.createElement('canvas').getContext('2d')!;
  private readonly resized = new ResizeObserver(() => this.resize());
  private readonly isStill = matchMedia('(prefers-reduced-motion: reduce)');
  private readonly colours = new Map<number, string>();
  private readonly pointers = new Map<number, { x: number; y: number }>();
  /**
   * Camera and goal start as the same object, so both are replaced and never changed in place.
   */
  private camera = HOME;
  private goal = HOME;
  private faces: ReturnType<typeof paint> = [];
  /**
   * 0 means that nothing is selected, as `boxesOf` counts the ids from 1.
   */
  private selected = 0;
  private wasDragged = false;
  private frame = 0;

  constructor(
    private readonly parts: Part[],
    private readonly onCamera: (camera: Camera) => void,
    private readonly onSelect: (id: number) => void,
  ) {
    this.element.tabIndex = 0;
    this.element.role = 'application';
    this.element.onpointerdown = (event) => this.grasp(event);
    this.element.onpointermove = (event) => this.drag(event);
    this.element.onpointerup = (event) => this.letGo(event);
    this.element.onpointercancel = ({ pointerId }) => this.pointers.delete(pointerId);
    this.element.onkeydown = (event) => this.press(event);
    this.element.addEventListener('wheel', (event) => {
      event.preventDefault();
      // The exponential makes equal turns of the wheel back and forth cancel out. A `deltaY` of
      // 100 zooms by about 0.85.
      this.zoom(Math.exp(-event.deltaY / 600));
    });
    // The observer also reports the first size, which leads to the first drawing.
    this.resized.observe(this.element);
  }

  end(): void {
    this.resized.disconnect();
    cancelAnimationFrame(this.frame);
  }

  home(): void {
    this.turn(HOME);
  }

  /** Turns the camera, the shorter way round. */
  turn(to: Partial<Camera>): void {
    const yaw = to.yaw ?? this.goal.yaw;
    // With a goal of 6.2 and a target of 0, this is 1 round. The new goal is about 6.28, a turn of
    // 0.08 instead of 6.2 backwards.
    const rounds = Math.round((this.goal.yaw - yaw) / (2 * Math.PI));
    this.goal = { ...this.goal, ...to, yaw: yaw + rounds * 2 * Math.PI };
    this.move();
  }

  colour(id: number, colour: string): void {
    this.colours.set(id, colour);
    this.move();
  }

  private zoom(by: number): void {
    this.turn({ zoom: Math.min(4, Math.max(0.5, this.goal.zoom * by)) });
  }

  private grasp(event: PointerEvent): void {
    this.element.setPointerCapture(event.pointerId);
    // A second finger counts as dragging from the start, so lifting it selects nothing.
    this.wasDragged = this.pointers.size > 0;
    this.pointers.set(event.pointerId, event);
  }

  private drag(event: PointerEvent): void {
    const before = this.pointers.get(event.pointerId);
    if (!before) {
      return;
    }
    const [x, y] = [event.clientX - before.x, event.clientY - before.y];
    // Ignore tiny movements: the pointer hardly ever stays quite still during a click.
    if (!this.wasDragged && Math.hypot(x, y) < 4) {
      return;
    }
    this.wasDragged = true;
    const other = [...this.pointers].find(([id]) => id !== event.pointerId)?.[1];
    this.pointers.set(event.pointerId, { x: event.clientX, y: event.clientY });
    if (other) {
      const distance = (from: { x: number; y: number }) => Math.hypot(from.x - other.x, from.y - other.y);
      // Two fingers that move from 100 to 110 pixels apart zoom by 1.1. The lower limit of 1
      // prevents a division by zero.
      this.zoom(distance({ x: event.clientX, y: event.clientY }) / Math.max(1, distance(before)));
    } else {
      this.lean(-x / 120, y / 120);
    }
  }

  private letGo({ pointerId, offsetX, offsetY }: PointerEvent): void {
    this.pointers.delete(pointerId);
    if (this.wasDragged) {
      return;
    }
    // Outlines are in canvas pixels, but the event is in CSS pixels. At a ratio of 2, the point
    // (100, 50) becomes (200, 100).
    const [x, y] = [offsetX * devicePixelRatio, offsetY * devicePixelRatio];
    // The nearest faces are painted last, so the last hit is the one on top.
    const hit = this.faces.findLast(({ outline }) => this.canvas.isPointInPath(outline, x, y));
    this.selected = hit?.id ?? 0;
    this.onSelect(this.selected);
    this.move();
  }

  private press(event: KeyboardEvent): void {
    const keys: Record<string, () => void> = {
      ArrowLeft: () => this.lean(-STEP, 0),
      ArrowRight: () => this.lean(STEP, 0),
      ArrowUp: () => this.lean(0, STEP),
      ArrowDown: () => this.lean(0, -STEP),
      '+': () => this.zoom(1.2),
      '-': () => this.zoom(1 / 1.2),
    };
    // Keys without an entry, such as Tab, keep their usual effect.
    const act = keys[event.key];
    if (act) {
      event.preventDefault();
      event.stopPropagation();
      act();
    }
  }

  private lean(yaw: number, pitch: number): void {
    // Stops at a quarter turn up or down, so that the model can't tip over.
    const upright = Math.min(Math.PI / 2, Math.max(-Math.PI / 2, this.goal.pitch + pitch));
    this.goal = { ...this.goal, yaw: this.goal.yaw + yaw, pitch: upright };
    this.move();
  }

  private resize(): void {
    const { clientWidth, clientHeight } = this.element;
    for (const canvas of [this.element, this.overlay.canvas]) {
      canvas.width = clientWidth * devicePixelRatio;
      canvas.height = clientHeight * devicePixelRatio;
    }
    // Setting the size of a canvas clears it, so it is painted again at once.
    this.draw();
  }

  private move(): void {
    // Leaves at most one frame pending, however many inputs arrive before it.
    cancelAnimationFrame(this.frame);
    this.frame = requestAnimationFrame(() => {
      const part = this.isStill.matches ? 1 : 0.22;
      const { camera, goal } = this;
      this.camera = {
        yaw: nearer(camera.yaw, goal.yaw, part),
        pitch: nearer(camera.pitch, goal.pitch, part),
        zoom: nearer(camera.zoom, goal.zoom, part),
      };
      this.draw();
      if ((['yaw', 'pitch', 'zoom'] as const).some((way) => this.camera[way] !== goal[way])) {
        this.move();
      }
    });
  }

  private draw(): void {
    this.faces = paint(this.canvas, boxesOf(this.parts, this.colours), this.camera);
    const chosen = this.faces.filter(({ id }) => id === this.selected);
    if (chosen.length > 0) {
      const { canvas } = this.overlay;
      this.overlay.clearRect(0, 0, canvas.width, canvas.height);
      // `paintOutline` draws twice this width and erases the inner half.
      paintOutline(this.overlay, chosen, 3 * devicePixelRatio);
      this.canvas.drawImage(canvas, 0, 0);
    }
    this.onCamera(this.camera);
  }
}

/**
 * Moves by a share of the remaining way: from 0 to 1 with 0.22, the steps are 0.22, then 0.39.
 * Close to the goal it returns the goal itself, without which the exact comparison in `move` could
 * keep the animation running.
 */
const nearer = (now: number, goal: number, part: number): number =>
  Math.abs(goal - now) < 0.002 ? goal : now + (goal - now) * part;
