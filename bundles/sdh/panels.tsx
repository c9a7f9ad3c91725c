/** What stands around the cards: the round's figures, the bottom, and what the player is asked before the first card. */
import { Image, type Piece, Text } from "#bundles/kit/basics";
import { ActionButton, tablet } from "#bundles/kit/buttons";
import { CARD } from "#bundles/kit/cards/poker";
import { SuitSign } from "#bundles/kit/cards/trumps";
import { Tag } from "#bundles/kit/marks";
import { NightBox } from "#bundles/kit/night";
import { gold, ink, type MoodName } from "#bundles/kit/theme";
import { Button, Layout, picture } from "#engine";
import { gradeName } from "#games/sandaha/table/calls";
import type {
  BidView,
  BottomView,
  OneBid,
  ScoreView,
  SuitView,
  TrumpView,
  VoteView,
} from "#games/sandaha/table/views";
import { TrumpCards } from "./cards";

/**
 * Shared by the score and the bottom, so that both panels have the same size.
 */
const PANEL = { width: 428, height: 98 };

/**
 * One thin picture for all dividers of the score panel: the three between the figures and the one
 * before the cards that brought points.
 */
const line = picture({
  width: 2,
  height: 60,
  draw: (pen) => pen.box(0, 0, 2, 60, { fill: "rgba(216, 179, 106, .45)" }),
});

/** A number with its caption, and a word on it that says more. */
const Figure = ({
  caption,
  value,
  color = ink.light,
  tag = "",
  mood = "red",
  ...node
}: Piece<{ caption: string; value: string; color?: number; tag?: string; mood?: MoodName }>) => (
  <node {...node}>
    <Text look="lightQuiet" string={caption} x={tag ? -36 : 0} y={26} />
    {tag !== "" && <Tag text={tag} mood={mood} height={32} x={16} y={26} />}
    <Text look="light" string={value} fontSize={38} bold color={color} y={-14} />
  </node>
);

/**
 * Found by half the level, rounded down: 1 gives 0, 2 gives 1 and 4 gives 2. Anything higher stays
 * at the last mood instead of running past the end.
 */
const LEVELS: readonly MoodName[] = ["jade", "amber", "red"];
/** 1, 2 and 4 times. */
const moodOf = (level: number): MoodName => LEVELS[Math.min(2, level >> 1)]!;

/** Which cards have brought the points. The player above sits close by. */
const CAUGHT = { width: 58, line: 198, x: 235, step: 28 };

/**
 * Once cards have brought points, the ground grows by 58 to the right only: it is 486 wide and
 * moves by 29, so its left edge stays at -214. The cards stand in the new strip, centred on the
 * middle: three of them at 28, 0 and -28. A trump name takes the place of the suit sign, and with
 * neither the space below 主 stays empty.
 */
export const drawScore = ({ trump, name, bid, isRaised, times, caught, left, cards, grade }: ScoreView) => (
  <node {...PANEL}>
    <NightBox
      height={PANEL.height}
      {...(cards.length ? { width: PANEL.width + CAUGHT.width, x: CAUGHT.width / 2 } : PANEL)}
    />
    {cards.length > 0 && <Image picture={line} x={CAUGHT.line} />}
    {cards.map(([face, count], i) => (
      <Text
        look="light"
        string={`${face}×${count}`}
        fontSize={22}
        x={CAUGHT.x}
        y={((cards.length - 1) / 2 - i) * CAUGHT.step}
      />
    ))}
    <Text look="lightQuiet" string="主" x={-170} y={26} />
    {trump !== null && !name && <SuitSign suit={trump} width={48} x={-170} y={-14} />}
    {name !== "" && <Text look="light" string={name} font="title" fontSize={30} x={-170} y={-14} />}
    {[-124, -14, 100].map((x) => (
      <Image picture={line} x={x} />
    ))}
    <Figure
      caption={isRaised ? "拍" : "叫"}
      value={bid}
      tag={times > 1 ? `${times}倍` : ""}
      mood={moodOf(times)}
      x={-69}
    />
    <Figure caption="得" value={String(caught)} tag={gradeName(grade)} color={ink.score} x={43} />
    <Figure caption="余" value={String(left)} x={157} />
  </node>
);

