/** Position in centimetres: to the right, upwards, and towards the person at the desk. */
export type Point = readonly [x: number, y: number, z: number];

/** Two opposite corners of a box: left, bottom, back and right, top, front. */
export type Corners = readonly [...Point, ...Point];

export interface Part {
  name: { it: string; en: string };
  colour: string;
  hasGrain?: boolean;
  boxes: Corners[];
  /** Boxes made of steel, such as handles. */
  fittings?: Corners[];
}

const OAK = '#d9b382';
const DARK_OAK = '#c39a68';
const PAINT = '#5f7f86';
export const STEEL = '#4b5457';
const BRASS = '#c9a227';

/** Model of a desk with three drawers, and of what stands on it. */
export const desk: Part[] = [
  {
    name: { it: 'Piano', en: 'Desktop' },
    colour: OAK,
    hasGrain: true,
    boxes: [[-75, 71, -35, 75, 75, 35]],
  },
  {
    name: { it: 'Gamba', en: 'Leg' },
    colour: STEEL,
    boxes: [
      [-70, 0, -30, -66, 71, -26],
      [-70, 0, 26, -66, 71, 30],
      [-70, 4, -26, -66, 8, 26],
    ],
  },
  {
    name: { it: 'Traversa', en: 'Crossbar' },
    colour: STEEL,
    boxes: [[-66, 52, -30, 21, 60, -28]],
  },
  {
    name: { it: 'Cassettiera', en: 'Cabinet' },
    colour: PAINT,
    boxes: [
      [21, 3, -30, 23, 71, 30],
      [68, 3, -30, 70, 71, 30],
      [23, 3, -30, 68, 71, -28],
      [23, 3, -28, 68, 5, 30],
      [22, 0, -29, 69, 3, 28],
    ],
  },
  drawer({ it: 'Cassetto in basso', en: 'Bottom drawer' }, 5.5, 31),
  drawer({ it: 'Cassetto di mezzo', en: 'Middle drawer' }, 31.5, 51),
  drawer({ it: 'Cassetto in alto', en: 'Top drawer' }, 51.5, 70.5),
  {
    name: { it: 'Lampada', en: 'Lamp' },
    colour: BRASS,
    boxes: [
      [-62, 75, -24, -46, 77, -8],
      [-55, 77, -17, -53, 116, -15],
      [-57, 116, -19, -22, 120, -13],
    ],
  },
  {
    name: { it: 'Campionario dei legni', en: 'Book of woods' },
    colour: '#b5523b',
    boxes: [[30, 75, -22, 56, 79, 12]],
  },
  {
    name: { it: 'Taccuino', en: 'Notebook' },
    colour: '#f0e9da',
    boxes: [[33, 79, -18, 51, 81, 6]],
  },
];

/** Drawer front with a handle, between two heights in centimetres. */
function drawer(name: Part['name'], low: number, high: number): Part {
  const grip = (low + high) / 2 + 2;
  return {
    name,
    colour: DARK_OAK,
    hasGrain: true,
    boxes: [[23.5, low, 28, 67.5, high, 30.5]],
    fittings: [[36, grip, 30.5, 55, grip + 1.5, 33]],
  };
}
