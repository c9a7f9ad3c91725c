/*
 * Draws the dialog of past tricks, either trick by trick or with everything a player has laid down
 * in one long row. TrickHistory calls draw with its view, whose isList decides between the two.
 * The names and stripes stand still while the cards beside them scroll sideways, so each part
 * works out its rows from the same height and the same free strip at the top. The buttons name
 * their handlers as strings, and the samples fill the dialog through tell and onKind.
 */
import { Fill, type Piece, Text } from "#bundles/kit/basics";
import { TextButton } from "#bundles/kit/buttons";
import { CARD } from "#bundles/kit/cards/poker";
import { RowLight } from "#bundles/kit/cards/sets";
import { Curtain } from "#bundles/kit/dialogs";
import { NightBox } from "#bundles/kit/night";
import { CloseButton } from "#bundles/kit/paper";
import { Avatar } from "#bundles/kit/players";
import { gold } from "#bundles/kit/theme";
import { Seal } from "#bundles/kit/values";
import { GlobalFunc } from "#client/framework/global-func";
import { Head } from "#client/framework/head";
import { seated } from "#client/table/fixtures";
import { Button, Layout, Mask, type Node, ref, ScrollView, Sprite } from "#engine";
import { Mark } from "#games/sandaha/rules/marks";
import { cards } from "#games/sandaha/rules/testing";
import { type HistoryView, TrickHistory } from "#games/sandaha/table/trick-history";
import { TrumpCards } from "./cards";

type Row = HistoryView["rows"][number];

/** Below the title, which lies on the same ground: the table's own words would mix with it. */
const PANEL = { width: 1240, height: 560, y: -16 };
/**
 * How far the ground reaches above the panel. It is 560 + 80 = 640 high and lies 40 higher than
 * the panel, so both end at the same lower edge, -296.
 */
const TITLE = 80;
/**
 * Kept free at the top of the view for the words over the columns. The view without such words
 * leaves it free too, or its rows would slip against the names.
 */
const HEAD = 36;
const NAMES = 150;
const VIEW = { width: PANEL.width - NAMES - 24, height: PANEL.height - 16 };
const GAP = 22;

/** Rows share the height; three players have more of it. */
const rowHeight = (rows: number) => (VIEW.height - HEAD) / rows;
/**
 * In each row 14 stay free: four rows are 127 high and give cards of 113, three are about 169 high
 * and give cards of about 155.
 */
const scaleFor = (rows: number) => (rowHeight(rows) - 14) / CARD.height;

/** How wide some cards are that lie half over one another. */
const step = (scale: number) => CARD.width * scale * 0.62;
/**
 * One whole card and a step for each further one: three cards take 1 + 2 × 0.62 = 2.24 card
 * widths. It expects at least one card, since 0 would still give 0.38 of a width.
 */
const widthOf = (count: number, scale: number) => CARD.width * scale + (count - 1) * step(scale);

const Player = ({ row, ...node }: Piece<{ row: Row }>) => (
  <node {...node}>
    <Avatar width={62} y={18}>
      <Head spHead={ref("head/picture", Sprite)} headUrl={row.player.head} />
      <Seal text="庄" x={28} y={18} active={row.isBanker} />
    </Avatar>
    <Text look="light" string={GlobalFunc.trimName(row.player.nick)} fontSize={22} y={-32} />
  </node>
);

/** A column for each trick, with light around the play that has won it. */
const List = ({ rows }: HistoryView) => {
  const scale = scaleFor(rows.length);
  const height = rowHeight(rows.length);
  // The first row sets how many columns there are and how wide each one is. So there has to be a
  // row, and the others need a play for each of its tricks.
  return rows[0]!.plays.map(({ cards: first }, i) => {
    const width = widthOf(first.length, scale);
    return (
      <node width={Math.max(72, width)} height={VIEW.height}>
        <Text
          look="light"
          string={`第${i + 1}轮`}
          fontSize={22}
          color={gold[0]}
          y={(VIEW.height - HEAD) / 2}
        />
        {rows.map(({ plays }, k) => {
          // The middle of row k, counted from the top: with four rows 172.5, 45.5, -81.5 and
          // -208.5. Cards and Content repeat this sum, so all three have to change together.
          const y = VIEW.height / 2 - HEAD - (k + 0.5) * height;
          const { cards: codes, hasWon } = plays[i]!;
          // The light comes before the cards so that it lies beneath them, and the seal after them
          // so that it lies on top.
          return (
            <>
              {hasWon && <RowLight width={width + 12} height={CARD.height * scale + 12} y={y} />}
              <TrumpCards codes={codes} scale={scale} width={width} step={step(scale)} x={-width / 2} y={y} />
              {hasWon && (
                <Seal text="大" mood="amber" x={width / 2 - 4} y={y + (CARD.height * scale) / 2 - 6} />
              )}
            </>
          );
        })}
      </node>
    );
  });
};