/** What stands before the cards of the bottom, with room for their points, and how much is left for these. */
const TITLE = { x: -181, cards: 354 };

/**
 * The title runs downwards, one character to a line. Only null hides the points and lets the title
 * move to the middle; 0 is still written as 0分. The cards get 354 from -148 to 206, which leaves 8
 * before the right edge of the panel at 214.
 */
export const drawBottom = ({ title, points, cards }: BottomView) => (
  <NightBox {...PANEL}>
    <Text
      look="lightQuiet"
      string={[...title].join("\n")}
      lineHeight={28}
      x={TITLE.x}
      y={points === null ? 0 : 14}
    />
    {points !== null && (
      <Text look="light" string={`${points}分`} fontSize={22} color={ink.score} x={TITLE.x} y={-31} />
    )}
    <TrumpCards codes={cards} scale={0.52} width={TITLE.cards} step={44} x={206 - TITLE.cards} />
  </NightBox>
);

/** What the words above and below the bids need. */
const DIALOG = { width: 690, words: 78 };
/** The banker's cards lie in two rows below it. Whoever keeps a suit has to see what has been played beside it. */
const TRUMPS = { height: 210, choice: 132, least: { trump: 690, keep: 0 } };
/**
 * The width is for the buttons beside a level. All buttons of a row share it, less the gaps
 * between them: five bids get (560 - 4 × 10) / 5 = 104 each.
 */
const ROW = { width: 560, height: 56 };
/** Without a level before it. */
const LONE_ROW = 656;
/**
 * Used twice, as the spacing of the layout and in the width of the buttons. Both need the same
 * value, or the row no longer fills its width.
 */
const GAP = 10;

/** What can't be bid any more fades. */
const BidButton = ({ bid, name, level, isOpen, width }: OneBid & { width: number }) =>
  isOpen ? (
    <ActionButton
      name={`bid${bid}`}
      text={name}
      font="text"
      fontSize={30}
      mood={moodOf(level)}
      width={width}
      height={ROW.height}
      onClick="onOperate"
      data={`bid ${bid}`}
    />
  ) : (
    <Image picture={tablet("night", ROW.height)} width={width} height={ROW.height} opacity={110}>
      <Text look="light" string={name} fontSize={28} bold />
    </Image>
  );

/**
 * The ground of every question here. Its button has no handler and only takes the presses that
 * miss a choice, so that they don't go to what lies beneath. The question stands 24 below the
 * upper edge whatever the height, and the children are placed from the middle of the box.
 */
const Question = ({ text, height, children, ...node }: Piece<{ text: string; height: number }>) => (
  <NightBox height={height} {...node}>
    <Button press="none" />
    <Text look="light" string={text} y={height / 2 - 24} />
    {children}
  </NightBox>
);

export const drawBids = ({ rows, standing, isRaised, rises, hint }: BidView) => {
  // In some variants the bids rise and in others they fall. Only this word changes, so the
  // sentences below have to read well with both.
  const way = rises ? "高" : "低";
  // Without a standing bid the words explain who becomes banker. With one they name it, and then
  // tell either that somebody has raised or what it takes to outbid it.
  const words = standing
    ? `现在最${way} ${standing} 分，${isRaised ? "已有人加拍，输赢加倍" : `叫得更${way}才能坐庄`}`
    : `叫分最${way}的人坐庄，一个人打其他所有人`;
  const step = ROW.height + 6;
  // The box grows with its rows: three of them need 78 + 3 × 62 = 264.
  const height = DIALOG.words + rows.length * step;
  return (
    <Question text={words} width={DIALOG.width} height={height}>
      {rows.map(({ level, bids }, i) => {
        // Level 0 stands for a row without a level. It has no caption on the left, so its buttons
        // take the wider row and stand in the middle.
        const width = level ? ROW.width : LONE_ROW;
        // The first row is the highest: three rows stand at 63, 1 and -61. The 1 shifts them a
        // little between the words above and the hint below.
        return (
          <node y={((rows.length - 1) / 2 - i) * step + 1}>
            {level > 0 && (
              <Text look="light" font="title" string={`${level}倍`} fontSize={28} color={gold[0]} x={-300} />
            )}
            <node width={width} height={ROW.height} x={level > 0 ? 46 : 0}>
              <Layout type="row" align="center" spacing={GAP} />
              {bids.map((one) => (
                <BidButton {...one} width={(width - GAP * (bids.length - 1)) / bids.length} />
              ))}
            </node>
          </node>
        );
      })}
      <Text look="lightQuiet" string={hint} y={20 - height / 2} />
    </Question>
  );
};

