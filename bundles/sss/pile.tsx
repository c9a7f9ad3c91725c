/** A hand as it lies before a seat, and what the player has won with its rows. */
import { Image, type Piece, Text, Veil } from "#bundles/kit/basics";
import { CARD } from "#bundles/kit/cards/poker";
import { PokerCard } from "#bundles/kit/cards/shown";
import { Tag } from "#bundles/kit/marks";
import { NightBox } from "#bundles/kit/night";
import { gold, ink } from "#bundles/kit/theme";
import { ROWS } from "#bundles/sss/choices";
import { signed } from "#client/table/results/amounts";
import { picture } from "#engine";
import { Place, type RowPlace } from "#games/sss/rules/groups";
import { type PileView, SSSPile } from "#games/sss/table/pile";
import type { SumsView } from "#games/sss/table/sums";

const SCALE = 0.56;
const STEP = { x: 48, y: 54 };
/** From the back of the table to its edge: each row covers the lower part of the one before. */
const LINES: readonly RowPlace[] = [Place.front, Place.middle, Place.back];
/** 码牌 are seen by their colour. */
export const markedColor = (code: number, marked: readonly number[]) =>
  marked.includes(code) && { color: 0xffe08a };

/** Golden light around cards that everybody should see. */
export const glow = picture({
  width: 60,
  height: 60,
  margin: 16,
  insets: 20,
  draw: (pen) =>
    pen.shadow({ blur: 10, y: 0, color: "rgba(255, 208, 92, .9)" }, () =>
      pen.box(0, 0, 60, 60, { radius: 11, fill: gold }),
    ),
});

const drawPile = ({ rows, marked, words, great, lit }: PileView) => (
  <node>
    {LINES.map((place, line) => (
      <>
        {great && lit === place && (
          <Image
            picture={glow}
            width={(rows[place]!.length - 1) * STEP.x + CARD.width * SCALE + 12}
            height={CARD.height * SCALE + 12}
            y={(1 - line) * STEP.y}
          />
        )}
        <node name={`row${place}`} y={(1 - line) * STEP.y}>
          {rows[place]!.map((code, i) => (
            <PokerCard
              code={code}
              scale={SCALE}
              x={(i - (rows[place]!.length - 1) / 2) * STEP.x}
              {...markedColor(code, marked)}
            />
          ))}
        </node>
      </>
    ))}
    {words !== "" && <Tag text={words} mood={great ? "red" : "night"} height={38} y={-STEP.y - 36} />}
  </node>
);

/** All thirteen cards of a special hand, for everybody to see. */
export const drawSpecial = ({ rows, marked }: PileView) => {
  const cards = LINES.flatMap((place) => rows[place]!);
  return (
    <node>
      <Veil opacity={140} />
      <NightBox width={1010} height={170}>
        {cards.map((code, i) => (
          <PokerCard
            code={code}
            scale={0.85}
            x={(i - (cards.length - 1) / 2) * 74}
            {...markedColor(code, marked)}
          />
        ))}
      </NightBox>
    </node>
  );
};

/** The place of a seat's hand. */
export const Pile = ({ seat, children, ...node }: Piece<{ seat: number }>) => (
  <node name={`Pile${seat}`} width={256} height={200} {...node}>
    <SSSPile draw={drawPile} />
    <Tag name="wins" mood="amber" x={104} y={76} zIndex={1} active={false} />
    {children}
  </node>
);

const SUMS = { width: 300, height: 166 };
const colorOf = (points: number) => (points < 0 ? ink.lightQuiet : ink.score);

const Points = ({ points, ...node }: Piece<{ points: number; fontSize?: number; bold?: boolean }>) => (
  <Text look="number" string={signed(points)} color={colorOf(points)} align="right" x={132} {...node} />
);

/** What the player has won: each row as soon as it has been compared, what came beside them, and all together. */
export const drawSums = ({ rows, extras, total, kinds }: SumsView) => {
  const others = Object.entries(extras);
  const step = others.length ? 28 : 32;
  const line = (i: number) => 62 - i * step;
  return (
    <NightBox {...SUMS}>
      {ROWS.map(({ place, name }, i) => {
        const points = rows[place] ?? null;
        return (
          <>
            <Text look="lightQuiet" string={name} align="left" x={-132} y={line(i)} />
            {points !== null && (
              <>
                <Text look="light" font="title" string={kinds[place]!} align="left" x={-60} y={line(i)} />
                <Points points={points} y={line(i)} />
              </>
            )}
          </>
        );
      })}
      {others.length > 0 && (
        <>
          <Text
            look="light"
            string={others.map(([name]) => name).join(" ")}
            align="left"
            x={-132}
            y={line(3)}
          />
          <Points points={others.reduce((sum, [, points]) => sum + points, 0)} y={line(3)} />
        </>
      )}
      <Text look="light" font="title" string="总分" fontSize={26} align="left" x={-132} y={-57} />
      <Points points={total} fontSize={40} bold y={-56} />
    </NightBox>
  );
};
