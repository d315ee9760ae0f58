import { Corners, Part, Point, STEEL } from './desk';

/** Viewing angle around the model (`yaw`) and above it (`pitch`) in radians, and magnification. */
export interface Camera {
  yaw: number;
  pitch: number;
  zoom: number;
}

export interface Box {
  id: number;
  from: Point;
  to: Point;
  colour: string;
  hasGrain: boolean;
}

interface Face {
  id: number;
  outline: Path2D;
}

type Place = readonly [x: number, y: number];

const MIDDLE: Point = [0, 48, 0];
const DISTANCE = 460;
const AXES = [0, 1, 2] as const;

/** Boxes of all parts, in their own colours or in those that `colours` sets for a part's id. */
export function boxesOf(parts: readonly Part[], colours: Map<number, string>): Box[] {
  return parts.flatMap(({ boxes, fittings = [], colour, hasGrain = false }, index) => {
    const id = index + 1;
    const box = (corners: Corners, own: string, grain: boolean): Box => ({
      id,
      from: point((axis) => corners[axis]),
      to: point((axis) => corners[axis + 3]),
      colour: colours.get(id) ?? own,
      hasGrain: grain,
    });
    return [
      ...boxes.map((corners) => box(corners, colour, hasGrain)),
      ...fittings.map((corners) => box(corners, STEEL, false)),
    ];
  });
}

/** Paints the model. Returns the visible faces, the nearest last. */
export function paint(
  canvas: CanvasRenderingContext2D,
  boxes: readonly Box[],
  { yaw, pitch, zoom }: Camera,
): Face[] {
  const { width, height } = canvas.canvas;
  const [sinYaw, cosYaw, sinPitch, cosPitch] = [
    Math.sin(yaw),
    Math.cos(yaw),
    Math.sin(pitch),
    Math.cos(pitch),
  ];
  const right: Point = [cosYaw, 0, -sinYaw];
  const up: Point = [-sinYaw * sinPitch, cosPitch, -cosYaw * sinPitch];
  const back: Point = [sinYaw * cosPitch, sinPitch, cosYaw * cosPitch];
  const eye = point((axis) => MIDDLE[axis] + back[axis] * DISTANCE);
  // Leaves room for the toolbar, which covers the lower edge.
  const scale = Math.min(width / 210, height / 195) * DISTANCE * zoom;
  const project = (what: Point): Place => {
    const seen = point((axis) => what[axis] - MIDDLE[axis]);
    const near = scale / (DISTANCE - dot(seen, back));
    return [width / 2 + dot(seen, right) * near, height * 0.46 - dot(seen, up) * near];
  };
  // The light comes from over the viewer's left shoulder, whatever the camera's position.
  const light = point((axis) => back[axis] * 0.62 + up[axis] * 0.68 - right[axis] * 0.38);

  canvas.clearRect(0, 0, width, height);
  if (eye[1] > 0) {
    paintShadow(canvas, boxes, project, scale / DISTANCE);
  }
  const faces: Face[] = [];
  for (const box of backToFront(boxes, eye)) {
    for (const { axis, end } of visibleFaces(box, eye)) {
      const corners = cornersOf(box, axis, end);
      const outline = outlineOf(corners.map(project));
      const brightness = 0.74 + 0.32 * Math.max(0, light[axis] * (end === 'to' ? 1 : -1));
      const colour = shade(box.colour, brightness);
      canvas.fillStyle = canvas.strokeStyle = colour;
      canvas.lineWidth = 1;
      canvas.fill(outline);
      // The stroke closes the seam between neighbouring faces.
      canvas.stroke(outline);
      if (box.hasGrain) {
        canvas.strokeStyle = shade(box.colour, brightness * 0.9);
        canvas.stroke(grainOf(corners, project));
      }
      faces.push({ id: box.id, outline });
    }
  }
  return faces;
}

/** Paints an outline around the visible shape of a part, even where other parts cover it. */
export function paintOutline(canvas: CanvasRenderingContext2D, faces: readonly Face[], width: number): void {
  canvas.lineWidth = 2 * width;
  canvas.lineJoin = 'round';
  canvas.strokeStyle = '#0277bd';
  faces.forEach(({ outline }) => canvas.stroke(outline));
  canvas.globalCompositeOperation = 'destination-out';
  faces.forEach(({ outline }) => canvas.fill(outline));
  canvas.globalCompositeOperation = 'source-over';
}

