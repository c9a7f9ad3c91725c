import { TABLE_VIEW as VIEW } from "./table-view";

/** How a tile lies. The four flips are the frames in which a tile of the own hand turns from its back to its face. */
export const HandMahjongState = {
  Erect: 0,
  Fallen: 1,
  Covered: 2,
  Flip_1: 3,
  Flip_2: 4,
  Flip_3: 5,
  Flip_4: 6,
} as const;
export type HandMahjongState = (typeof HandMahjongState)[keyof typeof HandMahjongState];

/** The pictures of the bodies are named after the states. */
const BODIES = Object.keys(HandMahjongState);

const AT_REST = {
  x: 0,
  y: 0,
  scaleX: 1,
  scaleY: 1,
  angle: 0,
  skewX: 0,
  skewY: 0,
  anchorX: 0.5,
  anchorY: 0.5,
  opacity: 255,
  zIndex: 0,
};

/** Where and how a node is drawn, with its picture where the place decides that. */
export type Placement = typeof AT_REST & { frameName?: string };

/** A tile's own node and, by name, the nodes on it: its face and its marks. */
export interface TilePlacement {
  node: Placement;
  children: Record<string, Placement>;
}

/** A row of tiles on the table. */
export interface TileRow {
  kind: "hand" | "discards" | "pile" | "meld";
  /** Local seat: 0 the player, 1 to the right, 2 opposite, 3 to the left. */
  seat: number;
  /** The place of a meld among the seat's melds, 0 to 3. */
  group?: number;
  /** The size of the own hand and melds; `classic` when left out. */
  set?: keyof typeof VIEW.own;
}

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

const { tile: TILE, tilt: TILT } = VIEW;
/** How much is seen of a height. */
const RISE = Math.sqrt(1 - TILT ** 2);
const DRAWN_SLOT = 13;
const HAND_LENGTH = DRAWN_SLOT + VIEW.drawnGap;

const lies = (state: number) => state === HandMahjongState.Fallen || state === HandMahjongState.Covered;
const isSide = (seat: number) => seat % 2 === 1;

/** The slot of the hand on which a tile lies: a meld takes three, and the fourth tile of a gang lies on the second. */
const handSlot = ({ kind, group = 0 }: TileRow, slot: number) =>
  kind === "meld" ? 3 * group + (slot === 3 ? 1 : slot) : slot;

/** How far along the hand a slot is: 0 for the first, 1 for the drawn tile. */
const share = (slot: number) => (slot < DRAWN_SLOT ? slot : slot + VIEW.drawnGap) / HAND_LENGTH;

/** Near tiles are drawn over far ones. A hand counts by slots: by them it also sees which tiles have to move up. */
const handOrder = (seat: number, slot: number) => (seat === 1 ? DRAWN_SLOT - slot : slot);

function spotOf(row: TileRow, slot: number): Spot {
  const { kind, seat } = row;
  if (kind === "hand" || kind === "meld") {
    const length = VIEW.hand.length[seat]!;
    return {
      along: (share(handSlot(row, slot)) - 0.5) * length,
      towards: VIEW.hand.distance[seat]!,
      layer: kind === "meld" && slot === 3 ? 1 : 0,
      size: length / HAND_LENGTH / TILE.width,
    };
  }
  const { from, distance, columns, lines } = VIEW[kind];
  const place = slot % (columns[seat]! * lines[seat]!);
  return {
    along: from + (place % columns[seat]!) * TILE.width * VIEW.size,
    towards: distance[seat]! + Math.floor(place / columns[seat]!) * TILE.length * VIEW.size,
    layer: Math.floor(slot / (columns[seat]! * lines[seat]!)),
    size: VIEW.size,
  };
}

/** The projection: things shrink towards the horizon, on which all lines that lead away from the player meet. */
function onFelt(row: TileRow, slot: number, state: number): Placement {
  const { along, towards, layer, size } = spotOf(row, slot);
  const turned: [right: number, away: number][] = [
    [along, -towards],
    [towards, along],
    [-along, towards],
    [-towards, -along],
  ];
  const [right, away] = turned[row.seat]!;
  const shrink = 1 / (1 + (away * TILT) / VIEW.horizon);
  const up = (lies(state) ? (layer + 0.5) * TILE.thickness : TILE.length / 2) * size;
  // Upright edges stay upright; of the side seats' standing tiles the eye sees the tops.
  const lean = lies(state) || isSide(row.seat) ? -Math.atan(right / VIEW.horizon) : 0;
  return {
    ...AT_REST,
    x: VIEW.middle.x + right * shrink,
    y: VIEW.middle.y + (away * TILT + up * RISE) * shrink,
    scaleX: size * shrink,
    scaleY: (size * shrink) / Math.cos(lean),
    skewX: (lean * 180) / Math.PI,
    zIndex: row.kind === "hand" ? handOrder(row.seat, slot) : 1000 * layer + Math.round(500 - away),
    frameName: `${BODIES[state]}_${row.seat}_0`,
  };
}

