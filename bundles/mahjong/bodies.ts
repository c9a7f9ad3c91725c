/** The bodies of the tiles on the table, as each seat stands or lays them: ivory with a jade back. */
import { SOFT_MARGIN, shadows } from "#bundles/kit/theme";
import { type Atlas, atlas, type Pen, type Recipe } from "#engine";
import { bodySize, HandMahjongState } from "#games/mahjong/rules/placement";
import { TABLE_VIEWS, TILE, type ViewName } from "#games/mahjong/rules/table-view";

const IVORY = { top: 0xfffdf4, side: 0xe9dfc2, edge: 0xcbb98a };
const JADE = { top: 0x36a882, side: 0x1c7a5d, edge: 0x0f5340 };

const { Erect, Fallen, Covered } = HandMahjongState;

const SEATS = [0, 1, 2, 3];

/** The pictures of the bodies as one view shows them, by state and seat, such as "1.3". */
function bodiesIn(view: ViewName): Atlas {
  const { tilt } = TABLE_VIEWS[view];
  const recipe = (
    seat: number,
    state: number,
    draw: (pen: Pen, width: number, height: number) => void,
  ): Recipe => {
    const { width, height } = bodySize(seat, state, view);
    return {
      width,
      height,
      margin: SOFT_MARGIN,
      draw: (pen) => pen.shadow(shadows.soft, () => draw(pen, width, height)),
    };
  };

  /** A lying tile: what looks up, and below it the near side with both materials. */
  const lying = (seat: number, state: number): Recipe =>
    recipe(seat, state, (pen, width, height) => {
      const [up, down] = state === Fallen ? [IVORY, JADE] : [JADE, IVORY];
      const side = height - (seat % 2 === 1 ? TILE.width : TILE.length) * tilt;
      pen.box(0, 0, width, height, { radius: 10, fill: down.side, edge: down.edge, edgeWidth: 1.5 });
      pen.box(0, 0, width, height - side * 0.45, { radius: 10, fill: up.side });
      pen.box(0, 0, width, height - side, { radius: 10, fill: up.top, edge: up.edge, edgeWidth: 2 });
      if (state === Covered)
        pen.box(9, 9, width - 18, height - side - 18, { radius: 6, edge: 0x6fd0ae, edgeWidth: 3 });
    });

  /** Opposite the player: the back, and above it the upper edge. */
  const opposite = recipe(2, Erect, (pen, width, height) => {
    const top = TILE.thickness * tilt;
    pen.box(0, 0, width, height, {
      radius: 9,
      fill: [JADE.top, JADE.side],
      edge: JADE.edge,
      edgeWidth: 1.5,
    });
    pen.box(0, 0, width, top, { radius: 9, fill: 0x4fc09a });
    pen.box(0, 0, width, top * 0.45, { radius: 8, fill: IVORY.top });
  });

  /** At the sides: upper edge and narrow side, with the ivory towards its owner. */
  const beside = (seat: 1 | 3): Recipe =>
    recipe(seat, Erect, (pen, width, height) => {
      const top = TILE.width * tilt;
      const ivory = seat === 1 ? width * 0.68 : 0;
      pen.box(0, 0, width, height, { radius: 8, fill: JADE.side, edge: JADE.edge, edgeWidth: 3 });
      pen.box(ivory, 0, width * 0.32, height, {
        radius: 7,
        fill: IVORY.side,
        edge: IVORY.edge,
        edgeWidth: 2,
      });
      pen.box(0, 0, width, top, { radius: 8, fill: JADE.top, edge: JADE.edge, edgeWidth: 3 });
      pen.box(ivory, 2, width * 0.32, top - 4, { radius: 7, fill: IVORY.top });
    });

  return atlas({
    ...Object.fromEntries(SEATS.map((seat) => [`${Fallen}.${seat}`, lying(seat, Fallen)])),
    ...Object.fromEntries(SEATS.map((seat) => [`${Covered}.${seat}`, lying(seat, Covered)])),
    [`${Erect}.1`]: beside(1),
    [`${Erect}.2`]: opposite,
    [`${Erect}.3`]: beside(3),
  });
}

export const bodies: Readonly<Record<ViewName, Atlas>> = { deep: bodiesIn("deep"), flat: bodiesIn("flat") };
