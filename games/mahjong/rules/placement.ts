import { DRAWN_GAP, MELD_SIZE, MIDDLE, OWN_ROW, TABLE_VIEWS, TILE, type ViewName } from "./table-view";

/** How a tile lies: it stands before its owner, or lies open or face down. */
export const HandMahjongState = { Erect: 0, Fallen: 1, Covered: 2 } as const;
export type HandMahjongState = (typeof HandMahjongState)[keyof typeof HandMahjongState];

/** A row of tiles on the table. */
export interface TileRow {
  kind: "hand" | "discards" | "meld";
  /** Local seat: 0 the player, 1 to the right, 2 opposite, 3 to the left. */
  seat: number;
  /** The place of a meld among the seat's melds, 0 to 3. */
  group?: number;
  /** Only two play. */
  ofTwo?: boolean;
  view: ViewName;
}

/** Where and how a tile is drawn. */
export interface Placement {
  x: number;
  y: number;
  scaleX: number;
  scaleY: number;
  skewX: number;
  zIndex: number;
}

/** Where the face is on its tile. */
export type FacePlacement = Pick<Placement, "x" | "y" | "scaleX" | "scaleY"> & { angle: number };

/** A tile's place on the felt as its seat sees it. */
interface Spot {
  /** From the middle to the seat's right. */
  along: number;
  /** From the middle towards the seat. */
  towards: number;
  /** How many tiles lie below it. */
  layer: number;
  /** Against the size of its pictures. */
  size: number;
}

const DRAWN_SLOT = 13;
const HAND_LENGTH = DRAWN_SLOT + DRAWN_GAP;

const lies = (state: number) => state !== HandMahjongState.Erect;
const isSide = (seat: number) => seat % 2 === 1;

/** How much is seen of a height. */
const riseOf = (view: ViewName) => Math.sqrt(1 - TABLE_VIEWS[view].tilt ** 2);

/** The slot of the hand on which a tile lies. A meld takes three, closer together; the fourth tile of a gang lies on top. */
const handSlot = ({ kind, group = 0 }: TileRow, slot: number) =>
  kind === "meld" ? 3 * group + 1 + (slot === 3 ? 0 : slot - 1) * MELD_SIZE : slot;

/** How far along the hand a slot is: 0 for the first, 1 for the drawn tile. */
const share = (slot: number) => (slot < DRAWN_SLOT ? slot : slot + DRAWN_GAP) / HAND_LENGTH;

const isTopOfGang = ({ kind }: TileRow, slot: number) => kind === "meld" && slot === 3;

/** How many tiles a seat lays side by side, and how many until it lays them on others. */
function roomFor({ seat, view, ofTwo = false }: TileRow): { width: number; room: number } {
  const { columns, columnsOfTwo, lines } = TABLE_VIEWS[view].discards;
  const width = (ofTwo ? columnsOfTwo : columns)[seat]!;
  return { width, room: width * lines[seat]! };
}

/** Whether a discard hides an earlier one. */
export const liesOnAnother = (row: TileRow, slot: number): boolean =>
  row.kind === "discards" && slot >= roomFor(row).room;

function spotOf(row: TileRow, slot: number): Spot {
  const { kind, seat } = row;
  const view = TABLE_VIEWS[row.view];
  if (kind !== "discards") {
    const length = view.hand.length[seat]!;
    const aside = isSide(seat) ? (2 - seat) * view.hand.farther : 0;
    return {
      along: (share(handSlot(row, slot)) - 0.5) * length + aside,
      towards: view.hand.distance[seat]!,
      layer: isTopOfGang(row, slot) ? 1 : 0,
      size: (length / HAND_LENGTH / TILE.width) * (kind === "meld" ? MELD_SIZE : 1),
    };
  }
  const { width, room } = roomFor(row);
  const [place, layer] = [slot % room, Math.floor(slot / room)];
  const line = Math.floor(place / width);
  // What lies higher reaches farther up the screen: the player's own begins farthest from the middle.
  const isFromBelow = layer > 0 && seat === 0;
  return {
    along: ((place % width) - (width - 1) / 2) * TILE.width * view.size,
    towards:
      view.discards.distance[seat]! +
      (isFromBelow ? room / width - 1 - line : line) * TILE.length * view.size,
    layer,
    size: view.size,
  };
}

/** The projection: things shrink towards the horizon, on which all lines that lead away from the player meet. */
function onFelt(row: TileRow, slot: number, state: number): Placement {
  const { along, towards, layer, size } = spotOf(row, slot);
  const { tilt, horizon } = TABLE_VIEWS[row.view];
  const turned: [right: number, away: number][] = [
    [along, -towards],
    [towards, along],
    [-along, towards],
    [-towards, -along],
  ];
  const [right, away] = turned[row.seat]!;
  const shrink = 1 / (1 + (away * tilt) / horizon);
  const up = (lies(state) ? (layer + 0.5) * TILE.thickness : TILE.length / 2) * size;
  // Upright edges stay upright; of the side seats' standing tiles the eye sees the tops.
  const lean = lies(state) || isSide(row.seat) ? -Math.atan(right / horizon) : 0;
  return {
    x: MIDDLE.x + right * shrink,
    y: MIDDLE.y + (away * tilt + up * riseOf(row.view)) * shrink,
    scaleX: size * shrink,
    scaleY: (size * shrink) / Math.cos(lean),
    skewX: (lean * 180) / Math.PI,
    // Near tiles are drawn over far ones, and in a row each over the one before it.
    zIndex: 1000 * layer + Math.round(500 - away) + handSlot(row, slot) / 100,
  };
}

/** The own hand and melds: one straight row, seen from the front. */
function inFront(row: TileRow, slot: number): Placement {
  const { first, last, y, size } = OWN_ROW;
  const isMeld = row.kind === "meld";
  const isTop = isTopOfGang(row, slot);
  const scale = isMeld ? size * MELD_SIZE : size;
  return {
    x: first + share(handSlot(row, slot)) * (last - first),
    // All stand on the same line.
    y: y - ((size - scale) * TILE.length) / 2 + (isTop ? TILE.thickness * riseOf(row.view) * scale : 0),
    scaleX: scale,
    scaleY: scale,
    skewX: 0,
    zIndex: isTop ? 1000 : slot,
  };
}

/** Where a tile of a row is drawn. */
export const placeTile = (row: TileRow, slot: number, state: number): Placement =>
  row.seat === 0 && row.kind !== "discards" ? inFront(row, slot) : onFelt(row, slot, state);

/** The face of a lying tile, turned the way its owner reads it. */
export function placeFace(seat: number, view: ViewName): FacePlacement {
  const { tilt } = TABLE_VIEWS[view];
  return {
    x: 0,
    y: (TILE.thickness / 2) * riseOf(view),
    scaleX: isSide(seat) ? tilt : 1,
    scaleY: isSide(seat) ? 1 : tilt,
    angle: [0, 90, 180, -90][seat]!,
  };
}

/** The size in which the body of a tile is drawn, as its seat lays or stands it. */
export function bodySize(seat: number, state: number, view: ViewName): { width: number; height: number } {
  const { width, length, thickness } = TILE;
  const [short, long, high] = lies(state) ? [width, length, thickness] : [thickness, width, length];
  const [across, deep] = isSide(seat) === lies(state) ? [long, short] : [short, long];
  return { width: across, height: deep * TABLE_VIEWS[view].tilt + high * riseOf(view) };
}
