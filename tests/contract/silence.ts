import { GameTable } from "#client/table/game-table";
import { OperationName } from "#client/table/operation-name";
import { TimeClock } from "#client/table/time-clock";
import { Button, director } from "#engine";
import { NetId } from "#protocol/const";
import type { Question } from "#server/game";
import { isOnAuto } from "./incidents";
import type { startTable } from "./table";

const LOOK_MS = 200;
/** No room gives as much time for an answer. */
const FOR_EVER_MS = 400_000;
/** The server counts whole seconds, and so does the clock. */
const SECOND = 1;

/** Where silence may end in auto-play: at a turn, and where a card can be taken. */
const TURN = /_(GRAB_BANKER|MAIN_COLOR|BURIED_CARD|OUT_CARD|OPERATE_REQUEST|LI_CARD)$/;
const turns = new Set<string>(Object.entries(NetId).flatMap(([name, id]) => (TURN.test(name) ? [id] : [])));

/**
 * Ann plays, but says nothing to the first question of each kind until the server has answered for her. Gives what is wrong
 * with that, and how she moves.
 */
export function silence({ asked, clock, act, road }: Awaited<ReturnType<typeof startTable>>) {
  const faults: string[] = [];
  const heard = new Set<string>();

  const canOnlyPass = () => {
    const row = director.scene!.need("OperationBtnManager0").children;
    const buttons = row.filter((node) => node.active && node.getComponent(Button));
    return buttons.length === 1 && buttons[0]!.name === OperationName.BUYAO;
  };
  /** What is left on her own clock. */
  const left = () => {
    const clocks = GameTable.instance?.node.componentsBelow(TimeClock) ?? [];
    return clocks.find(({ pos, node }) => pos === 0 && node.activeInHierarchy)?.leftTime;
  };

  /** False if others have ended the question. */
  async function listen({ number }: Question, kind: string, isChoice: boolean): Promise<boolean> {
    const table = road.server!.tableOf("ann")!;
    const { choose } = table.play;
    let isAnswered = false;
    let seen = left();
    table.play.choose = (chair) => {
      isAnswered ||= table.seat(chair).name === "ann";
      return choose.call(table.play, chair);
    };
    const end = clock.elapsed() + FOR_EVER_MS;
    while (asked()?.number === number) {
      if (clock.elapsed() > end) throw new Error(`${kind}: the table waits for ever`);
      seen = left() ?? seen;
      await clock.run(LOOK_MS);
    }
    table.play.choose = choose;
    if (!isAnswered) return false;
    if (seen === undefined) faults.push(`${kind}: no clock was to be seen`);
    else if (seen > SECOND) faults.push(`${kind}: the server has answered, and ${seen} s were left`);
    await clock.run(LOOK_MS);
    if (isOnAuto() && !isChoice) faults.push(`${kind}: silence has ended in auto-play`);
    return true;
  }

  async function move(): Promise<void> {
    const question = asked();
    if (!question || isOnAuto()) return act();
    const isTurn = question.moves.some((id) => turns.has(id) || !Object.values<string>(NetId).includes(id));
    const isChoice = isTurn && !canOnlyPass();
    const kind = `${question.moves} ${isChoice ? "" : "without a choice"}`;
    const isLimited = road.server!.tableOf("ann")!.answers.limit !== null;
    if (heard.has(kind) || (isChoice && !isLimited)) return act();
    if (await listen(question, kind, isChoice)) heard.add(kind);
  }
  return { faults, move };
}