/** The own hand and melds: one straight row, seen from the front. */
function inFront(row: TileRow, slot: number, state: number): Placement {
  const { first, last, y, face, body } = VIEW.own[row.set ?? "classic"];
  const onTop = row.kind === "meld" && slot === 3;
  // The body of a standing tile has a picture of its own size for each set.
  const erect = state === HandMahjongState.Erect;
  const scale = erect ? 1 : face;
  return {
    ...AT_REST,
    x: first + share(handSlot(row, slot)) * (last - first),
    y: y + (onTop ? TILE.thickness * RISE * face : 0),
    scaleX: scale,
    scaleY: scale,
    zIndex: onTop ? 1000 : slot,
    frameName: erect ? body : lies(state) ? `${BODIES[state]}_0_0` : BODIES[state]!,
  };
}

const isOwn = ({ kind, seat }: TileRow) => seat === 0 && (kind === "hand" || kind === "meld");

/** The face of a tile and the marks on it, turned the way its owner reads them. */
function onTile(row: TileRow, slot: number, state: number): Record<string, Placement> {
  const { seat } = row;
  const standing = isOwn(row) && !lies(state);
  const erect = standing && state === HandMahjongState.Erect;
  const scale = erect ? VIEW.own[row.set ?? "classic"].face : 1;
  const squash = standing ? 1 : TILT;
  const rise = standing ? -VIEW.ownRim / 2 : (TILE.thickness / 2) * RISE;
  const angle = [0, 90, 180, -90][seat]!;
  const [cos, sin] = [[1, 0, -1, 0][seat]!, [0, 1, 0, -1][seat]!];
  const faceIsSeen = erect || state === HandMahjongState.Fallen || state === HandMahjongState.Flip_4;
  /** A point of the face, from its middle. */
  const at = (right: number, up: number): Placement => ({
    ...AT_REST,
    x: (right * cos - up * sin) * scale,
    y: ((right * sin + up * cos) * squash + rise) * scale,
    scaleX: scale * (isSide(seat) ? squash : 1),
    scaleY: scale * (isSide(seat) ? 1 : squash),
    angle,
    opacity: faceIsSeen ? 255 : 0,
  });
  const marks: Record<string, Placement> = {
    value: at(0, 0),
    lai: { ...at(-0.3 * TILE.width, 0.33 * TILE.length), frameName: "icon_lai" },
  };
  if (erect) {
    marks.ting = { ...at(0, 0.75 * TILE.length), frameName: "icon_ting2" };
    marks.ting_more = { ...at(0, 0.75 * TILE.length), frameName: "icon_ting3" };
  }
  // The tile that tells where a meld came from: the middle one, or the fourth of a gang on top of it.
  if (row.kind === "meld" && (slot === 1 || slot === 3)) {
    for (const mark of ["source", "0", "1", "2", "3"]) marks[mark] = at(0, 0);
    if (slot === 3) marks["0"]!.frameName = "icon_s_hupai";
  }
  return marks;
}

const place = (row: TileRow, slot: number, state: number): Placement =>
  isOwn(row) ? inFront(row, slot, state) : onFelt(row, slot, state);

/** Where the node of a whole meld stands, and how large it is. */
export function placeMeld(row: TileRow): Placement {
  const { x, y, scaleX } = place(row, 1, HandMahjongState.Fallen);
  const group = row.group ?? 0;
  return { ...AT_REST, x, y, scaleX, scaleY: scaleX, zIndex: row.seat === 1 ? 3 - group : group };
}

/** Where and how a tile of a row is drawn. Tiles of a meld are counted from the meld's node. */
export function placeTile(row: TileRow, slot: number, state: number): TilePlacement {
  const node = place(row, slot, state);
  if (row.kind === "meld") {
    const meld = placeMeld(row);
    node.x = (node.x - meld.x) / meld.scaleX;
    node.y = (node.y - meld.y) / meld.scaleY;
    node.scaleX /= meld.scaleX;
    node.scaleY /= meld.scaleY;
  }
  return { node, children: onTile(row, slot, state) };
}

/** The size in which the body of a tile on the felt is drawn, as its seat lays or stands it. */
export function bodySize(seat: number, state: number): { width: number; height: number } {
  const { width, length, thickness } = TILE;
  const [short, long, high] = lies(state) ? [width, length, thickness] : [thickness, width, length];
  const [across, deep] = isSide(seat) === lies(state) ? [long, short] : [short, long];
  return { width: across, height: deep * TILT + high * RISE };
}