/** Sorts the boxes for painting: a box that may hide another one is painted after it. */
function backToFront(boxes: readonly Box[], eye: Point): Box[] {
  const sorted = new Set<Box>();
  const begun = new Set<Box>();
  const add = (box: Box): void => {
    if (!begun.has(box)) {
      begun.add(box);
      boxes.filter((other) => other !== box && mayHide(box, other, eye)).forEach(add);
      sorted.add(box);
    }
  };
  boxes.forEach(add);
  return [...sorted];
}

const mayHide = (near: Box, far: Box, eye: Point): boolean =>
  !AXES.some(
    (axis) =>
      (far.to[axis] <= near.from[axis] && eye[axis] <= near.from[axis]) ||
      (far.from[axis] >= near.to[axis] && eye[axis] >= near.to[axis]),
  );

/**
 * Faces of a box that the viewer can see, at most three. Each is given by the axis that it is perpendicular to, and by
 * the end of the box on that axis.
 */
const visibleFaces = ({ from, to }: Box, eye: Point): { axis: number; end: 'from' | 'to' }[] => [
  ...AXES.filter((axis) => eye[axis] > to[axis]).map((axis) => ({ axis, end: 'to' as const })),
  ...AXES.filter((axis) => eye[axis] < from[axis]).map((axis) => ({ axis, end: 'from' as const })),
];

function cornersOf(box: Box, axis: number, end: 'from' | 'to'): Point[] {
  const corner = (next: 'from' | 'to', last: 'from' | 'to'): Point =>
    point((other) => box[other === axis ? end : other === (axis + 1) % 3 ? next : last][other]);
  return [corner('from', 'from'), corner('to', 'from'), corner('to', 'to'), corner('from', 'to')];
}

function outlineOf(corners: Place[]): Path2D {
  const outline = new Path2D();
  corners.forEach(([x, y]) => outline.lineTo(x, y));
  outline.closePath();
  return outline;
}

/** Wood grain: lines along the longer side, at slightly varying distances. */
function grainOf([a, b, c, d]: Point[], project: (point: Point) => Place): Path2D {
  const grain = new Path2D();
  const [ab, ad] = [length(a, b), length(a, d)];
  const [start, startTo, end, endTo, across] = ab > ad ? [a, d, b, c, ad] : [a, b, d, c, ab];
  for (let at = 1.5, step = 0; at < across - 0.5; step += 1, at += 2.2 + 1.6 * Math.sin(step * 2.4)) {
    grain.moveTo(...project(between(start, startTo, at / across)));
    grain.lineTo(...project(between(end, endTo, at / across)));
  }
  return grain;
}

/** Paints a soft shadow below the whole model, and a darker one where parts touch the ground. */
function paintShadow(
  canvas: CanvasRenderingContext2D,
  boxes: readonly Box[],
  project: (point: Point) => Place,
  scale: number,
): void {
  for (const [shadowed, blur, colour] of [
    [boxes, 26, 'rgb(38 50 56 / 32%)'],
    [boxes.filter(({ from }) => from[1] === 0), 5, 'rgb(38 50 56 / 45%)'],
  ] as const) {
    const ground = new Path2D();
    for (const { from, to } of shadowed) {
      const footprint: Point[] = [
        [from[0], 0, from[2]],
        [to[0], 0, from[2]],
        [to[0], 0, to[2]],
        [from[0], 0, to[2]],
      ];
      ground.addPath(outlineOf(footprint.map(project)));
    }
    canvas.save();
    // Paint the shape outside of the canvas, so that only its shadow is visible.
    canvas.shadowOffsetX = 2 * canvas.canvas.width;
    canvas.translate(-canvas.shadowOffsetX, 0);
    canvas.shadowBlur = blur * scale;
    canvas.shadowColor = colour;
    canvas.fill(ground);
    canvas.restore();
  }
}

const point = (along: (axis: number) => number): Point => [along(0), along(1), along(2)];
const dot = (a: Point, b: Point): number => a[0] * b[0] + a[1] * b[1] + a[2] * b[2];
const length = (a: Point, b: Point): number => Math.hypot(a[0] - b[0], a[1] - b[1], a[2] - b[2]);
const between = (a: Point, b: Point, part: number): Point =>
  point((axis) => a[axis] + (b[axis] - a[axis]) * part);

function shade(colour: string, brightness: number): string {
  const parts = [1, 3, 5].map((at) => Math.min(255, parseInt(colour.slice(at, at + 2), 16) * brightness));
  return `rgb(${parts.map(Math.round).join(' ')})`;
}
