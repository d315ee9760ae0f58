/**
 * Draws building sites as SVG, at stages 0 to 5 of the work and from four views. `drawRoom` checks
 * the name, then layers the walls, floor and window, the furniture from stage 2 on, and the tools
 * up to stage 4. The drawing functions share one coordinate space of 800 by 600, and a view only
 * changes which part of it is visible. They also share the window's position, so that furniture
 * and ladder can keep clear of it.
 */
interface Room {
  /** What is being built in the room. */
  furniture: 'cupboards' | 'shelves';
  wall: string;
  wood: string;
  /**
   * Only `cupboards` reads this. Rooms with shelves repeat the colour of their wood.
   */
  doors: string;
  /** Distance of the window from the left edge of the drawing. */
  window: number;
}

const rooms: Record<string, Room> = {
  rossi: { furniture: 'cupboards', wall: '#e9e2d3', wood: '#b98a5a', doors: '#c9a377', window: 560 },
  fiera: { furniture: 'cupboards', wall: '#d5dee0', wood: '#8d5f3c', doors: '#3f6b62', window: 60 },
  marchetti: { furniture: 'cupboards', wall: '#dbe5ea', wood: '#caa06c', doors: '#e8e4da', window: 300 },
  pezzotta: { furniture: 'cupboards', wall: '#f3ead9', wood: '#caa06c', doors: '#4f86a8', window: 300 },
  rosso: { furniture: 'shelves', wall: '#b9584a', wood: '#6f452b', doors: '#6f452b', window: 40 },
  nembro: { furniture: 'shelves', wall: '#e4d3bd', wood: '#8a5a36', doors: '#8a5a36', window: 590 },
  valsecchi: { furniture: 'shelves', wall: '#c7d2c3', wood: '#a5744a', doors: '#a5744a', window: 590 },
};

/** View boxes of the SVG: the whole room, close-ups of its left and right side, and a portrait format. */
const views = ['0 0 800 600', '30 190 480 360', '320 150 480 360', '250 0 450 600'];

const DARK = '#4a3a30';
const FLOOR = 470;

const box = (x: number, y: number, width: number, height: number, fill: string, more = '') =>
  `<rect x="${x}" y="${y}" width="${width}" height="${height}" fill="${fill}" ${more}/>`;

const repeat = (count: number, draw: (index: number) => string) =>
  Array.from({ length: count }, (_, i) => draw(i)).join('');

/**
 * Draws a room under construction, like a photo from the site. In "rossi-3-1" the first number is the progress, from
 * bare walls (0) to the handover (5), and the second one is the index in `views`.
 */
