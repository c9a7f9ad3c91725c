/*
 * Lays out the vote on dissolving a room: a clock, the voters in a row, and the buttons to agree,
 * refuse or confirm. `Dismiss` reaches these nodes through refs, and the buttons name its handlers
 * as strings. The samples hand `setData` a vote, the seated players and their number, once while
 * the vote runs and once with a result already set.
 */
import { Text } from "#bundles/kit/basics";
import { ActionButton } from "#bundles/kit/buttons";
import { Curtain } from "#bundles/kit/dialogs";
import { Stamp } from "#bundles/kit/marks";
import { DialogFrame } from "#bundles/kit/paper";
import { Dial } from "#bundles/kit/players";
import { Voter } from "#bundles/kit/votes";
import { DialogBaseUI } from "#client/framework/dialogs/dialog-base-ui";
import { Head } from "#client/framework/head";
import { Dismiss, VOTE_SECONDS, type Vote, VoteClock } from "#client/table/dismiss";
import { seated } from "#client/table/fixtures";
import { director, Layout, type Node, ref, Sprite } from "#engine";

const LEFT = -200;
const BUTTON = { width: 220, height: 72 };

/**
 * The refs at the top follow the node names below, so renaming `content`, `clock`, `voters` or
 * anything in `ly` means changing its path too. The dial and both stamps share one spot, x -268
 * and y 156, and would cover one another if shown together.
 */
export default (
  <node name="Dismiss">
    <Dismiss
      clock={ref("content/clock", VoteClock)}
      voters={ref("content/voters")}
      choice={[ref("content/ly/disagree"), ref("content/ly/agree")]}
      waits={ref("content/ly/waits")}
      sure={ref("content/ly/sure")}
    />
    <Curtain />
    <DialogFrame name="content" title="解散房间" width={740} height={530} y={-14} onClose="onClose">
      <DialogBaseUI />
      <Dial name="clock" width={100} fontSize={33} x={-268} y={156}>
        <VoteClock />
      </Dial>
      <Stamp name="gone" text="解散" fontSize={38} x={-268} y={156} />
      <Stamp name="stays" text="继续" fontSize={38} x={-268} y={156} />
      <Text name="heading" fontSize={30} bold align="left" x={LEFT} y={192} />
      <Text name="asker" look="note" align="left" x={LEFT} y={152} />
      <Text name="des" look="note" align="left" x={LEFT} y={122} />
      <node name="voters" y={-24} width={1000} height={188}>
        <Layout type="row" align="center" spacing={10} />
        <Voter head={<Head spHead={ref("head/picture", Sprite)} />} />
      </node>
      <node name="ly" height={BUTTON.height}>
        <Layout type="row" fit="content" spacing={32} />
        <ActionButton name="disagree" mood="jade" text="不同意" {...BUTTON} onClick="onDisagree" />
        <ActionButton name="agree" mood="red" text="同意" {...BUTTON} onClick="onAgree" />
        <Text name="waits" look="note" string="等待其他玩家选择" />
        <ActionButton name="sure" text="确 认" {...BUTTON} onClick="onSure" />
      </node>
    </DialogFrame>
  </node>
);

/** Who has said what, by chair; the first one has asked. */
const vote =
  (players: number, said: Readonly<Record<number, boolean>>, result: Vote["result"] = null) =>
  (node: Node) => {
    // Object keys come back as strings, hence `Number`. Whole-number keys are also listed in
    // ascending order, however they were written, so the asker is the lowest chair in `said`: for
    // `{ 1: true, 2: true, 3: false }` that is chair 1.
    const agrees = new Map(Object.entries(said).map(([chair, yes]) => [Number(chair), yes]));
    // The end is a moment on the director's clock in milliseconds, with 72% of the voting time
    // still to run.
    const ends = director.clock.elapsed() + 0.72 * VOTE_SECONDS * 1000;
    const [asker] = agrees.keys();
    node.need("", Dismiss).setData({ asker: asker!, agrees, ends, result }, seated(players), players);
  };

export const samples = {
  open: vote(4, { 1: true, 2: true, 3: false }),
  asked: vote(2, { 2: true }),
  gone: vote(3, { 1: true, 2: true }, "agreed"),
  stays: vote(6, { 1: true, 2: false, 3: false, 4: false }, "refused"),
};