/**
 * Serves both questions about a suit, and operation tells them apart: it picks the least width,
 * and with the suit it makes the name and the data of each button, such as "keep 3". Each choice
 * takes 118 and a gap of 14, the 132 counted in the width. Five choices need 676, so a trump
 * question stays at its least width of 690, while three to keep need just 412. A choice without
 * cards shows no counts, and its name moves to the middle.
 */
export const drawTrumps = ({ question, operation, suits }: TrumpView) => (
  <Question
    text={question}
    width={Math.max(TRUMPS.least[operation], suits.length * TRUMPS.choice + 16)}
    height={TRUMPS.height}
  >
    <node width={suits.length * TRUMPS.choice} height={142} y={-20}>
      <Layout type="row" align="center" spacing={14} />
      {suits.map(({ suit, name, cards, pairs }) => (
        <NightBox width={118} height={142} name={`${operation}${suit}`}>
          <Button onClick="onOperate" data={`${operation} ${suit}`} />
          {name ? (
            <Text look="light" font="title" string={name} fontSize={36} y={cards ? 26 : 0} />
          ) : (
            <SuitSign suit={suit} width={70} y={26} />
          )}
          {cards > 0 && (
            <>
              <Text look="light" string={`${cards}张`} x={-24} y={-44} />
              <Text look="lightQuiet" string={`${pairs}对`} x={28} y={-44} />
            </>
          )}
        </NightBox>
      ))}
    </node>
  </Question>
);

/**
 * The rules start 64 below the upper edge and go down by the step: the first three stand at 29, -3
 * and -35.
 */
const VOTE = { width: 560, height: 186, step: 32 };

/**
 * Only tells what the vote is about; there is nothing in it to answer with.
 */
export const drawVote = ({ question, rules }: VoteView) => (
  <Question text={question} width={VOTE.width} height={VOTE.height}>
    {rules.map((rule, i) => (
      <Text look="lightQuiet" string={rule} y={VOTE.height / 2 - 64 - i * VOTE.step} />
    ))}
  </Question>
);

/** On the lower edge of a long play. */
export const drawCount = (count: number) => <Tag text={`${count}张`} mood="night" height={36} />;

const MARK = { width: 200, height: 36 };
/**
 * Spread as it is into the props of TrumpCards, so the two names have to stay those of its props.
 */
const EARNING = { scale: 0.5, step: 26 };

/** 冲关: the cards that have earned it. */
const EarningCards = ({ codes }: { codes: readonly number[] }) => {
  // With no cards there must be no node at all: the layout would give an empty one its spacing
  // too, and the width below would count one step less than none.
  if (!codes.length) return null;
  // Half a card's full width and 26 for each further card: seven cards add 6 × 26 = 156. The node
  // needs this width so that the layout can set the words beside the cards.
  const width = CARD.width * EARNING.scale + (codes.length - 1) * EARNING.step;
  return (
    <node width={width} height={MARK.height}>
      <TrumpCards codes={codes} width={width} {...EARNING} x={-width / 2} />
    </node>
  );
};

/** 报副, 留守: what a player has told of their suits. It begins or ends where its node is. */
export const drawSuits =
  (from: "left" | "right") =>
  ({ words, suits, cards = [] }: SuitView) => (
    <node {...MARK} anchorX={from === "left" ? 0 : 1}>
      <Layout type="row" align={from === "left" ? "start" : "end"} spacing={8} />
      {from === "right" && <EarningCards codes={cards} />}
      <Tag text={words} mood="night" height={MARK.height}>
        {suits.map((suit) => (
          <SuitSign suit={suit} width={28} />
        ))}
      </Tag>
      {from === "left" && <EarningCards codes={cards} />}
    </node>
  );