export function drawRoom(name: string): string | undefined {
  const [key, ...numbers] = name.split('-');
  const [stage, view] = numbers.map(Number);
  const room = rooms[key];
  // The range is tested in the positive and then negated, so that NaN fails as well. A missing or
  // unknown view finds nothing in `views`.
  if (!room || !(stage >= 0 && stage <= 5) || !views[view]) {
    return undefined;
  }
  // Third and fourth number of the view box, doubled: "30 190 480 360" becomes 960 by 720 pixels.
  const [, , width, height] = views[view].split(' ').map((side) => Number(side) * 2);
  const furniture = room.furniture === 'shelves' ? shelves : cupboards;
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="${views[view]}">
    ${surroundings(room, stage)}${stage > 1 ? furniture(room, stage) : ''}${stage < 5 ? tools(room, stage) : ''}
    <path d="M${room.window} ${FLOOR}h160l-70 130h-190Z" fill="#fff" opacity=".16"/>
  </svg>`;
}

function surroundings({ wall, window }: Room, stage: number): string {
  // Four bricks to a row, every second row moved by 24. Brick 5 is the second one in row 1, at x =
  // 90 + 58 + 24 = 172 and y = 176.
  const bricks = repeat(14, (i) =>
    box(90 + (i % 4) * 58 + (Math.floor(i / 4) % 2) * 24, 150 + Math.floor(i / 4) * 26, 52, 20, '#b5694c'),
  );
  const planks = repeat(
    9,
    (i) => `<path d="M${i * 130 - 120} 600L${i * 90 + 40} ${FLOOR}" stroke="#8f6a48" stroke-width="2"/>`,
  );
  return `${box(0, 0, 800, 600, stage > 0 ? wall : '#cfc6b8')}
    ${stage === 0 ? bricks : ''}
    ${box(0, FLOOR, 800, 130, stage > 3 ? '#b78d63' : '#a39d94')}${stage > 3 ? planks : ''}
    ${box(0, FLOOR - 8, 800, 8, stage > 3 ? '#fff' : '#8b857c')}
    ${box(window, 90, 160, 190, '#fff')}${box(window + 10, 100, 140, 170, '#b9dcf0')}
    <path d="M${window + 10} 230q50-40 80-14t60-10v64h-140Z" fill="#7fa77a"/>
    ${box(window + 76, 100, 8, 170, '#fff')}
    <path d="M400 0v${stage > 4 ? 70 : 46}" stroke="${DARK}" stroke-width="3"/>
    ${stage > 4 ? `<path d="M360 110q40-84 80 0Z" fill="${DARK}"/>` : '<circle cx="400" cy="56" r="11" fill="#ffe9a8"/>'}`;
}

function cupboards({ wood, doors, window }: Room, stage: number): string {
  const count = stage === 2 ? 4 : 7;
  const base = repeat(count, (i) => {
    const x = 50 + i * 100;
    // At stage 3 only cupboards 0, 3 and 6 have doors. The others still show their inside.
    const closed = stage > 3 || (stage === 3 && i % 3 === 0);
    return `${box(x, 350, 98, 120, wood)}${
      closed
        ? `${box(x + 3, 353, 92, 114, doors)}${box(x + 30, 366, 38, 5, DARK, 'rx="2"')}`
        : `${box(x + 7, 357, 84, 106, DARK, 'opacity=".45"')}${box(x + 7, 408, 84, 6, wood)}`
    }`;
  });
  const above = repeat(7, (i) => {
    const x = 50 + i * 100;
    // Leaves out wall cupboards that would cover the window or come too close to it. With the
    // window at 300, those at 50, 150, 550 and 650 remain.
    const free = x + 98 < window - 10 || x > window + 170;
    return free
      ? `${box(x, 130, 98, 110, wood)}${box(x + 3, 133, 92, 104, stage > 3 ? doors : '#00000040')}`
      : '';
  });
  const finished = `${box(610, 300, 34, 38, '#d44333', 'rx="8"')}<path d="M200 338v-40q0-14 18-14" stroke="#8b9499" stroke-width="7" fill="none"/>
    ${box(330, 316, 90, 22, '#f6efe2', 'rx="11"')}<circle cx="352" cy="314" r="13" fill="#e8a33d"/><circle cx="378" cy="312" r="13" fill="#c9503c"/><circle cx="402" cy="315" r="12" fill="#8bab4c"/>`;
  return `${base}${stage > 2 ? above : ''}${stage > 3 ? box(42, 338, 716, 14, '#6d7276') : ''}${stage > 4 ? finished : ''}`;
}

function shelves({ wood, window }: Room, stage: number): string {
  // The shelves are 520 wide and stand beside the window: from 230 to 750 if it is on the left,
  // otherwise from 50 to 570.
  const left = window < 300 ? 230 : 50;
  const colours = ['#35617d', '#c9503c', '#d9a13b', '#4f7b58', '#efe6d5', '#734b6d'];
  const rows = stage === 2 ? 1 : 5;
  const filled = stage === 4 ? 2 : 5;
  // Books come 30 to a row. Those of row 0 stand at y = 172, on the board there, and heights from
  // 34 to 57 fit under the next board, 72 higher. Some are left out as gaps, as are those that
  // would run into the upright to their right.
  return `${box(left, 100, 520, 370, DARK, `opacity="${stage > 2 ? 0.35 : 0.12}"`)}
    ${repeat(stage > 3 ? 5 : 3, (i) => box(left + i * (stage > 3 ? 127 : 254), 100, 12, 370, wood))}
    ${repeat(rows + 1, (i) => box(left, 100 + (i * 360) / rows, 520, 10, wood))}
    ${
      stage > 3
        ? repeat(filled * 30, (i) => {
            const tall = 34 + ((i * 17) % 24);
            const x = left + 16 + (i % 30) * 16.6;
            const hidden = (i * 7) % 11 < 2 || (x - left) % 127 > 113;
            return hidden
              ? ''
              : box(x, 172 + Math.floor(i / 30) * 72 - tall, 13, tall, colours[(i * 5) % 6], 'rx="1"');
          })
        : ''
    }`;
}

/** Draws the tools that lie about until the work is finished. */
function tools({ window }: Room, stage: number): string {
  const x = window < 300 ? 640 : 90;
  const ladder = `<path d="M${x} 520L${x + 36} 210M${x + 90} 520L${x + 58} 210M${x + 8} 450h74M${x + 16} 380h60M${x + 24} 310h46" stroke="#d9a13b" stroke-width="9" stroke-linecap="round"/>`;
  const bucket = `<path d="M430 500h64l-8 62h-48Z" fill="#f4f4f2"/>${box(426, 494, 72, 9, '#4f7cac', 'rx="4"')}`;
  const toolbox = `${box(400, 506, 130, 56, '#c9503c', 'rx="6"')}${box(440, 490, 50, 18, 'none', 'stroke="#4a3a30" stroke-width="6" rx="6"')}`;
  const boards = repeat(4, (i) => box(250 + i * 7, 530 + i * 11, 250, 9, i % 2 ? '#c9a377' : '#b98a5a'));
  // Indexed by stage, from 0 to 4. Stage 5 has no entry, and `drawRoom` doesn't call this function
  // then.
  return [ladder, ladder + bucket, boards + toolbox, ladder + toolbox, bucket][stage];
}
