/** How a round's result looks, at every table. A game draws only what its rows have of their own. */
import { LuckyShuffle } from "#bundles/game/lucky-shuffle";
import { Matching } from "#bundles/game/matching";
import { type Piece, Text, Veil } from "#bundles/kit/basics";
import { ActionButton } from "#bundles/kit/buttons";
import { enamel } from "#bundles/kit/enamel";
import { Tag } from "#bundles/kit/marks";
import { NightBox } from "#bundles/kit/night";
import { PeekButton, PointsInk, ResultRow, ResultSheet } from "#bundles/kit/results";
import { GlobalFunc } from "#client/framework/global-func";
import { Head } from "#client/framework/head";
import { Tools } from "#client/framework/tools";
import { pinned, XWidget } from "#client/framework/x-widget";
import { platform } from "#client/platform/platform";
import { shortlySigned, signed } from "#client/table/results/amounts";
import { CountUp } from "#client/table/results/count-up";
import { HandAside } from "#client/table/results/hand-aside";
import { Offer, type RoundRow, type RoundView } from "#client/table/results/result";
import { nextText, RoundSummary } from "#client/table/results/round-summary";
import { Button, type Children, Label, Layout, ref, Sprite } from "#engine";

export type ShownRow<Row extends RoundRow = RoundRow> = RoundView<Row>["rows"][number] & { forGold: boolean };

interface Size {
  width: number;
  height: number;
}

/** What a game has of its own on the sheet. */
export interface RoundLook<Row extends RoundRow> {
  /** Between the name and the points of a row: the cards that were left, a stamp. */
  cards?: (row: ShownRow<Row>) => Children;
  /** All that lies on the sheet, where a row for each player doesn't do. */
  rows?: (view: RoundView<Row>) => Children;
  /** The size of that sheet, which may go by what lies on it. */
  sheet?: Size | ((view: RoundView<Row>) => Size);
  /** Among friends, players can have the cards shuffled for luck before the next round. */
  shuffles?: true;
}

/** The lower edge of every sheet: below it are the buttons. */
const BOTTOM = -248;
const TOP = 352;
const FAN = 184;

/** The rows by the number of players: more of them stand closer, and from five on in two columns. */
const rowsFor = (players: number) =>
  players > 4
    ? { columns: 2, width: 570, height: 104 }
    : { columns: 1, width: 852, height: players > 3 ? 96 : 104 };

/** The sheet that these rows need. A winner's is higher than the others. */
function sheetFor({ rows }: RoundView): Size {
  const { columns, height } = rowsFor(rows.length);
  const lines = Math.ceil(rows.length / columns);
  const winner = rows.some(({ won }) => won) ? 22 : 0;
  return { width: columns > 1 ? 1200 : 900, height: 52 + lines * (height + 9) - 9 + winner };
}

/**
 * For sheets that a game draws itself: what gold has done to a player, among the tags. Nobody wins more than they had,
 * or loses more.
 */
export const withGoldTags = <Row extends Pick<ShownRow, "tags" | "capped" | "bankrupt">>(row: Row): Row => {
  const marks = [...(row.capped ? ["封顶"] : []), ...(row.bankrupt ? ["破产"] : [])];
  return { ...row, tags: [...new Set([...(row.tags ?? []), ...marks])] };
};

/** For the same sheets: what the round has brought a player. Their own counts up. */
export const Gain = ({
  row: { gain, own },
  ...text
}: Parameters<typeof Text>[0] & { row: Pick<ShownRow, "gain" | "own"> }) => (
  <Text name="lbscore" string={shortlySigned(gain)} bold {...text}>
    <PointsInk />
    {own && <CountUp label={ref("", Label)} amount={gain} write={shortlySigned} />}
  </Text>
);

/** A player's row. */
export const PlayerRow = <Row extends RoundRow>({
  row,
  cards,
  ...node
}: Piece<{ row: ShownRow<Row>; cards?: Children }>) => {
  const { player, forGold } = row;
  return (
    <ResultRow
      nick={GlobalFunc.seatName(player.nick)}
      total={forGold ? `金币 ${Tools.getShowGold(row.total)}` : `总分 ${signed(row.total)}`}
      score={signed(row.gain)}
      remark={row.remark ?? ""}
      won={row.won}
      own={row.own}
      banker={row.banker ?? player.zhuang}
      bankrupt={row.bankrupt}
      capped={row.capped ?? false}
      cards={cards}
      tags={row.tags?.map((text) => <Tag text={text} mood="amber" height={44} />)}
      head={<Head spHead={ref("head/picture", Sprite)} headUrl={player.head} />}
      {...node}
    >
      {row.own && <CountUp label={ref("lbscore", Label)} amount={row.gain} write={signed} />}
    </ResultRow>
  );
};