/** All that each player has played, one card beside the other. */
const Cards = ({ rows }: HistoryView) => {
  const scale = scaleFor(rows.length);
  const height = rowHeight(rows.length);
  // Joins a player's plays in the order of the tricks. The seven tricks of the sample give 11
  // cards each, so a row is 1 + 10 × 0.62 = 7.2 card widths long.
  const codes = rows.map(({ plays }) => plays.flatMap((play) => play.cards));
  const width = widthOf(codes[0]!.length, scale);
  return (
    <node width={width} height={VIEW.height}>
      {codes.map((all, k) => (
        <TrumpCards
          codes={all}
          tellsPoints
          scale={scale}
          width={width}
          step={step(scale)}
          x={-width / 2}
          y={VIEW.height / 2 - HEAD - (k + 0.5) * height}
        />
      ))}
    </node>
  );
};

const Kind = ({ text, kind, isOn, ...node }: Piece<{ text: string; kind: string; isOn: boolean }>) => (
  <TextButton
    text={text}
    mood={isOn ? "amber" : "night"}
    width={120}
    onClick="onKind"
    data={kind}
    {...node}
  />
);

/**
 * The button without a handler takes the presses on the ground, so that they don't reach the
 * curtain, where a press closes the dialog.
 */
const Content = ({ rows, isList }: HistoryView & { isList: boolean }) => (
  <node name="content">
    <NightBox width={PANEL.width} height={PANEL.height + TITLE} y={PANEL.y + TITLE / 2}>
      <Button press="none" />
    </NightBox>
    <Text look="call" string="上一轮" x={-540} y={312} />
    <Kind text="列表" kind="list" isOn={isList} x={-400} y={312} />
    <Kind text="大牌" kind="cards" isOn={!isList} x={-268} y={312} />
    <node name="panel" {...PANEL}>
      {rows.map((row, i) => {
        const y = VIEW.height / 2 - HEAD - (i + 0.5) * rowHeight(rows.length);
        return (
          <>
            {i % 2 === 0 && (
              <Fill
                width={PANEL.width - 16}
                height={rowHeight(rows.length)}
                color={0xffffff}
                opacity={14}
                y={y}
              />
            )}
            <Player row={row} x={(NAMES - PANEL.width) / 2} y={y} />
          </>
        );
      })}
      <node name="view" {...VIEW} x={NAMES / 2}>
        <Mask />
        <ScrollView content={ref("tricks")} direction="horizontal" />
        <node name="tricks" height={VIEW.height}>
          <Layout type="row" fit="content" spacing={GAP} padding={{ left: 10, right: 24 }} />
          {isList ? <List rows={rows} /> : <Cards rows={rows} />}
        </node>
      </node>
    </node>
    <CloseButton x={600} y={312} onClick="close" />
  </node>
);

export default (
  <node name="TrickHistory">
    <TrickHistory draw={(view) => <Content {...view} />} />
    <Curtain onClick="close" />
  </node>
);

/**
 * One line for each trick and one column for each seat. With three players the last column isn't
 * read.
 */
const PLAYED = [
  ["♦6", "♦A", "♦5", "♦J"],
  ["小 小", "♥9 ♥9", "♥K ♥K", "♥Q ♥Q"],
  ["♣A ♣A", "♣X ♣8", "♣X ♣6", "♣9 ♣5"],
  ["♣K ♣K", "♣Q ♣J", "♣9 ♣6", "♥5 ♥5"],
  ["♠8 ♠8", "♠X ♠6", "♠J ♠5", "♠A ♠A"],
  ["♠9", "♠X", "♠6", "♠K"],
  ["♠K", "♠5", "♥6", "♠Q"],
];
/**
 * The seat that wins each trick. The fourth goes to seat 3, whose ♥5 ♥5 are trumps on a lead of ♣K
 * ♣K.
 */
const WINNERS = [1, 0, 0, 3, 3, 3, 2];

/**
 * The suit stands above the lower four bits of a card, and 2 is hearts, the trumps here. Codes
 * above 0x40 lie beyond the four suits and are marked as trumps too.
 */
const sample = (count: number, kind: string) => (dialog: Node) => {
  const history = dialog.need("", TrickHistory);
  history.tell({
    rows: seated(count).map((player, seat) => ({
      player,
      isBanker: seat === 3,
      plays: PLAYED.map((trick, i) => ({
        cards: cards(trick[seat]!).map((card) => (card >> 4 === 2 || card > 0x40 ? card | Mark.TRUMP : card)),
        hasWon: WINNERS[i] === seat,
      })),
    })),
  });
  // Takes the same way as a press on one of the two buttons, with the same word as data.
  history.onKind(null, kind);
};

export const samples = { list: sample(4, "list"), cards: sample(4, "cards"), three: sample(3, "list") };