const Rows = <Row extends RoundRow>({ view, look }: { view: RoundView<Row>; look: RoundLook<Row> }) => {
  const { columns, width, height } = rowsFor(view.rows.length);
  const rows = view.rows.map((one) => {
    const row = { ...one, forGold: view.forGold };
    return <PlayerRow row={row} cards={look.cards?.(row)} width={width} height={height} />;
  });
  if (columns === 1) return rows;
  return (
    <node width={columns * width + 10}>
      <Layout type="grid" columns={columns} spacing={10} lineSpacing={9} fit="content" />
      {rows}
    </node>
  );
};

/** Why a win is no higher: the player's own first. */
const CapNotice = ({ rows, y }: { rows: RoundView["rows"]; y: number }) => {
  const row = rows.find(({ capped, gain }) => capped && gain > 0);
  if (!row) return null;
  const gold = GlobalFunc.formatGold3(row.gain);
  const whose = row.own ? "" : GlobalFunc.seatName(row.player.nick);
  return (
    <NightBox x={440} y={y} height={72}>
      <Layout type="row" fit="content" padding={{ left: 20, right: 20 }} />
      <Text look="light" string={`${whose}有${gold}金币，\n最多也只能赢${gold}金币！`} />
    </NightBox>
  );
};

/** What the server offers for watching an advert. */
const OfferButton = ({ offer }: { offer: number }) => {
  const [text, kind] = offer === Offer.DOUBLING ? ["金币翻倍", "win"] : ["本局免输", "loss"];
  return (
    <ActionButton
      name="offer"
      mood="red"
      icon={enamel("film")}
      text={text}
      width={248}
      height={74}
      onClick="playAD"
      data={kind}
    />
  );
};

const Buttons = ({ view, shuffles = false }: { view: RoundView; shuffles?: boolean }) => (
  <node name="buttons" y={-300} width={1000} height={74}>
    <Layout type="row" align="center" spacing={26} />
    {view.forGold && <ActionButton name="btnquit" mood="jade" text="离开" width={168} onClick="onLeveRoom" />}
    {shuffles && !view.forGold && !view.isLast && !view.isReplay && <LuckyShuffle width={168} />}
    {platform().sharesPictures && (
      <ActionButton name="btnshare" mood="jade" text="分享" width={168} onClick="onShare" />
    )}
    {(view.offer === Offer.NO_LOSS || view.offer === Offer.DOUBLING) && <OfferButton offer={view.offer} />}
    <ActionButton name="btncontinue" text={nextText(view)} width={254} height={74} onClick="onContinue">
      {/* In its place, since all above it is still being read. */}
      {view.forGold && <Matching height={74} />}
    </ActionButton>
  </node>
);

const Round = <Row extends RoundRow>({ view, look }: { view: RoundView<Row>; look: RoundLook<Row> }) => {
  const { sheet = sheetFor } = look;
  const { width, height } = typeof sheet === "function" ? sheet(view) : sheet;
  const room = TOP - (BOTTOM + height);
  return (
    <node>
      <node name="content">
        <Veil opacity={view.verdict === "won" ? 110 : 140}>
          <Button press="none" />
        </Veil>
        <HandAside />
        <ResultSheet
          // A high sheet has no room for a ribbon below the fan; the table's own bar says the same.
          {...(room >= FAN * 0.75 && { title: view.round ? `${view.game} · ${view.round}` : view.game })}
          verdict={view.verdict}
          fan={Math.min(1, room / FAN)}
          width={width}
          height={height}
          y={BOTTOM + height / 2}
        >
          {look.rows?.(view) ?? <Rows view={view} look={look} />}
        </ResultSheet>
        {view.forGold && <CapNotice rows={view.rows} y={BOTTOM + height + Math.min(54, room / 2)} />}
        <Buttons view={view} {...(look.shuffles && { shuffles: true })} />
      </node>
      <PeekButton hides="../content" x={570} y={-284}>
        <XWidget config={pinned({ right: 38 })} />
      </PeekButton>
    </node>
  );
};

/** The dialog, for the `SceneDialogs` of a table that has a look of its own. */
export const roundSummary = <Row extends RoundRow>(look: RoundLook<Row> = {}) => (
  <node name="RoundSummary">
    <RoundSummary draw={(view) => <Round view={view as RoundView<Row>} look={look} />} />
  </node>
);
